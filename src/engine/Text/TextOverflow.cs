namespace Engine;

/// <summary>What happens to text that its area has no room for.</summary>
public enum TextOverflow
{
    /// <summary>It is shown outside.</summary>
    Show,
    /// <summary>It is left out.</summary>
    Cut,
    /// <summary>It is left out, and "…" says so.</summary>
    Dots,
}
