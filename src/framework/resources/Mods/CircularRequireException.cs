namespace Corvane.ResourceManager;

/// <summary>Mods need each other in a circle, so none of them can be the first.</summary>
public sealed class CircularRequireException(params string[] mods) : Exception($"循环引用异常 [{string.Join(" > ", mods)}]")
{
    /// <summary>The way round, back to where it began.</summary>
    public IReadOnlyList<string> Mods => mods;
}
