namespace K7.Battle;

/// <summary>In the scene that a program starts with, it says that battles run in the program itself unless somebody chooses otherwise.</summary>
public sealed class IsFakeServer : Component;
