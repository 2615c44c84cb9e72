using System.Collections;
using System.Diagnostics;
using System.Text;

namespace KXFrameWork.Common;

/// <summary>When the program collects garbage by itself. Only one collection runs at a time; others are skipped.</summary>
[KXInitOnBoot(1024), KXExcludeFromScan]
public sealed class KXMemFreeUtils : KXSingleton<KXMemFreeUtils>, IMemoryGC
{
    private const int WorthIt = 1 << 20;

    public static readonly IKXLogger UnloadLogger = KXLogManager.GetLogger("Unloader");
    private static readonly IKXLogger logger = DefaultLogger.Mem;
    private static readonly KXInterlockedBool working = new();
    private static long lastTime = DateTime.MinValue.Ticks;
    private static float lastCost;
    private static bool batchWorking;
    private static int configCalls;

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

    // Several passes over some frames, as long as they are worth it.

    /// <param name="reason">Names it in the log.</param>
    /// <param name="count">Passes at most.</param>
    /// <param name="delay">Seconds before each further pass.</param>
    /// <param name="interval">Seconds before the first.</param>
    /// <param name="forceComplexString">Tells the device's memory too.</param>
    /// <param name="skippedSeconds">Does nothing if the last collection was so recently.</param>
    /// <param name="onCompleted">Gets the bytes in use afterwards.</param>
    public static void ClearMemGCBatched(
        string reason, int count, float delay, float interval, bool forceComplexString, float skippedSeconds, Action<long>? onCompleted)
    {
        if (!KXMemFreeUtilsConfig.EnabledNonForced)
        {
            LogGCDisabled(reason);
            return;
        }
        var since = (DateTime.UtcNow - LastTime).TotalSeconds;
        if (since <= skippedSeconds)
            logger.Info("{0} GC Skipped {1:0.0} < {2:0.0}.", reason, since, skippedSeconds);
        else if (KXActionMB.SafeI is { Enabled: true } home)
            home.StartRoutine(Batch(reason, count, delay, interval, forceComplexString, onCompleted));
    }

    private static IEnumerator Batch(string reason, int count, float delay, float interval, bool forceComplexString, Action<long>? onCompleted)
    {
        if (batchWorking)
        {
            logger.Info("GC{0} Skipped, Busy.", reason);
            yield break;
        }
        batchWorking = true;
        // Also when the routine is stopped from outside.
        try
        {
            if (interval > 0)
                yield return Wait.For(interval);
            var start = Used;
            var after = start;
            var freed = new List<float>();
            var cost = 0f;
            count = Math.Min(KXMemFreeUtilsConfig.MaxBatchSize, count);
            do
            {
                if (freed.Count > 0 && delay > 0)
                    yield return Wait.For(delay);
                var before = Used;
                TryGC(2);
                yield return null;
                after = Used;
                freed.Add(MB(before - after));
                cost += lastCost;
            }
            while (freed.Count < count && start - after > WorthIt && (freed.Count == 1 || freed[^1] >= KXMemFreeUtilsConfig.BatchStopDiffMB));
            logger.Info("{0} 批量释放了{9}次, {1:0.0}M ({2:0.0} - {3:0.0}), [{4}]. 总耗时 [{5:0.000}秒] SYS[{6}]. Age[{7}]{8}",
                reason, MB(start - after), MB(start), MB(after), string.Join(", ", freed.Select(one => "{0:0.0}".f(one))), cost,
                PhoneMemUtils.GetUsedMemComplexString(forceComplexString, false), SharedG.FromAppStart, GetImportantConfigs(), freed.Count);
            onCompleted?.Invoke(after);
        }
        finally
        {
            batchWorking = false;
        }
    }

    public static void LogMemStatus(string reason, bool forced) => logger.Info("{0} 托管堆:{1:0.0}M, GFX:{2:0.0}M, SYS[{3}]{4}.",
        reason, MB(Used), MB(GraphicsMemory.Used), PhoneMemUtils.GetUsedMemComplexString(forced, false), GetImportantConfigs());

    public static void LogGCDisabled(string reason) => LogMemStatus(reason + "GC禁用", false);

    /// <summary>The settings that explain the figures; in full only now and then, since it ends many lines.</summary>
    public static string GetImportantConfigs()
    {
        if (Interlocked.Increment(ref configCalls) % 20 != 1)
            return ".";
        return new StringBuilder()
            .Append(", 最大批量:").Append(KXMemFreeUtilsConfig.MaxBatchSize)
            .Append(", 批量截止:").Append(KXMemFreeUtilsConfig.BatchStopDiffMB)
            .Append("M, 系统内存").Append(Mark(!PhoneMemUtils.Disabled))
            .Append(", 总是系统内存文本").Append(Mark(PhoneMemUtils.ComplexStringAlways))
            .Append(", 非强制GC").Append(Mark(KXMemFreeUtilsConfig.EnabledNonForced))
            .Append(KXSharedMBConfig.EnableRefreshSystemMem
                ? $", 系统内存更新周期[{KXSharedMBConfig.RefreshAliLogSystemMemSeconds}秒]" : ", 系统内存自动更新×")
            .Append(AbstractMemTracerConfig.Disabled ? ", 内存跟踪×" : $", 内存跟踪周期[{AbstractMemTracerConfig.DefaultRefreshSeconds}秒]")
            .Append(", 帧用时统计").Append(Mark(FrameCostTracerConfig.Enabled))
            .ToString();

        static char Mark(bool on) => on ? '√' : '×';
    }
}

public static class KXMemFreeUtilsConfig
{
    /// <summary>The program collects garbage by itself, at scene changes and pauses. Without it the runtime decides alone.</summary>
    public static bool EnabledNonForced { get; set; } = KXRuntimeOptions.Has("Mem_GC_EnabledNonForced", false);

    /// <summary>Passes of a batch.</summary>
    public static int MaxBatchSize { get; set; } = 5;

    /// <summary>A batch ends with a pass that frees less.</summary>
    public static float BatchStopDiffMB { get; set; } = 0.5f;
}

/// <summary>Collects whenever it is asked, for programs without a policy.</summary>
public sealed class MemoryGCDefaultImpl : SingletonI<MemoryGCDefaultImpl, IMemoryGC>, IMemoryGC
{
    public long ClearMemGCOnly(string reason)
    {
        var (start, before) = (SharedG.TS, GC.GetTotalMemory(false));
        GC.Collect();
        GC.WaitForPendingFinalizers();
        var after = GC.GetTotalMemory(false);
        var freed = before - after;
        DefaultLogger.Mem.Info("{0} 同步释放了 {5:N0}/{1:0.0}M ({2:0.0} - {3:0.0}) 用了[{4:0.000}秒] ",
            reason, AbstractMemUtils.MB(freed), AbstractMemUtils.MB(before), AbstractMemUtils.MB(after), SharedG.SinceS(start), freed);
        return after;
    }
}
