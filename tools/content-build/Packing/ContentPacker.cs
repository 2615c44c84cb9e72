using System.IO.Enumeration;
using Engine;

namespace ContentBuild;

/// <summary>Turns authored text into the packed form that the engine loads, and checks it on the way.</summary>
internal sealed class ContentPacker(ContentSource source, ClassLibrary classes, Problems problems)
{
    private readonly References references = new(source, classes, problems);

    public KnownNames Names => references.Names;

    /// <summary>The packed file and the keys of the assets that it refers to; null when there is nothing to pack.</summary>
    internal (byte[] Packed, IReadOnlyList<string> Links)? Pack(string key)
    {
        var to = new ContentWriter();
        var isPacked = ContentSource.KindOf(key) == EntryKind.Asset ? PackAsset(key, to) : PackObjects(key, to);
        return isPacked ? (to.Finish(), Keys(to)) : null;
    }

    /// <summary>What the settings file of its folder says about the assets made of a picture, sound or font; null for nothing.</summary>
    internal (byte[] Packed, IReadOnlyList<string> Links)? PackSettings(string key)
    {
        var file = $"{Path.GetDirectoryName(key)!.Replace('\\', '/')}/{ContentSource.SettingsFile}";
        if (source.TextOf(file) is not TextMap map)
            return null;
        // Of the patterns that fit, later ones go on top.
        var root = new Part("", null, map.Place);
        Layer? written = null;
        foreach (var (pattern, value) in map.Items)
        {
            if (Fits(pattern, key))
                written = new(value, root, written);
        }
        if (written is null)
            return null;
        var to = new ContentWriter();
        var values = new ValuePacker(to, references, classes, problems);
        var assets = written.Members(text => (text as TextMap)?.Items ?? []);
        to.Count(assets.Count);
        foreach (var (name, members) in assets)
        {
            if (classes.Find(name, typeof(Asset), out var problem) is { } type && AssetKinds.Find(Path.GetExtension(key), type) is not null)
                values.Record(type, members, new(null, type.Name));
            else
                problems.Add(members.Place, problem != "" ? problem : $"{Path.GetFileName(key)} is no {name}");
        }
        return (to.Finish(), Keys(to));
    }

    /// <summary>Each pattern of a settings file must fit something.</summary>
    internal void CheckPatterns(string settings)
    {
        var folder = Path.GetDirectoryName(settings);
        var beside = source.Keys.Where(key => key != settings && Path.GetDirectoryName(key) == folder).ToList();
        foreach (var (pattern, _) in (source.TextOf(settings) as TextMap)?.Items ?? [])
        {
            if (!beside.Exists(key => Fits(pattern, key)))
                problems.Add(pattern.Place, $"no file here is called {pattern.Value}{Hint.For(pattern.Value, beside.Select(key => Path.GetFileName(key)))}");
        }
    }

    private static bool Fits(TextScalar pattern, string key) =>
        FileSystemName.MatchesSimpleExpression(pattern.Value, Path.GetFileName(key), ignoreCase: false);

    private static IReadOnlyList<string> Keys(ContentWriter to) => [.. to.Links.Select(link => link.Key).Distinct()];

    private bool PackAsset(string key, ContentWriter to)
    {
        if (source.TextOf(key) is not { } text)
            return false;
        var root = new Part("", null, text.Place);
        var wanted = AssetKinds.Written(Path.GetExtension(key))!;
        new ValuePacker(to, references, classes, problems).Record(wanted, new(text, root), new(null, references.ClassOf(key)?.Name ?? wanted.Name));
        return true;
    }

    private bool PackObjects(string key, ContentWriter to)
    {
        if (new PartBuilder(source, classes, problems).Build(key) is not { } root)
            return false;
        // A scene has many roots: what holds them here isn't packed.
        var isScene = ContentSource.KindOf(key) == EntryKind.Scene;
        Part[] parts = isScene ? [.. Below(root)] : [root, .. Below(root)];
        root.Index = -1;
        var components = 0;
        for (var i = 0; i < parts.Length; i++)
        {
            parts[i].Index = i;
            foreach (var component in parts[i].Components)
                component.Index = components++;
        }

        to.Count(parts.Length);
        var rectangles = new HashSet<Part>();
        foreach (var part in parts)
        {
            if (part.Parent is not null && rectangles.Contains(part.Parent) || Placement.IsRectangle(part))
                rectangles.Add(part);
            to.Write(Placement.Of(part, rectangles.Contains(part), problems), [.. part.Components.Select(component => component.Type)]);
        }
        var values = new ValuePacker(to, references, classes, problems);
        foreach (var part in parts)
        {
            foreach (var component in part.Components)
                values.Members(component.Type, component.Members, new(part, component.Type.Name));
        }
        return true;
    }

    /// <summary>Depth first: a parent stands before its children.</summary>
    private static IEnumerable<Part> Below(Part part) => part.Children.SelectMany(child => Below(child).Prepend(child));
}
