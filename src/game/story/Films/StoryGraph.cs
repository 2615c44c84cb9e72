namespace ZiruZudidu;

/// <summary>A film, step by step. When it ends, however that happens, the screen is as it was before.</summary>
public class StoryGraph : NodeGraph
{
    /// <summary>The scene on which films are played.</summary>
    public const string Stage = "剧情演出_夜晚";

    private CancellationTokenSource? _cancelToken;

    /// <summary>The data of the player who is logged in.</summary>
    public static GameData? Runtime => GameHostApiCtrl.Current?.Root;

    /// <summary>Plays the film to its end. What goes wrong is logged, never thrown.</summary>
    /// <param name="cancelToken">Breaks it off before its next step, and all films within it.</param>
    public virtual Task Run(StoryNodeStartType startNodeType, CancellationTokenSource cancelToken)
    {
        if (FindStartNode(startNodeType) is { } start)
            return DoExecuteGraph(cancelToken, start);
        EngineConsole.Error($"找不到开始节点!type = {startNodeType}");
        return Task.CompletedTask;
    }

    public async Task DoExecuteGraph(CancellationTokenSource cancelToken, Node currentNode)
    {
        using var run = FilmRun.Begin(this, cancelToken);
        try
        {
            await NodeChain.Play(currentNode, node => ExecuteNextNode(node, cancelToken), () => run.GoesOn);
        }
        catch (Exception e)
        {
            StoryLog.GraphFailed(this, e.ToString());
        }
    }

    /// <summary>Plays one node and gives the one that follows.</summary>
    public static async Task<Node?> ExecuteNextNode(Node currentNode, CancellationTokenSource cancelToken)
    {
        if (currentNode is StoryBaseNode known)
            return await known.Execute(cancelToken);
        EngineConsole.Error("执行错误：有节点不是派生自StoryBaseNode！");
        return null;
    }

    public Node? FindStartNode(StoryNodeStartType startNodeType) => Nodes.FirstOrDefault(node => startNodeType switch
    {
        StoryNodeStartType.OnLoad => node is StoryNodeOnLoad,
        StoryNodeStartType.OnLoadFunction => node is K7NodeOnLoadFunction,
        _ => false,
    });

    // For authors who try a film.

    public void OnTestLoad()
    {
        _cancelToken = new();
        UITask.RunAndLogError(() => Run(StoryNodeStartType.OnLoad, _cancelToken));
    }

    public void StopExecute()
    {
        _cancelToken?.Cancel();
        _cancelToken?.Dispose();
        _cancelToken = null;
    }

    /// <summary>At which node it begins.</summary>
    public enum StoryNodeStartType
    {
        OnLoad = 0,
        OnLoadFunction = 1,
    }
}
