/*
 * Writes node graphs as text, builds them, and checks the loaded graph or the problems that the
 * build reports. The nested graph and node classes declare their ports through attributes; the
 * text names those classes and connects outputs to inputs by node id. One test follows the
 * connections and values from both ends, the other makes one mistake of each kind.
 */
namespace Engine.Tests.Content;

public sealed class GraphTests : IDisposable
{
    private readonly World world = new();
    private readonly ContentFolder content = new();

    public void Dispose()
    {
        world.Dispose();
        content.Dispose();
    }

    public sealed class TalkGraph : NodeGraph
    {
        public string Title = "";
        public TalkGraph? Next;
    }

    /// <summary>
    /// Say and Ask inherit the input prev from here; Number doesn't, so nothing can lead to it that
    /// way.
    /// </summary>
    [InPort("prev")]
    public abstract class Step : Node;

    [OutPort("next")]
    public sealed class Say : Step
    {
        public string Text = "";
        [InPort] public int Times = 1;
    }

    /// <summary>
    /// A list as output gives one port per entry, named by field and index: two options make
    /// "options 0" and "options 1".
    /// </summary>
    public sealed class Ask : Step
    {
        [OutPort] public List<string> options = [];
    }

    [OutPort("Value")]
    public sealed class Number : Node
    {
        public int Count;
        public override object? GetValue(Port output) => output.Name == "Value" ? Count : null;
    }

    [Fact]
    public void Nodes_find_each_other_by_their_ports()
    {
        // A target that is only an id, like 3, means the input prev; 3.Times names another input.
        // The graph also names itself as Next, which must give the same object.
        content.Write("~/Talk/door.asset", """
            class: TalkGraph
            Title: 敲门
            Next: ~/Talk/door.asset
            nodes:
            - {id: 1, class: Ask, options: [开门, 走开], out: {options 0: [two, 3], options 1: 3}}
            - {id: two, class: Say, Text: 请进, out: {next: 3}}
            - {id: 3, class: Say, Text: 再见}
            - {id: many, class: Number, Count: 5, out: {Value: 3.Times}}
            """);
        content.Open(world);
        var graph = world.Assets.Get<TalkGraph>("Assets/BuildSource/Talk/door.asset")!;
        Assert.Equal(("door", "敲门"), (graph.Name, graph.Title));
        Assert.Same(graph, graph.Next);
        Assert.Equal(4, graph.Nodes.Count);
        var (ask, enter, bye) = ((Ask)graph.Nodes[0]!, (Say)graph.Nodes[1]!, (Say)graph.Nodes[2]!);
        Assert.Equal(["开门", "走开"], ask.options);
        Assert.Equal([enter, bye], ask.Output("options 0")!.Connections.Select(port => port.Node));
        Assert.Same(enter, ask.FirstNodeOfPort("options 0"));
        Assert.Same(bye, ask.FirstNodeOfPort("options 1"));
        // Node 3 is reached from both options of Ask and from next of node two, so Ask stands here
        // twice.
        Assert.Equal([ask, ask, enter], bye.Input("prev")!.Connections.Select(port => port.Node));
        Assert.Null(bye.FirstNodeOfPort("next"));
        Assert.Same(graph, bye.Graph);

        // A connected input takes the value of the node behind it, 5, and an unconnected one the
        // fallback, 1. If the connected value has another type than the one asked for, the result
        // is the default, not the fallback.
        Assert.Equal(5, bye.GetInputValue("Times", bye.Times));
        Assert.Equal(1, enter.GetInputValue("Times", enter.Times));
        Assert.Null(bye.GetInputValue("Times", "another type"));
    }

    [Fact]
    public void Wrong_connections_are_named()
    {
        content.Write("~/Talk/bad.asset", """
            class: TalkGraph
            nodes:
            - {id: 1, class: Say, out: {nxt: 2}}
            - {id: 2, class: Say, out: {next: [4, 3.prev, 1.Tims]}}
            - {id: 3, class: Number}
            - {id: 3, class: Syy}
            """);
        // One fault doesn't hide the next: the three wrong targets in one list are told
        // separately, each at its own column. nodes[3] counts from 0 and is the fourth node.
        Assert.Equal("""
            bad.asset(3,29) Say has no output nxt; did you mean next?
            bad.asset(4,36) there is no node 4
            bad.asset(4,39) Number has no input prev
            bad.asset(4,47) Say has no input Tims; did you mean Times?
            bad.asset(6,8) two nodes have the id 3
            bad.asset(6,18) TalkGraph.nodes[3]: there is no class Syy; did you mean Say?
            """, content.Problems());
    }
}
