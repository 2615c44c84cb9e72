using KXFrameWork.Component;
using KXFrameWork.Rpc;
using MLib.Files;

namespace Corvane.ResourceManager.Impl;

/// <summary>Puts the managers together: mods over what the game was shipped with.</summary>
[KXService("ConfigTable")]
public static class ModFacadeInner
{
    private const int LongestReset = 3_600_000;

    private static readonly IKXLogger logger = KXLogManager.GetLogger("MODFacade");
    private static readonly Dictionary<string, IAssetBundleManager> modManagers = new(StringComparer.Ordinal);
    private static FowardableABManager? last;
    private static int builds;

    /// <summary>Each behind those that it needs.</summary>
    public static IReadOnlyList<string> LoadedMods { get; private set; } = [];

    /// <summary>Whether mods replace what the game fights its battles with. Then nobody knows whether the player has lost one, or they have.</summary>
    public static bool HasOtherBattles => last?.Forwarded.Any(static key => ModFacadeConfig.BattleAssets.Any(key.StartsWithG) && SmartCreateABMInnerCached().ContainsPathKey(key)) == true;

    /// <summary>Loads beside the frames, begun and ended.</summary>
    public static KXPoolStatus AsyncTaskContextPoolCounter => AssetBundleManager.AsyncTaskContextPoolStatus;

    /// <summary>Null where assets come from their bundles.</summary>
    private static IAssetLoaderFileSYSLocator? Authored => ResourceLoaderConfig.LoadFromABAlways ? null : Solo<IAssetLoaderFileSYSLocator>.One;

    /// <summary>For the mods that are chosen by now.</summary>
    /// <inheritdoc cref="CreateFowardableABManager"/>
    public static IAssetBundleManager SmartCreateABM(Action<IReadOnlyList<(string Key, string Old, string? New)>>? OnAssetsChanged)
    {
        if (ResourceLoaderConfig.ModDisabledCompileTime)
            return SmartCreateABMInnerCached();
        var abm = CreateFowardableABManager(ModFacade4App.IncludedMods, OnAssetsChanged);
        if (!PlatformAware.IsEditor || !ResourceLoaderConfig.InnerABMFirst_EditorModeOnly)
            return abm;
        logger.Warn("当前开发环境配置：内置资源优先于MOD资源");
        return new ChainedABM("主工程资源优先", SmartCreateABMInnerCached(), abm);
    }

    /// <summary>What the game has without mods.</summary>
    public static IAssetBundleManager SmartCreateABMInnerCached() =>
        Authored is not { } authored ? AssetBundleManager.InnerABM
        : ResourceLoaderConfig.FileSysThenAssetBundle ? new ChainedABM("缺省内部链式", authored.InnerLoader, AssetBundleManager.InnerABM)
        : authored.InnerLoader;

    /// <param name="modNames">Null for all.</param>
    /// <param name="OnAssetsChanged">Gets the loaded assets that come from somewhere else now, with their old and new source.</param>
    public static IAssetBundleManager CreateFowardableABManager(
        IReadOnlyList<string>? modNames, Action<IReadOnlyList<(string Key, string Old, string? New)>>? OnAssetsChanged)
    {
        logger.Info("创建ABMComplex#{0} (选择 [{1}]Mod, 可用 [{2}个]Mod).",
            builds, modNames is null ? "所有" : "{0}个".f(modNames.Count), ModPathHelper.AllModNamesRuntime.Count);
        modNames = modNames is null ? ModPathHelper.AllModNamesRuntimeAutoOrdered() : LoadableMods.Of(modNames);
        var router = new ABManagerWithMods(modNames);
        var made = new FowardableABManager(router, OverrideDict.Load4Runtime(modNames).BaseToSubDict);
        DropModsExcept(modNames);
        if (last is not null)
            TellChanges(made.GetModified(last), OnAssetsChanged);
        LoadedMods = modNames;
        builds++;
        ResourceLoader.PoolClearDestoried();
        return last = made;
    }

    /// <summary>The manager of a mod, which stays while the mod is chosen.</summary>
    public static IAssetBundleManager SmartCreateABMForModCached(string modName) =>
        modManagers.TryGetValue(modName, out var known) ? known : modManagers[modName] = Authored is { } authored && ModPathHelper.CanRunInSrc(modName)
            ? authored.Create(modName, key => key.StartsWithG(ModPathHelper.GetAssetKeyRoot(modName)), new ModAgent(modName).EnumAllAssetKeysInSrc)
            : new ModABManager(modName);

    public static void DiposeCurrent(string reason)
    {
        logger.Info("卸载所有的ABM，原因[{0}]", reason);
        last?.Dispose(reason);
        last = null;
        foreach (var manager in modManagers.Values)
            manager.Dispose(reason);
        modManagers.Clear();
        AssetBundleManager.DisposeInnerABM(reason);
        if (KXEngineEnv.IsEditor)
            Solo<IAssetLoaderFileSYSLocator>.One?.DisposeInnerLoader(reason);
        KXMemFreeUtils.UnloadUnusedAssets(reason);
    }

    private static void DropModsExcept(IReadOnlyList<string> modNames)
    {
        var dropped = modManagers.Keys.Except(modNames).ToList();
        foreach (var name in dropped)
        {
            modManagers.Remove(name, out var manager);
            manager!.Dispose("被应用剔除");
        }
        if (dropped.Count > 0)
            logger.Info("创建ABMComplex#{0}：卸载了无用MOD: [{1}]", builds, string.Join(",", dropped));
        else
            logger.Info("创建ABMComplex#{0}：所有现有MOD都不需要卸载", builds);
    }

