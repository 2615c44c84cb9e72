namespace Scripts.GameMap.EventsGraph;

/// <inheritdoc/>
[OutPort("AsIKCharacter")]
public sealed class K7NodeBind_IK : K7BindNode;
