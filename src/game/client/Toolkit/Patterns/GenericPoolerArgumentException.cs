namespace Patterns;

/// <summary>Nothing was given back to a pool.</summary>
public sealed class GenericPoolerArgumentException(string message) : ArgumentException(message);
