namespace K7.GameMap;

/// <summary>A script that can't be read, or that failed.</summary>
public sealed class ScriptError(string message, string? trace, Exception? inner = null) : Exception(message, inner)
{
    public string Trace { get; } = trace ?? "";
}
