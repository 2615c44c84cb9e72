namespace Engine;

/// <summary>How an entry of a bundle is packed.</summary>
internal enum EntryKind : byte
{
    /// <summary>A file as it is, for <see cref="AssetKinds"/> to read, behind what authors set on the assets made of it.</summary>
    File,
    Asset,
    Template,
    Scene,
}
