/*
 * Applies one flag change or a list of them, in array order. The flag cache is refreshed once
 * before the first change, then each option turns its stored number into an operation on its own
 * flag.
 */
namespace Scripts.GameMap.EventsGraph;

/// <summary>Changes flags.</summary>
public sealed class K7NodeSetFlag : K7SimpleNode
{
    public FlagCount m_NodeType;
    public StoryFlagOption m_SingleFlag = new();
    public StoryFlagOption[] m_MultiFlags = [];

    /// <summary>
    /// With Single, whatever m_MultiFlags still holds is neither applied nor found by ContainsFlag.
    /// </summary>
    private StoryFlagOption[] Flags => m_NodeType == FlagCount.Single ? [m_SingleFlag] : m_MultiFlags;

    protected internal override Task DoExecute()
    {
        FlagOption.RefreshCache();
        foreach (var flag in Flags)
            flag.Apply();
        return Task.CompletedTask;
    }

    /// <summary>
    /// Answers only searches for nodes that set a flag, with isUseOrSet false; K7NodeStoryFlag
    /// answers those with true.
    /// </summary>
    public override bool ContainsFlag(string key, bool isUseOrSet) =>
        !isUseOrSet && Array.Exists(Flags, flag => flag.m_StoryFLag.Contains(key, StringComparison.Ordinal));

    /// <summary>A flag, and what becomes of it.</summary>
    public sealed class StoryFlagOption : FlagName
    {
        public int m_Operate;
        public int m_Value;

        /// <summary>An operation that nobody knows changes nothing.</summary>
        public void Apply()
        {
            if (Enum.IsDefined((FLagOPType)m_Operate))
                Operate((FLagOPType)m_Operate, m_Value);
        }

        public override string ToString() => $"{TheFinalFlag()}, {m_Operate}:{m_Value}";
    }
}
