/*
 * Collects the arguments in a dictionary, pushes it as a scope on GameChapterConfig and runs the
 * function graph while the scope is there. Nodes inside that graph read the arguments from it by
 * name.
 */
namespace Scripts.GameMap.EventsGraph;

/// <summary>Calls a graph with arguments.</summary>
public sealed class K7NodeFuncGraph : K7SimpleNode
{
    public K7FunctionGraph? m_SubGraph;
    public List<FunctionArg> m_FunctionShowArgs = [];

    protected internal override async Task DoExecute()
    {
        FlagOption.RefreshCache();
        var scope = new Dictionary<string, object>();
        // Two arguments with the same name don't fail: the later one replaces the earlier.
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
            // In a finally, so that a graph that throws, or isn't configured, doesn't leave its
            // arguments behind for the caller's nodes.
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

        /// <summary>
        /// Bindings and flags go over as the option objects themselves, not as copies.
        /// </summary>
        internal object Given => Type switch
        {
            ScopeValueType.Key => BindingOption,
            ScopeValueType.Flag => FlagOption,
            ScopeValueType.Int or ScopeValueType.String or ScopeValueType.Float => Value,
            _ => throw new InvalidOperationException($"不支持的参数类型：{Type}"),
        };
    }
}
