namespace Scripts.GameMap.EventsGraph;

/// <summary>Plays another event's graph, and goes on when that has ended.</summary>
public sealed class K7NodeSubGraph : K7SimpleNode
{
    public K7NodeGraph? m_SubGraph;

    /// <summary>Not again as long as the flag is there, which the first time leaves.</summary>
    public bool m_IsOnce;
    public FlagOption m_Flag = new();

    protected internal override async Task DoExecute()
    {
        FlagOption.RefreshCache();
        if (m_IsOnce && m_Flag.Contains())
            return;
        await (m_SubGraph ?? throw new InvalidOperationException("没有配置子图")).Run(K7NodeGraph.K7NodeStartType.OnTrigger);
        if (m_IsOnce)
            m_Flag.AddFlag();
    }

    public override bool ContainsFlag(string key, bool isUseOrSet) =>
        !isUseOrSet && m_IsOnce && m_Flag.m_StoryFLag.Contains(key, StringComparison.Ordinal);
}
