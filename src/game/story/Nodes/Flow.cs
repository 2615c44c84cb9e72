namespace Scripts.GameMap.EventsGraph;

/// <summary>Here a graph begins when the player starts its event.</summary>
public class K7NodeOnTrigger : K7SimpleNode
{
    protected internal override Task DoExecute() => Task.CompletedTask;
}

/// <summary>Here a graph begins when its map has been loaded.</summary>
public class K7NodeOnLoad : K7SimpleNode
{
    protected internal override Task DoExecute() => Task.CompletedTask;
}

/// <summary>Goes on by what the story remembers: an expression about one of its parameters.</summary>
[OutPort("yes", "no")]
public sealed class K7NodeIf : K7BaseNode
{
    /// <summary>The level of the story that has the parameter.</summary>
    public RpgDomain m_ParaDomain;
    [NamedIn("Host/story.yaml", "Root/")] public string m_Field = "";

    /// <summary>A Lua expression. The parameter's name in it stands for its value: mood == 'calm'.</summary>
    public string m_Express = "";

    public override Task<Node?> Play()
    {
        if (Graph is not K7NodeGraph)
            throw new InvalidOperationException($"{nameof(K7NodeIf)}只能用在{nameof(K7NodeGraph)}中");
        var story = K7NodeGraph.Runtime?.RpgData ?? throw new InvalidOperationException("没有玩家的数据，无法判断" + m_Field);
        if (m_ParaDomain == RpgDomain.Event)
        {
            EngineConsole.Error("K7NodeIf不支持的类型");
            return Task.FromResult<Node?>(null);
        }
        var paras = story.GetDomainParas(m_ParaDomain) ?? throw new InvalidOperationException($"玩家不在任何{m_ParaDomain}中");
        return Task.FromResult(FirstNodeOfPort(LuaExecutor.DoString<bool>("return " + Express(paras.GetString(m_Field)), StoryLog.Name(this)) ? "yes" : "no"));
    }

    internal string Express(string value) => m_Field.Length == 0 ? m_Express : m_Express.Replace(m_Field, Literal(value), StringComparison.Ordinal);

    /// <summary>A Lua text that is exactly this value, whatever is in it.</summary>
    private static string Literal(string value)
    {
        var text = new System.Text.StringBuilder("\"");
        foreach (var letter in value)
        {
            if (letter is '"' or '\\')
                text.Append('\\').Append(letter);
            else if (char.IsControl(letter) && letter < 128)
                text.Append(CultureInfo.InvariantCulture, $"\\{(int)letter:D3}");
            else
                text.Append(letter);
        }
        return text.Append('"').ToString();
    }
}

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

/// <summary>Changes flags.</summary>
public sealed class K7NodeSetFlag : K7SimpleNode
{
    public FlagCount m_NodeType;
    public StoryFlagOption m_SingleFlag = new();
    public StoryFlagOption[] m_MultiFlags = [];

    private StoryFlagOption[] Flags => m_NodeType == FlagCount.Single ? [m_SingleFlag] : m_MultiFlags;

    protected internal override Task DoExecute()
    {
        FlagOption.RefreshCache();
        foreach (var flag in Flags)
            flag.Apply();
        return Task.CompletedTask;
    }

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

public enum FlagLogic
{
    And = 0,
    Or = 1,
}

public enum FlagCount
{
    Single = 0,
    Several = 1,
}

/// <summary>Goes on at any of the nodes that are connected.</summary>
[OutPort("next")]
public sealed class K7NodeRandomSwitcher : K7BaseNode
{
    public override Task<Node?> Play() =>
        Task.FromResult(Output("next")?.Connections is { } ends ? ends[ToolsShared.GetRandomInt(0, ends.Count - 1)].Node : null);
}

/// <summary>For authors who look for a mistake.</summary>
public sealed class K7NodePrint : K7SimpleNode
{
    public string debugInfo = "";

    protected internal override Task DoExecute()
    {
        EngineConsole.Info(debugInfo);
        return Task.CompletedTask;
    }
}

/// <summary>Does nothing: a step for trying out how graphs keep their data.</summary>
public sealed class TestNode : K7SimpleNode
{
    public TestNodeContent Content = new();

    protected internal override Task DoExecute() => Task.CompletedTask;
}

/// <inheritdoc cref="TestNode"/>
public sealed class TestListNode : K7SimpleNode
{
    public List<K7SimpleNode> nodes = [];

    protected internal override Task DoExecute() => Task.CompletedTask;
}

public sealed class TestNodeContent
{
    public string Name = "";
    public int Age;
    public RpgCharacterSetting? Setting;
}
