namespace QinglanValley;

/// <summary>Red dots that depend on each other: one shows when one below it does, or when its own check says so.</summary>
public sealed class DotManager
{
    /// <summary>The roots. All others are reached through them.</summary>
    private readonly Dictionary<string, TreeNode<DotNode>> dotNodes = [];

    public void InitDotTree() => dotNodes.Clear();

    /// <param name="parentKey">Nothing makes it a root.</param>
    /// <param name="checkFunc">The name of its own check.</param>
    /// <param name="callback">Hears what <see cref="CheckNode"/> found.</param>
    public void AddNode(string key, string? parentKey, string? checkFunc, Action<bool>? callback)
    {
        _ = checkFunc;
        if (dotNodes.ContainsKey(key))
        {
            EngineConsole.Error($"节点:{key}已经存在!");
            return;
        }
        var node = new TreeNode<DotNode>(new() { callback = callback });
        if (string.IsNullOrEmpty(parentKey))
            dotNodes.Add(key, node);
        else if (dotNodes.TryGetValue(parentKey, out var parent))
            parent.AddNode(node);
        else
            EngineConsole.Error($"节点:{key}的父节点{parentKey}不存在!");
    }

    public void RemoveNode(string key) => dotNodes.Remove(key);

    public void CheckNode(string key)
    {
        if (dotNodes.TryGetValue(key, out var node))
            node.Data.callback?.Invoke(Check(node));
    }

    public void PrintDotNodesStatus()
    {
        foreach (var key in dotNodes.Keys)
            EngineConsole.Info(key);
    }

    private static bool Check(TreeNode<DotNode> node)
    {
        foreach (var child in node.ChildNodes)
        {
            if (Check(child))
                return child.Data.isShow = true;
        }
        return node.Data.checkFunc?.Invoke() ?? false;
    }
}

/// <summary>A place in the tree of red dots.</summary>
public sealed class DotNode
{
    public bool isShow;

    /// <summary>Hears whether there is news.</summary>
    public Action<bool>? callback;

    /// <summary>Tells whether there is news.</summary>
    public Func<bool>? checkFunc;
}
