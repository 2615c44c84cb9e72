namespace Engine;

/// <summary>What happens to text that its area has no room for.</summary>
public enum TextOverflow
{
    /// <summary>What has no room is shown outside.</summary>
    Show,
    /// <summary>What has no room is left out.</summary>
    Cut,
    /// <summary>What has no room is left out, and "…" says so.</summary>
    Dots,
}
