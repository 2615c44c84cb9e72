/*
 * Holds other nodes purely as data; running it doesn't play them.
 */
namespace Scripts.GameMap.EventsGraph;

/// <inheritdoc cref="TestNode"/>
public sealed class TestListNode : K7SimpleNode
{
    public List<K7SimpleNode> nodes = [];

    protected internal override Task DoExecute() => Task.CompletedTask;
}
