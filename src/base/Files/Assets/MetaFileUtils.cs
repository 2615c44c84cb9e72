namespace MLib.Files;

/// <summary>Reads the files that describe assets, which are YAML with directives that parsers refuse.</summary>
public static class MetaFileUtils
{
    public static T? ReadFromFile<T>(string file) => YamlTool.FromYaml<T>(Fix(file.ReadAllText()));

    /// <summary>The identity of the asset's script, if it has one.</summary>
    public static string? GetGuid(string file) => ReadFromFile<AssetInfo>(file)?.Guid;

    /// <summary>Makes comments of the directives.</summary>
    public static string Fix(string yaml) => yaml
        .Replace("%TAG", "# %TAG", StringComparison.Ordinal)
        .Replace("--- ", "# --- ", StringComparison.Ordinal)
        .Replace("%YAML ", "# %YAML ", StringComparison.Ordinal);
}
