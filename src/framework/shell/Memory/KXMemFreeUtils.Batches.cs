using System.Collections;

namespace KXFrameWork.Common;

// Several passes over some frames, as long as they are worth it.
public sealed partial class KXMemFreeUtils
{
    private const int WorthIt = 1 << 20;
    private static bool batchWorking;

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
}
