namespace Scripts.GameMap.EventsGraph;

/// <summary>
/// One play of a graph. While it lasts the player can't walk; with several at once, until the last has ended. It belongs to the
/// scene in which it began, and breaks off when that is gone.
/// </summary>
public sealed class GraphRun
{
    /// <summary>Graphs that call each other deeper than this call themselves.</summary>
    private const int Deepest = 32;

    private const float Patience = 1;

    private static readonly AsyncLocal<GraphRun?> current = new();
    private static readonly List<GraphRun> all = [];

    private readonly K7NodeGraph graph;
    private readonly GraphRun? caller;
    private readonly int depth;
    private Scene scene = World.Current.Scenes.Active;
    private K7PlayerInputControl? control;

    private GraphRun(K7NodeGraph graph)
    {
        this.graph = graph;
        caller = current.Value;
        depth = caller is null ? 0 : caller.depth + 1;
    }

    /// <summary>The run whose node is being played; null outside of graphs.</summary>
    public static GraphRun? Current => current.Value;

    internal static async Task Play(K7NodeGraph graph, K7NodeGraph.K7NodeStartType startType)
    {
        if (graph.FindStartNode(startType) is not { } start)
        {
            if (startType == K7NodeGraph.K7NodeStartType.OnTrigger)
                EngineConsole.Error($"找不到开始节点!type = {startType}");
            return;
        }
        var run = new GraphRun(graph);
        if (run.depth > Deepest)
        {
            StoryLog.GraphFailed(graph, "它一直在调用自己");
            return;
        }
        current.Value = run;
        all.Add(run);
        run.Hold();
        try
        {
            await NodeChain.Play(start, K7NodeGraph.PlayNextNode, () => run.scene.IsLoaded);
            if (startType == K7NodeGraph.K7NodeStartType.OnTrigger && run.scene.IsLoaded)
                await run.Finish();
        }
        catch (Exception e)
        {
            StoryLog.GraphFailed(graph, e.ToString());
        }
        finally
        {
            all.Remove(run);
            Free(run.control);
            run.LeaveTheDark().Forget();
        }
    }

    /// <summary>The map was loaded anew in the middle of this run, and of those that called it: they go on there.</summary>
    public void MoveTo(Scene next)
    {
        for (var run = this; run is not null; run = run.caller)
        {
            var before = run.control;
            (run.scene, run.control) = (next, null);
            Free(before);
            run.Hold();
        }
    }

    private static void Free(K7PlayerInputControl? control)
    {
        if (!control.IsGone() && !all.Exists(other => other.control == control))
            control.SetControlable(true);
    }

    private void Hold()
    {
        control = scene.World.Scenes.First<K7PlayerInputControl>();
        control?.SetControlable(false);
    }

    /// <summary>A story that forgets to light the screen, or fails before, doesn't leave the player there.</summary>
    private async Task LeaveTheDark()
    {
        // It may go on elsewhere: in another graph, in a script, or on another map.
        await Frame.Wait(Patience);
        if (all.Count > 0 || LuaExecutor.IsExecuting || !scene.IsLoaded || UIManager.Instance.GetWindow<LoadingPanelUI>() is not null
            || scene.World.Scenes.First<StoryScreen>() is not { IsDark: true } screen)
            return;
        StoryLog.GraphFailed(graph, "它结束了，屏幕还是黑的");
        screen.LightScreen(0.5f, null);
    }

    /// <summary>Each node undoes what it left behind, also when another couldn't.</summary>
    private async Task Finish()
    {
        foreach (var node in graph.Nodes)
        {
            try
            {
                if (node is K7BaseNode known)
                    await known.OnGraphTriggerFinished();
            }
            catch (Exception e)
            {
                StoryLog.GraphFailed(graph, e.ToString());
            }
        }
    }
}

/// <summary>
/// Plays nodes one after the other, each telling which one is next. What hangs on "direct" of a flag node is played after the chain
/// that came there has ended.
/// </summary>
internal static class NodeChain
{
    /// <summary>Steps of one frame. Whoever needs more goes in a circle, and the game would stand still.</summary>
    private const int Most = 1000;

    /// <param name="play">Plays one node and gives the next; null ends its chain.</param>
    /// <param name="goesOn">Asked before each node.</param>
    public static async Task Play(Node start, Func<Node, Task<Node?>> play, Func<bool> goesOn)
    {
        var branches = new Queue<Node>();
        var (time, frame, steps) = (World.Current.Time, 0, 0);
        for (Node? node = start; node is not null || branches.Count > 0;)
        {
            if (!goesOn())
                return;
            node ??= branches.Dequeue();
            steps = time.Frame == frame ? steps + 1 : 0;
            frame = time.Frame;
            if (steps > Most)
            {
                StoryLog.GraphFailed(node.Graph, $"它绕着圈走，没有停顿：{StoryLog.Name(node)}");
                return;
            }
            if (node is K7NodeStoryFlag && node.FirstNodeOfPort("direct") is { } branch)
                branches.Enqueue(branch);
            node = await play(node);
        }
    }
}
