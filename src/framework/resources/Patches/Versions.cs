using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Xml.Serialization;

namespace Corvane.ResourceManager;

/// <summary>What the update server says the newest version is.</summary>
public interface IGameVersionInfo
{
    string? version { get; }

    /// <summary>With the number of the patches, "1.2.7".</summary>
    string DetailVersion { get; }

    /// <summary>Takes only bundles of the record's own kind; any other leaves it without one.</summary>
    IPatchBundle? patches { get; set; }
}

/// <summary>All files that differ from what the game was shipped with.</summary>
public interface IPatchBundle
{
    int version { get; }

    /// <summary>"silent" downloads without asking.</summary>
    string? kickofftype { get; }

    /// <summary>What players are told about the update.</summary>
    string? content { get; }

    IPatchFile[]? Files { get; }
    void ClearFiles();
}

public interface IPatchFile
{
    /// <summary>All platforms that the file is for, in one text.</summary>
    string? platform { get; }

    string? name { get; }
    string? url { get; }

    /// <summary>The address, or nothing when it isn't a whole one.</summary>
    string getUrl();

    /// <summary>In kilobytes, rounded.</summary>
    float size { get; }

    /// <summary>In bytes, as well as they are known.</summary>
    long SizeSmart { get; }

    /// <summary>32 digits in upper case.</summary>
    string? md5 { get; }
}

public static class IPathchesExts
{
    public static bool NoPatch([NotNullWhen(false)] this IPatchBundle? bundle) => bundle?.Files is not { Length: > 0 };
}

public static class PatchFileExts
{
    /// <summary>More bytes than this no file has that the index describes so; sizes are rounded there.</summary>
    public static long MostBytes(this IPatchFile file) =>
        Math.Max(file.SizeSmart, float.IsFinite(file.size) && file.size > 0 ? (long)((file.size + 0.01) * 1024) + 1 : 0) is > 0 and var most
            ? most : WebDownload.MostBytes;

    /// <summary>Whether a file's sum is the declared one, in whatever case.</summary>
    public static bool IsMd5(this IPatchFile file, string md5) => string.Equals(file.md5, md5, StringComparison.OrdinalIgnoreCase);
}

/// <summary>The element "gameversion" of an index.</summary>
public abstract class VersionRecord<TBundle> : IGameVersionInfo where TBundle : class, IPatchBundle
{
    [XmlAttribute("v")]
    public string? version { get; set; }

    public TBundle? patches { get; set; }

    IPatchBundle? IGameVersionInfo.patches
    {
        get => patches;
        set => patches = value as TBundle;
    }

    public string DetailVersion => string.Create(CultureInfo.InvariantCulture, $"{version}.{patches?.version ?? 0}");
}

/// <summary>The element "patches" of an index.</summary>
public abstract class BundleRecord<TFile> : IPatchBundle where TFile : class, IPatchFile
{
    [XmlAttribute("v")]
    public int version { get; set; }

    /// <summary>For people only.</summary>
    [XmlAttribute]
    public string? size { get; set; }

    [XmlAttribute]
    public string? kickofftype { get; set; }

    [XmlAttribute]
    public string? content { get; set; }

    [XmlElement("patch")]
    public TFile[]? files { get; set; }

    IPatchFile[]? IPatchBundle.Files => files;

    public bool ContainsFile(string name) => files?.Any(file => file.name == name) ?? false;
    public void ClearFiles() => files = null;
}

/// <summary>The element "patch" of an index.</summary>
public abstract class FileRecord : IPatchFile
{
    [XmlAttribute]
    public string? name { get; set; }

    [XmlAttribute]
    public string? url { get; set; }

    [XmlAttribute]
    public string? platform { get; set; }

    [XmlAttribute]
    public string? md5 { get; set; }

    [XmlAttribute]
    public float size { get; set; }

    /// <summary>0 where nobody wrote it down.</summary>
    [XmlAttribute]
    public int sizeBytes { get; set; }

    public long SizeSmart => sizeBytes != 0 ? sizeBytes : float.IsFinite(size) ? (long)size * 1024 : 0;

    public string getUrl() => url?.Contains("://", StringComparison.Ordinal) == true ? url : "";
}

[XmlRoot("gameversions")]
public sealed class GameVersions_T
{
    [XmlElement("gameversion")]
    public List<GameVersionInfo_T> gameVersions { get; set; } = [];
}

/// <summary>An entry of <see cref="GameVersions_T"/>.</summary>
public sealed class GameVersionInfo_T : VersionRecord<Patches_T>;

/// <summary>The patch list of one platform, which is also a whole document.</summary>
[XmlRoot("patches")]
public sealed class Patches_T : BundleRecord<Patch_T>;

public sealed class Patch_T : FileRecord;
