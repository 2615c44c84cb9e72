namespace Scripts.GameMap.EventsGraph;

/// <summary>Takes away what lies over the map.</summary>
public sealed class AVGUIControlItem : AVGNodeBaseItem
{
    public ControlType m_ControlType;

    public override Task DoExecute()
    {
        AVGNovel.Close();
        return Task.CompletedTask;
    }

    public override bool ContainsKey(string key) => false;
    public override bool NullCheck() => true;

    public enum ControlType
    {
        HideAll = 0,
    }
}
