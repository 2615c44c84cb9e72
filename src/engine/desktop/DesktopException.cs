namespace Engine.Desktop;

/// <summary>This machine lacks something that the game needs. The message says what, for the player.</summary>
public sealed class DesktopException(string message) : Exception(message);
