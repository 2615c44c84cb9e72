namespace KXFrameWork.Interface.IOC;

/// <summary>What the resource loader asks of the program.</summary>
public interface IResourceLoaderArgs
{
    /// <summary>A sequence of the loader's settings for pools of templates; null leaves them as they are.</summary>
    object? PrefabPoolConfig { get; }

    /// <summary>For editors: the bundles with the folders that they are built from.</summary>
    IReadOnlyDictionary<string, string>? InnerAbFolderDictEditorOnly { get; }

    /// <summary>For editors: the folders with the game's templates.</summary>
    IReadOnlyCollection<string>? InnerPrefabSearchPathsEditorOnly { get; }

    /// <summary>The mods to load; null for all.</summary>
    List<string>? IncludeMods { get; }

    /// <summary>The index was made by an old tool, which wrote the keys of folders without a slash at their end.</summary>
    bool OldAssetFolderKey { get; }

    /// <summary>Mods that everybody may have don't count.</summary>
    bool NoPublicMod { get; }

    /// <summary>The extensions of further kinds of assets that come in folders.</summary>
    IReadOnlyDictionary<Type, string[]>? ExtraTypeExts { get; }
}
