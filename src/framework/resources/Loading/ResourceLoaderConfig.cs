namespace Corvane.ResourceManager;

/// <summary>The switches of the loader. An option of the same name, with "RL_" before it, sets most of them at the start.</summary>
public static class ResourceLoaderConfig
{
    private static bool loadFromBundles;

    /// <summary>For editors: what the game itself has comes before what mods put in its place.</summary>
    public static bool InnerABMFirst_EditorModeOnly { get; set; } = File.Exists(Path.Combine(KXEngineEnv.ConfigPath, "inner_then_mods"));

    /// <summary>For editors: where assets are authored comes first, then their bundles.</summary>
    public static bool FileSysThenAssetBundle { get; set; } = File.Exists(Path.Combine(KXEngineEnv.ConfigPath, "filesys_then_assetbundle"));

    /// <summary>For editors: what <see cref="LoadFromABAlways"/> is again once the game ends.</summary>
    public static bool LoadFromABAlwaysWhenStopPlaying { get; set; }

    /// <summary>Whether there are no mods: then what the game was shipped with answers alone.</summary>
    public static bool ModDisabledCompileTime { get; set; }

    /// <summary>What is missing is a warning, not an error.</summary>
    public static bool NotFoundAsWarn { get; set; }

    /// <summary>Lines about missing assets say who asked.</summary>
    public static bool LogStackWhenNotFound { get; set; } = KXRuntimeOptions.Has("Log_Stack_AssetNotFound");

    public static bool? ExternalModFirstUD { get; set; }
    public static bool? StreamedModFirstUD { get; set; }

    /// <summary>The files of mods aren't compared with their lists.</summary>
    public static bool DisableModManagerMD5Check { get; set; }

    /// <summary>Whether the files of mods are read to the end to check them.</summary>
    public static bool ModManagerMD5CheckSlowMode { get; set; }

    /// <summary>When all listed files are as they should be, the others go.</summary>
    public static bool RemoveExtraWhenCheckMOD5MD5OK { get; set; } = Option(nameof(RemoveExtraWhenCheckMOD5MD5OK));

    /// <summary>Assets are counted, and listed while somebody has them.</summary>
    public static bool EnableInternalCache { get; set; } = Option(nameof(EnableInternalCache));

    /// <summary>Templates stay until their manager goes.</summary>
    public static bool EnablePrefabCacheDevOnly { get; set; } = Option(nameof(EnablePrefabCacheDevOnly));

    /// <summary>Pools make each copy anew.</summary>
    public static bool DisablePrefabPool { get; set; } = Option(nameof(DisablePrefabPool));

    /// <summary>Pools let go of copies that they have too many of, but don't destroy them.</summary>
    public static bool SkipDestroyInPool { get; set; } = Option(nameof(SkipDestroyInPool));

    /// <summary>A manager forgets a template with its pool, as it does in an editor.</summary>
    public static bool RemovePrefabFromCacheWhenClearTempPoolRuntime { get; set; } = Option(nameof(RemovePrefabFromCacheWhenClearTempPoolRuntime));

    public static bool WarnPrefabSpawnNoPath { get; set; } = Option(nameof(WarnPrefabSpawnNoPath));
    public static bool WarnPrefabRemoveCacheNotFound { get; set; } = Option(nameof(WarnPrefabRemoveCacheNotFound));

    /// <summary>While the player looks away, there are no pools.</summary>
    public static bool ClearPoolWhenAppPaused { get; set; } = Option(nameof(ClearPoolWhenAppPaused));

    /// <summary>The keys of folders have no slash at their end.</summary>
    public static bool OldAssetFolderKey => Solo<IResourceLoaderArgs>.One?.OldAssetFolderKey ?? false;

    private static bool Option(string name) => KXRuntimeOptions.Has("RL_" + name);

    // Which copy of a mod counts when there are several.

    /// <summary>An editor may take assets from where they are authored; a player never can.</summary>
    public static bool LoadFromABAlways
    {
        get => !KXEngineEnv.IsEditor || loadFromBundles;
        set
        {
            Mini.ThrowIfFalse(value || KXEngineEnv.IsEditor, "MW程序编写错误,LoadFromABAlways在非编辑器下只能是true");
            if (loadFromBundles == value)
                return;
            loadFromBundles = value;
            if (ResourceLoaderStatus.Started)
                ResourceLoaderCtrl.FullyRestartResourceLoader_DevOnly("LoadFromABAlways变更");
        }
    }

    public static bool StreamedModFirst => StreamedModFirstUD ?? KXRuntimeOptions.Has("RL_StreamedModFirst");
    public static bool ExternalModFirst => ExternalModFirstUD ?? KXRuntimeOptions.Has("RL_ExternalModFirst");
}

/// <summary>For editors: until it is disposed of, assets come from their bundles, or from where they are authored.</summary>
public class ResourceLoaderAutoRestore : IDisposable
{
    private readonly bool before = ResourceLoaderConfig.LoadFromABAlways;

    public ResourceLoaderAutoRestore(bool loadFromABAlways)
    {
        Mini.ThrowIfTrue(PlayStatusHelper.Playing && before, "配置错误：force_load_from_streamingassets&Play下，不可以使用ResourceLoaderAutoRestore");
        ResourceLoaderConfig.LoadFromABAlways = loadFromABAlways;
    }

    public void Dispose()
    {
        ResourceLoaderConfig.LoadFromABAlways = before;
        GC.SuppressFinalize(this);
    }
}

public sealed class ForceLoadFromFileSys_ThenRestore() : ResourceLoaderAutoRestore(loadFromABAlways: false);

/// <summary>The folders of the demos, which are packed like those of the game.</summary>
public static class DefaultABDictFiller
{
    public static void Do(IDictionary<string, string> folders)
    {
        folders.Add("demo_hotpatch_a", "Assets/Corvane2021/HotPatchDemo/A");
        folders.Add("demo_hotpatch_b", "Assets/Corvane2021/HotPatchDemo/B");
        folders.Add("demo_scene", "Assets/Corvane2021/Corvane.AC/BuildSourceScene");
        folders.Add("demo_prefabs", "Assets/Prefabs/Demo");
        folders.Add("demo_images", "Assets/Textures/Demo");
        folders.Add("demo_lumo", "Assets/Corvane2021/Corvane.Lumo");
    }
}
