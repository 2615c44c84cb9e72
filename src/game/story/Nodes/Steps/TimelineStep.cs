namespace Scripts.GameMap.EventsGraph;

/// <summary>Plays a timeline of the map to its end.</summary>
public abstract class TimelineStep : BaseItem
{
    public bool m_AutoLightScreen;
    public bool m_AutoBlackScreen;

    private protected abstract Director? Director { get; }

    protected internal override Task DoExecute() => Staging.PlayTimeline(() => Director, m_AutoLightScreen, m_AutoBlackScreen);
}
