namespace MLib;

/// <summary>Which module this is and when it was built, in words.</summary>
public sealed class BuildInfo
{
    public string? assemblyName { get; set; }
    public string? info { get; set; }
}
