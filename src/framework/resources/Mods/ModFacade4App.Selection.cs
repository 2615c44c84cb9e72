using System.Diagnostics.CodeAnalysis;

namespace Corvane.ResourceManager;

// Which mods the loader takes, and how it turns their plain files into assets.
public static partial class ModFacade4App
{
    private static readonly Dictionary<Type, Func<string, string, EngineObject?>> AssetFactoryDict = [];
    private static string[]? included = [];
    private static string[]? includedWhenStopPlaying = [];

    /// <summary>The mods to load, each behind those that it needs; null for all. It counts with the loader's next restart.</summary>
    public static List<string>? IncludedMods
    {
        get => included is null ? null : [.. included];
        set
        {
            if (value?.Find(static name => !ModPathHelper.IsValidModName(name)) is { } invalid)
                throw new Exception($"上层编程错误，无效的MOD名称[{invalid}]");
            included = value?.ToArray();
        }
    }

    /// <summary>What an editor chooses again when the game ends.</summary>
    public static List<string>? IncludedModsWhenStopPlaying
    {
        get => includedWhenStopPlaying is null ? null : [.. includedWhenStopPlaying];
        set => includedWhenStopPlaying = value?.ToArray();
    }

    /// <summary>For editors: the folders that the game's bundles are built from.</summary>
    public static IReadOnlyDictionary<string, string>? InnerAbFolderDict => Solo<IResourceLoaderArgs>.One?.InnerAbFolderDictEditorOnly;

    /// <summary>For editors: the folders with the game's templates.</summary>
    public static IReadOnlyCollection<string>? InnerPrefabSearchPaths => Solo<IResourceLoaderArgs>.One?.InnerPrefabSearchPathsEditorOnly;

    /// <summary>Plain files that are asked for as a T are made by it from now on.</summary>
    /// <param name="factory">Gets the key and the file.</param>
    public static void RegisterAssetFactory<T>(Func<string, string, T?> factory) where T : EngineObject => AssetFactoryDict[typeof(T)] = factory;

    internal static bool TryGetAssetFactory(Type type, [NotNullWhen(true)] out Func<string, string, EngineObject?>? factory) =>
        AssetFactoryDict.TryGetValue(type, out factory);
}
