using System.Collections.Concurrent;
using System.IO.Enumeration;
using Engine;

namespace ContentBuild;

/// <summary>The files below a content folder by their keys, each text read once.</summary>
internal sealed class ContentSource(Dictionary<string, string> files, Problems problems)
{
    /// <summary>What "~/" stands for at the beginning of a key.</summary>
    public const string Home = "Assets/BuildSource/";

    /// <summary>Says what authors set on the pictures, sounds and fonts beside it; it is no asset itself.</summary>
    public const string SettingsFile = "import.yaml";

    private readonly ConcurrentDictionary<string, Lazy<TextValue?>> texts = [];

    /// <summary>Texts without a file of their own.</summary>
    private readonly Dictionary<string, TextValue> described = [];

    public IEnumerable<string> Keys => files.Keys.Concat(described.Keys);

    public static string FullKey(string written) => written.StartsWith("~/", StringComparison.Ordinal) ? Home + written[2..] : written;

    public static bool IsKey(string written) =>
        written.StartsWith("~/", StringComparison.Ordinal) || written.StartsWith("Assets/", StringComparison.Ordinal);

    internal static EntryKind? KindOf(string key) => Path.GetExtension(key) switch
    {
        ".prefab" => EntryKind.Template,
        Scene.Extension => EntryKind.Scene,
        var extension when AssetKinds.Written(extension) is not null => EntryKind.Asset,
        var extension when AssetKinds.IsRead(extension) => EntryKind.File,
        _ => null,
    };

    /// <summary>An asset that another file describes. False when there is one of that key.</summary>
    internal bool Add(string key, TextValue text) => !files.ContainsKey(key) && described.TryAdd(key, text);

    /// <summary>A file that is to be had under another key as well. False when there is one of that key.</summary>
    internal bool Add(string key, string file) => !described.ContainsKey(key) && files.TryAdd(key, files[file]);

    public bool Has(string key) => files.ContainsKey(key) || described.ContainsKey(key);

    public byte[] Read(string key) => File.ReadAllBytes(files[key]);

    /// <summary>The text of an authored file; null when it is missing or unreadable.</summary>
    public TextValue? TextOf(string key) =>
        described.TryGetValue(key, out var text) ? text :
        files.TryGetValue(key, out var file) ? texts.GetOrAdd(key, _ => new(() => Read(key, file))).Value : null;

    /// <summary>"Rows/Item.yaml" fits that file of a mod, too.</summary>
    public static bool Fits(string pattern, string key) =>
        FileSystemName.MatchesSimpleExpression(pattern, key, ignoreCase: false) || FileSystemName.MatchesSimpleExpression($"*/{pattern}", key, ignoreCase: false);

    /// <summary>Whether "Floors.CustomEnemy.Name" is a "CustomEnemy.Name", or a "Floors.*". With a slash in front, nothing may stand before it.</summary>
    public static bool IsAt(string path, string member) => member switch
    {
        ['/', .. var whole] => path == whole,
        _ when member.Contains('*') => FileSystemName.MatchesSimpleExpression($"*.{member}", $".{path}", ignoreCase: false),
        _ => path == member || path.EndsWith($".{member}", StringComparison.Ordinal),
    };

    /// <summary>A script is one text, from the first line on.</summary>
    private TextValue? Read(string key, string file) => Path.GetExtension(key) != ".lua" ? TextFile.Read(file, problems)
        : TextFile.Open(file, problems) is { } script ? new TextScalar(new(file, 0), script, IsBlock: true) : null;

    /// <summary>A key that differs in its letters' case, or else the nearest one of the same extension.</summary>
    public string HintFor(string key)
    {
        var near = Keys.Where(other => Path.GetExtension(other) == Path.GetExtension(key)).ToList();
        return near.Find(other => other.Equals(key, StringComparison.OrdinalIgnoreCase)) is { } same ? $"; there is {same}"
            : near.Find(other => Path.GetFileName(other) == Path.GetFileName(key)) is { } moved ? $"; there is {moved}"
            : Hint.For(key, near.Where(other => Path.GetDirectoryName(other) == Path.GetDirectoryName(key)));
    }
}
