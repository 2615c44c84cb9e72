using System.Collections;
using System.Diagnostics;

namespace KXFrameWork.Common;

/// <summary>When the program collects garbage by itself. Only one collection runs at a time; others are skipped.</summary>
[KXInitOnBoot(1024), KXExcludeFromScan]
public sealed partial class KXMemFreeUtils : KXSingleton<KXMemFreeUtils>, IMemoryGC
{
    public static readonly IKXLogger UnloadLogger = KXLogManager.GetLogger("Unloader");
    private static readonly IKXLogger logger = DefaultLogger.Mem;
    private static readonly KXInterlockedBool working = new();
    private static long lastTime = DateTime.MinValue.Ticks;
    private static float lastCost;

    private static long Used => GC.GetTotalMemory(false);
    private static DateTime LastTime => new(Volatile.Read(ref lastTime), DateTimeKind.Utc);

    long IMemoryGC.ClearMemGCOnly(string reason) => ClearMemGCOnly(reason);

    public static long ClearMemGCOnly(string reason) => ClearMemGCOnlyEx(reason, out _);

    /// <param name="reason">Names it in the log.</param>
    /// <param name="diff">The bytes that came free.</param>
    /// <returns>The bytes in use afterwards.</returns>
    public static long ClearMemGCOnlyEx(string reason, out int diff)
    {
        diff = 0;
        if (KXMemFreeUtilsConfig.EnabledNonForced)
            diff = SimpleGCForground_Forced(reason, 2);
        else
            LogGCDisabled(reason);
        return Used;
    }

    /// <summary>False when somebody else is at it.</summary>
    public static bool TryGC(int maxGen)
    {
        if (!working.TryEnter())
            return false;
        try
        {
            var start = SharedG.TS;
            GC.Collect(maxGen);
            lastCost = SharedG.SinceSF(start);
            Volatile.Write(ref lastTime, DateTime.UtcNow.Ticks);
            return true;
        }
        finally
        {
            working.Exit();
        }
    }

    // These collect whatever the settings say, and give the bytes that came free.

    public static void SimpleGC_Forced(string reason, bool backGround, int maxGen, Action<int>? diffCallback)
    {
        if (backGround)
            SimpleGCBackgrounded_Forced(reason, maxGen, diffCallback);
        else if (SimpleGCForground_Forced(reason, maxGen) is var freed)
            diffCallback?.Invoke(freed);
    }

    public static int SimpleGCForground_Forced(string reason, int maxGen)
    {
        var (start, before) = (SharedG.TS, Used);
        if (batchWorking || !TryGC(maxGen))
        {
            logger.Info("GC{0} Skipped, Busy.", reason);
            return 0;
        }
        var after = Used;
        var freed = unchecked((int)(before - after));
        logger.Info("{0} 同步释放了 {9:N0}/{1} ({2} - {3}) Gen[{8}] 用了[{4:0.000}秒] SYS[{5}] Age[{6}]{7} ",
            reason, freed.ToMBKBB(), before.ToMBKBB(), after.ToMBKBB(), SharedG.SinceS(start),
            PhoneMemUtils.GetUsedMemComplexString(false, false), SharedG.FromAppStart, GetImportantConfigs(), maxGen, freed);
        return freed;
    }

    public static void SimpleGCBackgrounded_Forced(string reason, int maxGen, Action<int>? diffCallback) => KXThreadPool.QueueAction("后台强制GC", () =>
    {
        var (start, before, frame) = (SharedG.TS, Used, KXUtilsEx.CurrentFrameCount);
        var freed = 0;
        if (TryGC(maxGen))
        {
            var after = Used;
            freed = unchecked((int)(before - after));
            logger.Info("{0} 后台释放了 {1:0.0}M ({2:0.0} - {3:0.0}) 用了[{4:0.000}秒], Gen[{5}], [{6}+{7}]{8}",
                reason, MB(freed), MB(before), MB(after), SharedG.SinceS(start), maxGen, frame, KXUtilsEx.CurrentFrameCount - frame,
                GetImportantConfigs());
        }
        else
        {
            logger.Info("GC{0} Skipped, busy now.", reason);
        }
        if (diffCallback is not null)
            Mini.EatException(() => diffCallback(freed));
    });

    public static void GCBackgrounded() => KXThreadPool.QueueAction("后台GC", static () => TryGC(2));

    /// <summary>A routine that ends when the next collection has.</summary>
    public static IEnumerator GCAsync()
    {
        var asked = DateTime.UtcNow;
        GCBackgrounded();
        while (LastTime <= asked)
            yield return null;
    }

    /// <summary>Frees what the game no longer uses of its content.</summary>
    public static void UnloadUnusedAssets(string reason)
    {
        var start = Stopwatch.GetTimestamp();
        UnusedAssets?.Invoke();
        var seconds = Stopwatch.GetElapsedTime(start).TotalSeconds;
        if (seconds > 0.05)
            UnloadLogger.Info("{0} 卸载无用资源耗时 [{1:0.000}秒].", reason, seconds);
    }

    /// <summary>Raised when content that nobody uses should go. Those who hold some subscribe here.</summary>
    public static event Action? UnusedAssets;

    /// <summary>From now on scene changes and pauses are occasions to collect.</summary>
    public static void WarmUp()
    {
        var afterScene = KXRuntimeOptions.Has("DisplayCacheStatus_WhenSceneChange", false);
        var beforePause = KXRuntimeOptions.Has("DisplayCacheStatus_WhenAppPause", false);
        ApplicationEventHub.OnSceneChanged += name =>
        {
            ClearMemGCOnly("场景变更: " + name);
            if (afterScene)
                DisplayCachesStatus();
        };
        ApplicationEventHub.OnPaused += () =>
        {
            if (beforePause)
                DisplayCachesStatus();
            ClearMemGCOnly("应用暂停");
        };
        ApplicationEventHub.onResumed += seconds => ClearMemGCOnly("应用恢复. 后台共[{0,6:n3}秒]".f(seconds));
    }

    public static void DisplayCachesStatus() => KXMemShowUtils.DisplayCachesStatus();

    private static float MB(long bytes) => AbstractMemUtils.MB(bytes);
}
