namespace Scripts.GameMap.EventsGraph;

/// <summary>Takes away what lies over the map.</summary>
public sealed class AVGUIControlItem : BaseItem
{
    public ControlType m_ControlType;

    protected internal override Task DoExecute()
    {
        AVGNovel.Close();
        return Task.CompletedTask;
    }

    public enum ControlType
    {
        HideAll = 0,
    }
}
