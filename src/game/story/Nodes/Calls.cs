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

/// <summary>Calls a graph with arguments.</summary>
public sealed class K7NodeFuncGraph : K7SimpleNode
{
    public K7FunctionGraph? m_SubGraph;
    public List<FunctionArg> m_FunctionShowArgs = [];

    protected internal override async Task DoExecute()
    {
        FlagOption.RefreshCache();
        var scope = new Dictionary<string, object>();
        foreach (var arg in m_FunctionShowArgs)
            scope[arg.ArgName] = arg.Given;
        var scopes = GameChapterConfig.Instance;
        scopes.ScopePushValues(scope);
        try
        {
            await (m_SubGraph ?? throw new InvalidOperationException("没有配置函数图")).Run(K7NodeGraph.K7NodeStartType.OnLoadFunction);
        }
        finally
        {
            scopes.PopScopeValues(scope);
        }
    }

    public sealed class FunctionArg
    {
        public ScopeValueType Type;
        public string ArgName = "";
        public string Value = "";
        public BindingOption BindingOption = new();
        public FlagOption FlagOption = new();

        internal object Given => Type switch
        {
            ScopeValueType.Key => BindingOption,
            ScopeValueType.Flag => FlagOption,
            ScopeValueType.Int or ScopeValueType.String or ScopeValueType.Float => Value,
            _ => throw new InvalidOperationException($"不支持的参数类型：{Type}"),
        };
    }
}

/// <summary>Here a function graph begins. It has an output for each argument that the graph knows.</summary>
public class K7NodeOnLoadFunction : K7SimpleNode
{
    [OutPort]
    public FunctionPort[] outputValues = [];

    protected internal override Task DoExecute() => Task.CompletedTask;

    public override object? GetValue(Port output) =>
        output.Name.Split(' ') is ["outputValues", var number] ? outputValues[int.Parse(number, CultureInfo.InvariantCulture)].GetValue() : null;
}

/// <summary>Gives an argument of the running function to other nodes.</summary>
[OutPort("AsBindingIns", "AsInt", "AsFloat", "AsString")]
public sealed class K7NodeGetValue : Node
{
    public string variantKey = "";
    public ValueTypeMaskFields m_TypeMask = ValueTypeMaskFields.AsAll;

    /// <summary>What authors can choose from.</summary>
    public static List<string> BindingKeys => GameChapterConfig.GetFunctionVariant();

    public override object? GetValue(Port output)
    {
        if (GameChapterConfig.Instance.GetCurrentScopeValues()?.TryGetValue(variantKey, out var value) != true)
            throw new KeyNotFoundException($"函数没有参数{variantKey}");
        switch (output.Name)
        {
            case "AsBindingIns": return value as BindingOption;
            case "AsInt": return int.Parse(value as string ?? "", CultureInfo.InvariantCulture);
            case "AsFloat": return float.Parse(value as string ?? "", CultureInfo.InvariantCulture);
            case "AsString": return value as string;
            default:
                EngineConsole.Error("不支持的类型输出：" + output.Name);
                return null;
        }
    }

    /// <summary>The outputs that authors see.</summary>
    [Flags]
    public enum ValueTypeMaskFields
    {
        AsBindingIns = 2,
        AsInt = 4,
        AsFloat = 8,
        AsString = 16,
        AsAll = AsBindingIns | AsInt | AsFloat | AsString,
    }
}

/// <summary>An argument that a function graph takes.</summary>
public sealed class FunctionPort
{
    public ScopeValueType Type;
    public string Key = "";

    /// <summary>What the caller passed; null when he didn't.</summary>
    public object? GetValue()
    {
        if (GameChapterConfig.Instance.GetCurrentScopeValues() is not { } scope || !scope.TryGetValue(Key, out var value))
            return null;
        return Type switch
        {
            ScopeValueType.Key => value as BindingOption,
            ScopeValueType.Flag => value as FlagOption,
            ScopeValueType.Int => int.Parse(value as string ?? "", CultureInfo.InvariantCulture),
            ScopeValueType.Float => float.Parse(value as string ?? "", CultureInfo.InvariantCulture),
            _ => value as string ?? "",
        };
    }
}

/// <summary>What an argument of a function graph is. Numbers travel as texts.</summary>
public enum ScopeValueType
{
    Key = 0,
    Flag = 1,
    Int = 2,
    String = 3,
    Float = 4,
}

/// <summary>Gives the names of a chapter and a scene to other nodes.</summary>
[OutPort("OutChapterName", "OutSceneName")]
public sealed class K7NodeSetChapterScene : Node
{
    private static string _lastChapterName = "";
    private static string _lastSceneName = "";

    public string ChapterName = _lastChapterName;
    public string SceneName = _lastSceneName;

    public override object? GetValue(Port output) => string.IsNullOrEmpty(ChapterName) ? null : output.Name switch
    {
        "OutChapterName" => ChapterName,
        "OutSceneName" => SceneName,
        _ => null,
    };

    // What authors can choose from. The next node begins with what was chosen last.

    public static List<string> GetChapters() => FlagSetCtrl.GetAllChapters();

    public List<string> GetScenes()
    {
        (_lastChapterName, _lastSceneName) = (ChapterName, SceneName);
        return FlagSetCtrl.GetAllScenes(ChapterName);
    }
}

/// <summary>Kept in older graphs.</summary>
public sealed class FunctionArgvValue
{
    public ScopeValueType Type;
    public string Key = "";
    public string Value = "";
}
