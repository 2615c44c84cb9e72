using KXProtoBuf;
using MLib.Files;

namespace Corvane.ResourceManager.Impl;

/// <summary>What the game replaces or switches off of its own assets without packing them anew.</summary>
[ProtoContract]
public sealed class ResourceOverrideInfo
{
    [ProtoMember(1)] public HashSet<string> Deleted { get; set; } = [];

    /// <summary>What stands in the place of each replaced asset.</summary>
    [ProtoMember(2)] public Dictionary<string, string> Forwarded { get; set; } = [];

    /// <summary>The replaced assets that there really are; the others are new.</summary>
    [ProtoMember(3)] public HashSet<string> Exist { get; set; } = [];

    public int DeletedCount => Deleted?.Count ?? 0;
    public int ForwardedCount => Forwarded?.Count ?? 0;
    public int OverrideCount => Exist?.Count ?? 0;
    public int NewCount => ForwardedCount - OverrideCount;

    /// <summary>As it is shipped.</summary>
    public static ResourceOverrideInfo Read(string file) =>
        DirectProtoBufTools.Deserialize<ResourceOverrideInfo>(KXPackTool.DeDeflateZip(File.ReadAllBytes(file))) ?? new();

    /// <inheritdoc cref="Read"/>
    public void Write(string file) => file.WriteAllBytes(KXPackTool.DeflateZip(DirectProtoBufTools.Serialize(this)));

    /// <param name="overrideFile">What its author wrote.</param>
    /// <param name="allAssets">The keys of the game's own assets.</param>
    /// <param name="logFile">See <see cref="Dump"/>.</param>
    public static ResourceOverrideInfo Create(string overrideFile, IReadOnlyCollection<string> allAssets, string? logFile)
    {
        var made = new ResourceOverrideInfo();
        var known = allAssets.ToHashSet(StringComparer.Ordinal);
        var rules = new SelfOverrideInfo(overrideFile);
        foreach (var key in allAssets.Where(static key => !key.EndsWith('/')))
        {
            rules.Check(key, out var isRemoved, out var target);
            if (isRemoved)
                made.Deleted.Add(key);
            if (!target.Visible())
                continue;
            made.Forwarded[target] = key;
            if (known.Contains(target))
                made.Exist.Add(target);
        }
        return made.Dump(logFile);
    }

    /// <summary>Writes it down for people, if they say where.</summary>
    public ResourceOverrideInfo Dump(string? logFile)
    {
        if (logFile.Visible())
        {
            File.WriteAllLines(logFile, [
                .. Forwarded.OrderBy(static pair => pair.Key, StringComparer.Ordinal)
                    .SelectMany(pair => new[] { pair.Key + (Exist.Contains(pair.Key) ? " ◎" : ""), "\t" + pair.Value }),
                "",
                .. Deleted.Order(StringComparer.Ordinal)]);
        }
        return this;
    }
}
