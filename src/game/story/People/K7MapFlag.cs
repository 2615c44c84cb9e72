namespace Scripts.GameMap;

/// <summary>A place that authors marked for themselves.</summary>
public sealed class K7MapFlag : Component;
