/*
 * Wraps the reports and the clearing as remote calls that hand their work to the main thread,
 * since they read current and its dictionaries without a lock. Most go through OnMainThread and
 * return the finished text; the two about asynchronous loads return a task instead.
 */
using KXFrameWork.Component;

namespace Corvane.ResourceManager;

// Developers ask a running game for these, from another thread.
public static partial class ResourceLoader
{
    [KXRPC] public static string ClearDeadAssetsRemote() => OnMainThread("ClearDeadAssets", ClearDeadAssets);
    [KXRPC] public static string GetAllAliveAssetsRemote() => OnMainThread("GetAllAliveAssets", GetAllAliveAssets);
    [KXRPC] public static string GetAliveInnerAssetsRemote() => OnMainThread("GetAliveInnerAssets", static () => AllAliveLoadedAssets);
    [KXRPC] public static string GetAliveRawAssetsRemote() => OnMainThread("GetAliveRawAssets", static () => AllAliveCreatedAssets);
    [KXRPC] public static string GetAlivePrefabsRemote() => OnMainThread("GetAlivePrefabs", static () => AllAlivePrefabs);
    [KXRPC] public static string DumpABMStructRemote() => OnMainThread("DumpABMStructRemote", DumpABMStruct);
    /// <summary>
    /// The Func&lt;string&gt; parameter picks the overload without a file argument, which returns
    /// the text.
    /// </summary>
    [KXRPCLong] public static string DumpUsageInfoRemote() => OnMainThread("DumpUsageInfo", DumpUsageInfo);
    [KXRPCLong] public static Task<string> DumpAsyncLoading() => MT.PostAsync(ResourceLoaderStatus.DumpAsyncLoading);
    [KXRPCLong] public static Task<string> DumpAsyncLoaded() => MT.PostAsync(ResourceLoaderStatus.DumpAsyncLoaded);

    /// <summary>
    /// The name only labels the call; what does the work.
    /// </summary>
    private static string OnMainThread(string name, Func<string> what) => MainThreadAsyncRunner.Do(name, 3_600_000, assetLogger, what);
}
