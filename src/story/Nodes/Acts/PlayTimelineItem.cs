namespace Scripts.GameMap.EventsGraph;

/// <summary>Plays a timeline of the map to its end.</summary>
public sealed class PlayTimelineItem : BaseItem
{
    public SceneBindingOption m_Timeline = new();
    public bool m_AutoLightScreen;
    public bool m_AutoBlackScreen;

    public override Task DoExecute() => Staging.PlayTimeline(() => m_Timeline.TheFinalObj()?.Get<Director>(), m_AutoLightScreen, m_AutoBlackScreen);
    public override bool ContainsKey(string key) => m_Timeline.ContainsKey(key);
    public override bool NullCheck() => m_Timeline.NullCheck();
}
