namespace Scripts.GameMap.EventsGraph;

/// <summary>What goes wrong in stories. Authors find it in the log file.</summary>
internal static class StoryLog
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger("Story");

    /// <summary>A step has failed, and its graph goes on.</summary>
    public static void StepFailed(Node node, Exception e) => logger.Error("节点运行出错：{0}\n{1}", Name(node), e);

    public static void GraphFailed(NodeGraph graph, string why) => logger.Error("graph执行失败！graph name={0}（{1}）：{2}", graph.Name, graph.Key, why);

    /// <summary>Steps are counted as they are written.</summary>
    public static string Name(Node node) =>
        $"{node.Graph.Key}，第{node.Graph.Nodes.TakeWhile(other => other != node).Count() + 1}步（{node.GetType().Name}）";
}
