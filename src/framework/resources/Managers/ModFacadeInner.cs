using MLib.Files;

namespace Corvane.ResourceManager.Impl;

/// <summary>Puts the managers together: mods over what the game was shipped with.</summary>
public static partial class ModFacadeInner
{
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
}
