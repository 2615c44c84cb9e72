namespace Scripts.GameMap.EventsGraph;

/// <summary>
/// Plays nodes one after the other, each telling which one is next. What hangs on "direct" of a flag node is played after the chain
/// that came there has ended.
/// </summary>
internal static class NodeChain
{
    /// <param name="play">Plays one node and gives the next; null ends its chain.</param>
    /// <param name="goesOn">Asked before each node.</param>
    public static async Task Play(Node start, Func<Node, Task<Node?>> play, Func<bool> goesOn)
    {
        var branches = new Queue<Node>();
        for (Node? node = start; node is not null || branches.Count > 0;)
        {
            if (!goesOn())
                return;
            node ??= branches.Dequeue();
            if (node is K7NodeStoryFlag && node.FirstNodeOfPort("direct") is { } branch)
                branches.Enqueue(branch);
            node = await play(node);
        }
    }
}
