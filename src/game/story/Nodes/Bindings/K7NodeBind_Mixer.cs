namespace Scripts.GameMap.EventsGraph;

/// <inheritdoc/>
[OutPort("AsMixer", "AsAnimator", "AsPlayer")]
public sealed class K7NodeBind_Mixer : K7BindNode;
