/*
 * Unloads bundles and reports which assets are still alive, working on the manager in current.
 * Nothing here starts the loader: with no manager the lists are empty, unloading does nothing, and
 * the dumps of structure and usage hold one fixed line. The lists read the manager's weak
 * dictionaries through Alive. The full report drops dead entries first, then is written to a file
 * and read back from it.
 */
using MLib.Files;

namespace Corvane.ResourceManager;

// Giving memory back, and seeing what has it.
public static partial class ResourceLoader
{
    private static string AliveAssetsFile => Path.Combine(KXAppEngine.DebugPath, "AliveAssets.txt");

    public static IEnumerable<WeakRefAssetDict<EngineObject>> WeakRefLoadedAssetsDicts => current?.WeakRefLoadedAssetsDicts ?? [];
    public static IEnumerable<WeakRefAssetDict<EngineObject>> WeakRefCreatedAssetsDicts => current?.WeakRefCreatedAssetsDicts ?? [];
    public static IEnumerable<WeakRefAssetDict<SceneObject>> WeakRefPrefabDicts => current?.WeakRefPrefabDicts ?? [];

    public static string AllAliveLoadedAssets => Alive(WeakRefLoadedAssetsDicts);
    public static string AllAliveCreatedAssets => Alive(WeakRefCreatedAssetsDicts);
    public static string AllAlivePrefabs => Alive(WeakRefPrefabDicts);

    /// <summary>Closes all bundles that these assets don't need. What was loaded from the others is gone.</summary>
    public static void UnloadAllExcept(string reasonForDebug, params string[] assertPaths)
    {
        // Asks current and not Manager, which would start a loader only to unload from it.
        if (current is null)
            return;
        var unloader = KXMemFreeUtils.UnloadLogger;
        using var time = ExeTimer.GetOne("卸载无用Asset({0})".f(reasonForDebug), unloader.Info, unloader.IsDebugEnabled || unloader.IsTraceEnabled, indent: false);
        // Pools are handled on both sides of the unload: before it with the same paths to spare,
        // after it because closing bundles can destroy what pools still refer to.
        PoolDestroyExcept(unloader, debug: true, assertPaths);
        current.UnloadAllExcept(assertPaths);
        PoolClearDestoried(unloader);
        if (unloader.IsTraceEnabled)
            unloader.Trace(DumpCurrentPoolStatus());
    }

    /// <summary>Forgets what nobody has any more, and tells how much that was.</summary>
    public static string ClearDeadAssets()
    {
        // Pairs of before and after, in the order of the placeholders below. If 5 loaded entries
        // include 2 dead ones, slots 0 and 1 become 5 and 3, and the text has [5]>[3].
        var counts = new object?[6];
        Clear(WeakRefLoadedAssetsDicts, 0);
        Clear(WeakRefCreatedAssetsDicts, 2);
        Clear(WeakRefPrefabDicts, 4);
        var text = "清理僵尸: AB包资源[{0}]>[{1}], 裸资源[{2}]>[{3}], 预制体[{4}]>[{5}]".f(counts);
        assetLogger.Info(text);
        return text;

        void Clear<T>(IEnumerable<WeakRefAssetDict<T>> kind, int at) where T : EngineObject
        {
            counts[at] = kind.Sum(static dict => dict.Count);
            foreach (var dict in kind)
                dict.ClearDead();
            counts[at + 1] = kind.Sum(static dict => dict.Count);
        }
    }

    public static void DumpAllAliveAssets()
    {
        ClearDeadAssets();
        // WriteAllLines creates no folder and would throw without this one; it replaces an older
        // report.
        Directory.CreateDirectory(KXAppEngine.DebugPath);
        File.WriteAllLines(AliveAssetsFile, [
            "__________从AB包加载的活动资源_______________", AllAliveLoadedAssets,
            "__________从裸文件加载的活动资源_______________", AllAliveCreatedAssets,
            "__________活动的Prefab_______________", AllAlivePrefabs]);
    }

    public static string GetAllAliveAssets()
    {
        DumpAllAliveAssets();
        return File.ReadAllText(AliveAssetsFile);
    }

    public static string DumpABMStruct() => current is null ? "当前没有活动的ABM" : IABMUtils.DumpStruct(current);
    public static void DumpABMStruct(string file) => DumpABMStruct().SaveToFile(file);

    public static void DumpUsageInfo(string file)
    {
        // The file is written even without a manager, so the overload that reads it back finds
        // this text.
        if (current is null)
            DumpABMStruct(file);
        else
            IABMUtils.DumpUsageInfo(current, file);
    }

    public static string DumpUsageInfo()
    {
        var file = KXAppEngine.InTemp("AssetUsageInfo.txt");
        DumpUsageInfo(file);
        return File.ReadAllText(file);
    }

    public static void DumpAllLoadedABs() => current?.DumpAllLoadedABs();

    /// <summary>
    /// Ordinal order doesn't vary with the culture, so two dumps can be compared; a key held by two
    /// dictionaries appears twice.
    /// </summary>
    private static string Alive<T>(IEnumerable<WeakRefAssetDict<T>> kind) where T : EngineObject =>
        string.Join("\r\n", kind.SelectMany(static dict => dict.NotNullKeys).Order(StringComparer.Ordinal));
}
