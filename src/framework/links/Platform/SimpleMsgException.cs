namespace KXFrameWork.Basalt;

/// <summary>Says to the player what it says.</summary>
public sealed class SimpleMsgException(string message) : Exception(message);
