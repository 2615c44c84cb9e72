namespace MLib.Files;

/// <summary>What the file of an asset tells about its script.</summary>
public sealed class AssetInfo
{
    public MBInfo? Component { get; set; }
    public string? Guid => Component?.m_Script?.guid;
}
