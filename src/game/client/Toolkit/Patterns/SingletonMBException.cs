namespace Patterns;

/// <summary>Says that there are two of something of which there may be one.</summary>
public sealed class SingletonMBException(string message) : Exception(message);
