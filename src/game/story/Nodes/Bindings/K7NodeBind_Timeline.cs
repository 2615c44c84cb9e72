namespace Scripts.GameMap.EventsGraph;

/// <inheritdoc/>
[OutPort("AsTimeline")]
public sealed class K7NodeBind_Timeline : K7BindNode;
