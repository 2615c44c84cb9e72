namespace Scripts.GameMap.EventsGraph;

/// <inheritdoc/>
[OutPort("AsObject", "AsTransform")]
public sealed class K7NodeBind_Object : K7BindNode;
