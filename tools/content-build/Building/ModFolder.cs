namespace ContentBuild;

/// <summary>A mod, whose assets are packed instead of the game's but may refer to them. The rest of it is only checked.</summary>
/// <param name="Folder">Where its author has it.</param>
/// <param name="Name">The mod's, as the game knows it.</param>
internal sealed record ModFolder(string Folder, string Name)
{
    private static readonly string[] parts = ["ABS", "RES", "Rows"];

    /// <summary>What the keys of all that is its own begin with.</summary>
    public string Root { get; } = $"Assets/ZelUser.Mod/{Name}/";

    /// <summary>What is packed.</summary>
    public string Assets => Root + "ABS/";

    /// <summary>What stays as files of its own.</summary>
    public string Loose => Root + "RES/";

    /// <summary>Its parts that are there, with what their keys begin with.</summary>
    public IEnumerable<(string Folder, string Keys)> Parts =>
        parts.Select(part => (Path.Combine(Folder, part), $"{Root}{part}/")).Where(part => Directory.Exists(part.Item1));

    public string IndexKey => Root + "resourceindex_v2.bytes";
    public string IndexBundle => $"{Name}_kxframework_resourceabindex_v2.bundle";

    /// <summary>All of them are in this bundle.</summary>
    public string Bundle => $"{Name}_assets.bundle";
}
