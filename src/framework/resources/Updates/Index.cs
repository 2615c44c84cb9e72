using System.Xml;
using System.Xml.Serialization;
using Corvane.ResourceManager;

namespace Booter;

/// <summary>The whole index of a branch.</summary>
[XmlRoot("gameversion")]
public sealed class GameVersionInfo : VersionRecord<Patches>;

public sealed class Patches : BundleRecord<Patch>;

public sealed class Patch : FileRecord
{
    /// <summary>The part of <see cref="FileRecord.url"/> at which the file's place on the player's machine begins.</summary>
    [XmlAttribute]
    public string? folder { get; set; }

    /// <summary>The patch's place below the folder that updates go to.</summary>
    /// <exception cref="InvalidDataException">The index names none, or one that no file may have.</exception>
    public string Place() =>
        folder is { Length: > 0 } && url?.IndexOf(folder, StringComparison.Ordinal) is >= 0 and var at && url[at..].Split('/').All(SafePath.IsName)
            ? url[at..] : throw new InvalidDataException($"更新文件[{url}]的目录[{folder}]不合法，拒绝下载");
}

/// <summary>A list of versions in one document.</summary>
[XmlRoot("gameversions")]
public sealed class GameVersions
{
    [XmlElement("gameversion")]
    public List<GameVersionInfo> gameVersions { get; set; } = [];
}

public static class Helper
{
    /// <summary>The sum of a file's content, 32 digits in upper case.</summary>
    public static string CalculateMD5(string filePath) => MD5Utils.GetMD5WithFilePath(filePath).ToUpperInvariant();

    /// <summary>An index or a part of one. Elements and attributes that the class doesn't know are passed over.</summary>
    /// <exception cref="InvalidOperationException">It is something else, or damaged.</exception>
    public static T? DeserializeXML<T>(string xml) where T : class
    {
        // Entities could make a small text as long as they like.
        using var reader = XmlReader.Create(new StringReader(xml.TrimStart('\uFEFF')), new() { DtdProcessing = DtdProcessing.Prohibit });
        return new XmlSerializer(typeof(T)).Deserialize(reader) as T;
    }
}

/// <summary>Shows developers whether a list of versions can be read.</summary>
[OwnContent]
public sealed class Test : Component
{
    public string Address = "";
    public Button? Button;

    public static void ParseGameVersions(string contents)
    {
        try
        {
            EngineConsole.Info($"GameVersions: {string.Join(", ", Helper.DeserializeXML<GameVersions>(contents)?.gameVersions.Select(version => version.DetailVersion) ?? [])}");
        }
        catch (InvalidOperationException e)
        {
            EngineConsole.Error($"GameVersions返回解析异常:{e}");
        }
    }

    protected override void OnWake() => Button?.Clicked = () => Download().Forget();

    private async Task Download() => ParseGameVersions(await WebDownload.Text(Address));
}
