using System.Security.Cryptography;
using MLib.Files;

namespace Corvane.ResourceManager;

/// <summary>Gives the loader what the program says, and has it give back what nobody uses.</summary>
[KXInitOnBoot(1024), KXExcludeFromScan]
public static class ResourceLoaderBooter
{
    public static void Do()
    {
        OnPlayInvoker.DoIfPlayAndRegister(RestoreDefaultParams);
        ApplicationEventHub.OnPaused += OnPaused;
        KXMemFreeUtils.UnusedAssets += static () => World.CurrentOrNull?.Assets.Release();
        // The old scene is gone, and what the new one needs was asked for just now.
        var isFirst = true;
        ApplicationEventHub.OnSceneChanged += name =>
        {
            if (!isFirst)
                KXMemFreeUtils.UnloadUnusedAssets("场景变更: " + name);
            isFirst = false;
        };
        ApplicationEventHub.OnMainSceneLoaded += static isFirst =>
        {
            if (!isFirst)
                LeaveGame().CatchAndLog();
        };
    }

    /// <summary>Whoever is back at the title may go for good: all screens of his are given up while it fades in.</summary>
    private static async Task LeaveGame()
    {
        await Frame.WaitUnscaled(1);
        World.Current.Assets.ReleaseLater();
    }

    public static void RestoreDefaultParams()
    {
        ResourceLoaderCtrl.FullyShutDown_DevOnly("编辑器下准备Play");
        var args = The<IResourceLoaderArgs>.One;
        if (args.PrefabPoolConfig is IEnumerable<KXTemplatePoolConfig> pools)
            PoolConfig.ResetPoolConfig(pools);
        ModFacade4App.IncludedMods = args.IncludeMods;
    }

    private static void OnPaused()
    {
        if (!ResourceLoaderStatus.Started)
            return;
        if (KXRuntimeOptions.Has("DisplayPoolStatus_WhenAppPause"))
            Mini.Info(ResourceLoader.DumpCurrentPoolStatus());
        if (ResourceLoaderConfig.ClearPoolWhenAppPaused)
            ResourceLoader.PoolDestroyExcept(KXMemFreeUtils.UnloadLogger, debug: false);
    }
}

public sealed class ModHelperExtern : SingletonI<ModHelperExtern, IModHelper>, IModHelper
{
    public string ABSDeployRoot(string modName, out bool streamed)
    {
        var mod = new ModAgent(modName);
        streamed = mod.IsStreamed;
        return streamed ? KXEngineEnv.StreamingAssetsPath.GetRelativePath(mod.ABSDeployRoot) : mod.ABSDeployRoot;
    }
}

/// <summary>Gives the libraries below this one what patches have changed.</summary>
public sealed class BinaryResourceLoaderExtern : SingletonI<BinaryResourceLoaderExtern, IBinaryResourceLoader>, IBinaryResourceLoader
{
    public bool IsAssetExistsInStreamingAssets(string assetKey) => BinaryResourceLoader.IsAssetExistsInStreamingAssets(assetKey);
    public long AssetSize(string assetKey) => BinaryResourceLoader.AssetSize(assetKey);
    public byte[]? LoadBinary(string assetKey, bool errorLog) => BinaryResourceLoader.LoadBinary(assetKey, errorLog);
    public Stream? CreateStreamFromCEBinary(string resourceKey) => BinaryResourceLoader.CreateStreamFromCEBinary(resourceKey);

    public Stream? CreateStreamFromCEBinary(string resourceKey, out IncrementalHash? md5Hasher) =>
        BinaryResourceLoader.CreateStreamFromCEBinary(resourceKey, out md5Hasher);
}

public sealed class KnowHotPatchImpl : SingletonI<KnowHotPatchImpl, IKnowManualHotPatch>, IKnowManualHotPatch
{
    public bool Enabled => HotPatchTestConfig.ManualHotPatchEnabled;
}

public static class PreBootConfig
{
    /// <summary>Why the last start failed, for who is asked for help: there may have been no log yet.</summary>
    public static string BootErrorFilePath { get; } = KXEngineEnv.PersistentDataPath.Sub("KXFrameWork/_BootError.txt");
}
