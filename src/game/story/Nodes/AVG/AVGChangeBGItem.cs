namespace Scripts.GameMap.EventsGraph;

/// <summary>Another picture behind those who speak.</summary>
public sealed class AVGChangeBGItem : BaseItem
{
    public Sprite? m_BackGroundSprite;

    /// <summary>Seconds for which the story waits.</summary>
    public float Time;

    /// <summary>Nothing of before stays.</summary>
    public bool ClearAll;

    protected internal override Task DoExecute() => AVGNovel.ShowBackground(m_BackGroundSprite, Time, ClearAll);
    public override bool ContainsKey(string key) => m_BackGroundSprite?.Name.Contains(key, StringComparison.Ordinal) == true;
    public override bool NullCheck() => m_BackGroundSprite is not null;
}
