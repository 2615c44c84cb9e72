namespace Scripts.GameMap.EventsGraph;

/// <summary>Another picture behind those who speak.</summary>
public sealed class AVGSetBGNode : K7SimpleNode
{
    public const string BGFolder = "Assets/BuildSource/AVGBackground/";

    public Sprite? BackGroundSprite;

    /// <summary>Seconds for which the story waits.</summary>
    public float Time;

    /// <summary>Nothing of before stays.</summary>
    public bool ClearAll;

    protected internal override Task DoExecute() => AVGNovel.ShowBackground(BackGroundSprite, Time, ClearAll);
}
