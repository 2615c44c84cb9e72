using KXProtoBuf;

namespace Corvane.ResourceManager.Impl;

/// <summary>Where an asset is: a row of the resource index.</summary>
[ProtoContract]
public sealed record ResourceABPair
{
    /// <summary>The sum of the asset, if whoever made the index knew it.</summary>
    [ProtoMember(1)] public uint Crc { get; set; }

    [ProtoMember(2)] public string? ABName { get; set; }

    /// <summary>The bundles that have to be open before, those first on which others depend.</summary>
    [ProtoMember(3)] public string[]? DepdentABNames { get; set; }

    [ProtoMember(4)] public string? PathKey { get; set; }

    /// <summary>All bundles that the asset needs, its own last.</summary>
    public IEnumerable<string> AllABNames => (DepdentABNames ?? []).Append(ABName).Where(static name => name.Visible())!;

    public static bool Equals(IReadOnlyList<ResourceABPair>? a, IReadOnlyList<ResourceABPair>? b) =>
        a is null || b is null ? a == b : a.SequenceEqual(b);

    public bool Equals(ResourceABPair? other) =>
        other is not null && Crc == other.Crc && ABName == other.ABName && PathKey == other.PathKey
        && (DepdentABNames is null ? other.DepdentABNames is null : other.DepdentABNames is not null && DepdentABNames.AsSpan().SequenceEqual(other.DepdentABNames));

    public override int GetHashCode() => HashCode.Combine(Crc, ABName, PathKey);

    /// <summary>As <see cref="AllABNames"/>, in a list that is used again.</summary>
    public List<string> GetAllABNames(List<string> list)
    {
        list.Clear();
        list.AddRange(AllABNames);
        return list;
    }
}
