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

    /// <summary>Loads beside the frames, begun and ended.</summary>
    public static KXPoolStatus AsyncTaskContextPoolCounter => ProgressHolder.Status;

    /// <summary>For the mods that are chosen by now.</summary>
    /// <inheritdoc cref="CreateFowardableABManager"/>
    public static IAssetBundleManager SmartCreateABM(Action<IReadOnlyList<(string Key, string Old, string? New)>>? OnAssetsChanged)
    {
        if (ResourceLoaderConfig.ModDisabledCompileTime)
            return AssetBundleManager.InnerABM;
        var abm = CreateFowardableABManager(ModFacade4App.IncludedMods, OnAssetsChanged);
        if (!PlatformAware.IsEditor || !ResourceLoaderConfig.InnerABMFirst_EditorModeOnly)
            return abm;
        logger.Warn("当前开发环境配置：内置资源优先于MOD资源");
        return new ChainedABM("主工程资源优先", AssetBundleManager.InnerABM, abm);
    }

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

    /// <summary>It stays while its mod is chosen.</summary>
    public static IAssetBundleManager SmartCreateABMForModCached(string modName) =>
        modManagers.TryGetValue(modName, out var known) ? known : modManagers[modName] = new ModABManager(modName);

    public static void DiposeCurrent(string reason)
    {
        logger.Info("卸载所有的ABM，原因[{0}]", reason);
        last?.Dispose(reason);
        last = null;
        foreach (var manager in modManagers.Values)
            manager.Dispose(reason);
        modManagers.Clear();
        AssetBundleManager.DisposeInnerABM(reason);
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
        File.WriteAllLines(file, modified.SelectMany(static change => new[] { change.Key, "\t" + change.Old, "\t" + (change.New ?? "NULL") }));
        logger.Info("创建ABMComplex#{0}：有[{1}]个已经加载资源变更。存入[{2}]", builds, modified.Count, file);
        OnAssetsChanged?.Invoke(modified);
    }
}
