namespace ContentBuild;

/// <summary>A mod's own assets, which are packed instead of the game's but may refer to them.</summary>
/// <param name="Folder">Where they are written.</param>
/// <param name="Name">The mod's, as the game knows it.</param>
internal sealed record ModFolder(string Folder, string Name)
{
    private readonly string keys = $"Assets/ZelUser.Mod/{Name}/";

    /// <summary>What the keys of its assets begin with.</summary>
    public string Root => keys + "ABS/";

    public string IndexKey => keys + "resourceindex_v2.bytes";
    public string IndexBundle => $"{Name}_kxframework_resourceabindex_v2.bundle";

    /// <summary>All of them are in this bundle.</summary>
    public string Bundle => $"{Name}_assets.bundle";
}
