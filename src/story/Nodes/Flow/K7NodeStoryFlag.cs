namespace Scripts.GameMap.EventsGraph;

/// <summary>Goes on by how flags stand. What hangs on "direct" is played after the chain that came here has ended.</summary>
[OutPort("direct", "yes", "no")]
public class K7NodeStoryFlag : K7BaseNode
{
    public FlagCount m_NodeType;
    public StoryFlagOption m_SingleFlag = new();
    public StoryFlagOption[] m_MultiFlags = [];
    public FlagLogic m_LogicRelation;

    public override Task<Node?> Play()
    {
        FlagOption.RefreshCache();
        var holds = m_NodeType == FlagCount.Single ? m_SingleFlag.Holds()
            : m_LogicRelation == FlagLogic.Or ? Array.Exists(m_MultiFlags, flag => flag.Holds())
            : Array.TrueForAll(m_MultiFlags, flag => flag.Holds());
        return Task.FromResult(FirstNodeOfPort(holds ? "yes" : "no"));
    }

    public override bool ContainsFlag(string key, bool isUseOrSet) =>
        isUseOrSet && (m_NodeType == FlagCount.Single ? [m_SingleFlag] : m_MultiFlags).Any(flag => flag.m_StoryFLag.Contains(key, StringComparison.Ordinal));

    /// <summary>A flag, and how it has to stand.</summary>
    public sealed class StoryFlagOption : FlagName
    {
        public int m_Relation;
        public int m_Value;

        public bool Holds() => Enum.IsDefined((FlagJudgeType)m_Relation) && Judge((FlagJudgeType)m_Relation, m_Value);
    }
}
