namespace Scripts.GameMap.EventsGraph;

/// <summary>What an event of a map does, step by step. Several runs may play one graph at once; only the nodes' own fields are shared.</summary>
public class K7NodeGraph : NodeGraph
{
    /// <summary>The data of the player who is logged in.</summary>
    public static GameData? Runtime => GameHostApiCtrl.Current?.Root;

    /// <summary>Plays the graph to its end. What goes wrong is logged, never thrown.</summary>
    public virtual Task Run(K7NodeStartType startNodeType) => GraphRun.Play(this, startNodeType);

    public K7BaseNode? FindStartNode(K7NodeStartType startNodeType)
    {
        foreach (var node in Nodes)
        {
            if (startNodeType switch
            {
                K7NodeStartType.OnLoad => node is K7NodeOnLoad,
                K7NodeStartType.OnTrigger => node is K7NodeOnTrigger,
                K7NodeStartType.OnLoadFunction => node is K7NodeOnLoadFunction,
                _ => false,
            })
                return (K7BaseNode)node!;
        }
        return null;
    }

    /// <summary>Plays one node and gives the one that follows.</summary>
    public static async Task<Node?> PlayNextNode(Node? node)
    {
        if (node is K7BaseNode known)
            return await known.Play();
        EngineConsole.Error("执行错误：有节点不是派生自K7BaseNode！");
        return null;
    }

    // For authors who try a graph.

    public void OnTestLoad() => UITask.RunAndLogError(() => Run(K7NodeStartType.OnLoad));
    public void OnTestTrigger() => UITask.RunAndLogError(() => Run(K7NodeStartType.OnTrigger));

    /// <summary>Why a graph is played, and so at which node it begins.</summary>
    public enum K7NodeStartType
    {
        OnLoad = 0,
        OnTrigger = 1,
        OnLoadFunction = 2,
    }
}

/// <summary>A graph that others call with arguments.</summary>
public sealed class K7FunctionGraph : K7NodeGraph
{
    [NotAuthored]
    public bool _isCancel;

    public override async Task Run(K7NodeStartType startNodeType)
    {
        _isCancel = false;
        var run = base.Run(startNodeType);
        using var waiting = new CancellationTokenSource();
        await Task.WhenAny(run, Frame.Until(() => _isCancel, waiting.Token).AsTask());
        await waiting.CancelAsync();
        EngineConsole.Info("结束咯！");
    }

    /// <summary>Lets the caller go on. The graph itself plays to its end.</summary>
    public void Cancel() => _isCancel = true;
}

/// <summary>A graph that belongs to an object of a scene. An event on the same object prefers it.</summary>
public sealed class K7SceneGraph : Component
{
    [Authored(Main = true)]
    public K7NodeGraph? graph;
}
