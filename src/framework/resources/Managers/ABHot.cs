namespace Corvane.ResourceManager.Impl;

/// <summary>A bundle that a manager has opened, or tried to.</summary>
/// <param name="ab">Null when it can't be opened; it isn't tried again.</param>
public sealed class ABHot(Bundle? ab)
{
    public Bundle? AB { get; } = ab;

    /// <summary>How often somebody wanted it by its name.</summary>
    public int RefCount { get; internal set; } = 1;
}
