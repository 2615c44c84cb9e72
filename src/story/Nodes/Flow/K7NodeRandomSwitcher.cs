namespace Scripts.GameMap.EventsGraph;

/// <summary>Goes on at any of the nodes that are connected.</summary>
[OutPort("next")]
public sealed class K7NodeRandomSwitcher : K7BaseNode
{
    public override Task<Node?> Play() =>
        Task.FromResult(Output("next")?.Connections is { } ends ? ends[ToolsShared.GetRandomInt(0, ends.Count - 1)].Node : null);
}
