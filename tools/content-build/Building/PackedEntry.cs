using Engine;

namespace ContentBuild;

/// <summary>One asset on its way into a bundle. A file is read only when its bundle is written: until then its stamp stands for its content.</summary>
internal sealed record PackedEntry(string Key, EntryKind Kind, string Stamp, Func<byte[]> Read, byte[]? Settings, IReadOnlyList<string> Links);