    private static void TellChanges(
        List<(string Key, string Old, string? New)> modified, Action<IReadOnlyList<(string Key, string Old, string? New)>>? OnAssetsChanged)
    {
        if (modified.Count == 0)
        {
            logger.Info("创建ABMComplex#{0}：没有资源发生变化", builds);
            return;
        }
        var file = ModPathHelper.RuntimeDebugFolder.Sub($"_ChangedAssets{builds}.txt");
        // The game goes on with the new assets, whether there is room for this or not.
        string.Concat(modified.Select(static change => $"{change.Key}\r\n\t{change.Old}\r\n\t{change.New ?? "NULL"}\r\n")).SafeSaveToFile(file, logger);
        logger.Info("创建ABMComplex#{0}：有[{1}]个已经加载资源变更。存入[{2}]", builds, modified.Count, file);
        OnAssetsChanged?.Invoke(modified);
    }

    // Mods that come as an archive. Developers may send one to a running game, if somebody bound an IModUploadCheck that allows it.

    /// <summary>What is installed with the next start.</summary>
    public static string ModsInstallFile { get; } = KXAppEngine.InTemp("ModInstall.zip");

    private static bool CanModify => The<IModUploadCheck>.May?.CanModifyMod() == true;

    /// <summary>The files of each mod are checked again when it is loaded next.</summary>
    public static void ResetMD5CacheDevOnly() => ModABManager.ForgetChecks();

    /// <summary>Puts the mods of an archive in the place of all others. When it can't be done, these stay. Before the loader starts.</summary>
    public static void InstallMods(byte[] zipped)
    {
        using var archive = new ModArchive(zipped);
        Install(archive, zipped.Length);
    }

    /// <summary>Installs what waits for it, unless there is no room: then it goes on waiting. An archive that is no good is put aside, so that it is in no later start's way.</summary>
    public static void TryInstallMods()
    {
        if (!ModsInstallFile.ExistsAsFile())
            return;
        try
        {
            InstallMods(ModsInstallFile.ReadAllBytes());
            ModsInstallFile.SafeDeleteFile();
        }
        catch (Exception e) when (FileSaveCleaner.IsDiskFullException(e))
        {
            logger.Error("MOD安装失败，存储空间不足，下次启动时重试。{0}", e.Message);
        }
        catch (Exception e)
        {
            logger.Error("MOD安装失败，原有MOD保持不变。{0}", e.Message);
            Mini.EatException(static () => File.Move(ModsInstallFile, ModsInstallFile.AddSufToFileName("_bad"), overwrite: true));
        }
    }

    [KXRPC]
    public static string ClearAllModsRemote()
    {
        if (!CanModify)
            return "MOD当前无法被清理";
        return ResetModInMainThread(static () =>
        {
            logger.Warn("删除当前所有MOD [{0}]", ModPathHelper.AllModDeployRoot);
            ModArchive.Clear();
        });
    }

    /// <summary>The game goes on with the new mods.</summary>
    [KXRPC]
    public static string UploadModsRemoteOld(byte[] zipped)
    {
        if (!CanModify)
            return "MOD当前无法上传";
        try
        {
            using var archive = new ModArchive(zipped);
            return ResetModInMainThread(() => Install(archive, zipped.Length));
        }
        catch (Exception e)
        {
            logger.Error("MOD安装失败，原有MOD保持不变。{0}", e.Message);
            return e.Message;
        }
    }

    /// <summary>The next start installs them, if the option "EnableModInstall" is on.</summary>
    [KXRPC]
    public static string UploadModsRemote(byte[] zipped)
    {
        if (!CanModify)
            return "MOD当前无法上传";
        ModsInstallFile.ReplaceBy(file => file.Write(zipped));
        MainThreadDispatcherHolder.TheOne?.Post(static () => ScreenLabel.Instance.Show("MOD上传成功，需要重启", Color.Red));
        return "success";
    }

    /// <summary>Chooses all mods, whatever was chosen before. Only from another thread.</summary>
    /// <param name="change">Runs while no mod is loaded and their files can change.</param>
    /// <returns>"success", or what went wrong.</returns>
    public static string ResetModInMainThread(Action? change = null) =>
        MainThreadAsyncRunner.Do("ModFacade4App复位", LongestReset, logger, () =>
        {
            ModFacade4App.IncludedMods = [];
            ModFacade4App.HalfRestartResourceLoader("卸载所有MOD");
            try
            {
                change?.Invoke();
            }
            finally
            {
                ModFacade4App.IncludedMods = null;
                ModFacade4App.HalfRestartResourceLoader("安装所有MOD");
            }
            return "success";
        });

    private static void Install(ModArchive archive, int size)
    {
        logger.Warn("安装MOD：删除当前所有MOD [{0}]", ModPathHelper.AllModDeployRoot);
        archive.Install();
        logger.Info("解压Mod成功, 压缩数据 {0}, 解压后 {1}", size.ToMBKBB(), ModPathHelper.AllModDeployRoot.FolderSizeG().ToMBKBB());
        MainThreadDispatcherHolder.TheOne?.Post(static () => ScreenLabel.Instance.Show("MOD安装成功", Color.Red, 5));
    }
}

/// <summary>Assets where they are authored, for an editor that would rather not pack them first. The program may bind one.</summary>
public interface IAssetLoaderFileSYSLocator
{
    /// <summary>The game's own.</summary>
    IAssetBundleManager InnerLoader { get; }

    /// <summary>Makes the manager of one mod.</summary>
    /// <param name="validCheck">Whether a key is one of the mod's.</param>
    /// <param name="getAllAssets">Lists its keys.</param>
    IAssetBundleManager Create(string modName, Func<string, bool> validCheck, Func<IEnumerable<string>> getAllAssets);

    void DisposeInnerLoader(string reason);
}
