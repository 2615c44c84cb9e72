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

/// <summary>What the file of an asset tells about its script.</summary>
public sealed class AssetInfo
{
    public MBInfo? Component { get; set; }
    public string? Guid => Component?.m_Script?.guid;
}

/// <summary>An asset file of one component, as <see cref="MetaFileUtils.ReadFromFile"/> reads it.</summary>
public sealed class AssetInfo<T>
{
    public T? Component { get; set; }

    /// <summary>The component, if it is one of these.</summary>
    public TT? GetAs<TT>() where TT : class => Component as TT;
}

public sealed class MBInfo
{
    public ScriptInfo? m_Script { get; set; }
}

public sealed class ScriptInfo
{
    public string? guid { get; set; }
}

public static class TemplatePathExts
{
    /// <summary>The template that an object in the world was made from, as editors know it. A running game keeps no such record.</summary>
    public static string? GetTemplatePathIf(object sceneObject) => null;
}
