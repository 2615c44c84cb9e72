namespace ContentBuild;

/// <summary>A component of a <see cref="Part"/>.</summary>
internal sealed class PartComponent(Type type, Layer members)
{
    public Type Type { get; } = type;
    public Layer Members { get; set; } = members;

    /// <summary>Its place among all components of the packed file.</summary>
    public int Index { get; set; }
}
