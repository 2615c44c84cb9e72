namespace Scripts.GameMap.EventsGraph;

/// <summary>A flag that is only named.</summary>
public sealed class FlagOptionNew : FlagName;
