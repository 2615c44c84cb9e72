using System.Collections.Concurrent;

namespace KXFrameWork.Tolvar;

// What comes from a server by itself, and who waits for it.
public sealed partial class TolvarDemoService
{
    private static readonly ConcurrentDictionary<int, ComplexSampleDTO> notified = [];
    private static readonly ConcurrentDictionary<string, Update> updates = [];
    private static int nextNotifySeq = -1;

    /// <summary>A number for the next notification, from 0.</summary>
    public static int NextServerNotifySeq => Interlocked.Increment(ref nextNotifySeq);

    [KXSMethod] public void OnObjPushedFromServer(ComplexSampleDTO dto) => Tell("₪收到服务端推送的对象", dto);

    [KXSMethodLong]
    public void ServerNotify(int seq, ComplexSampleDTO dto)
    {
        Tell("₪ServerNotify#" + seq, dto);
        if (notified.TryAdd(seq, dto))
            return;
        var problem = "程序编写错误：有两个相同的ServerNotify #" + seq;
        logger.Error("{0}", problem);
        throw new MWCodeBugException(problem);
    }

    /// <summary>Takes a piece of a stream that somebody waits for.</summary>
    [KXSMethodLong]
    public void ServerUpdate(string key, int seq, int total, ComplexSampleDTO dto)
    {
        Tell($"ServerUpdate#{seq}/{total}", dto);
        if (updates.TryGetValue(key, out var before))
            updates.TryUpdate(key, new(DateTime.UtcNow, seq, total), before);
    }

    /// <summary>Takes the notification with this number.</summary>
    public static async Task<ComplexSampleDTO> Wait4ServerNotifyAsync(int seq, int timeoutMS)
    {
        using var watch = ExeTimerS.Get();
        while (watch.Seconds * 1000 < timeoutMS)
        {
            await Task.Delay(100).ConfigureAwait(false);
            if (notified.TryRemove(seq, out var dto))
                return dto;
        }
        throw new Exception("等待ServerNotify超时 #" + seq);
    }

    /// <returns>False when somebody waits for that stream already.</returns>
    public static bool PrepareForServerUpdate(string key) => updates.TryAdd(key, new(DateTime.UtcNow, 0, 0));

    public static void ResetServerUpdate(string key) => updates.TryRemove(key, out _);

    /// <param name="timeout">From one update to the next.</param>
    public static async Task WaitForServerUpdateCompletedAsync(string key, TimeSpan timeout)
    {
        logger.Success("ServerUpdate开始运行");
        using var watch = ExeTimerS.Get();
        try
        {
            while (true)
            {
                await Task.Delay(1000).ConfigureAwait(false);
                if (!updates.TryGetValue(key, out var last))
                    throw new MWCodeBugException("ServerUpdateStatus[" + key + "]不存在");
                if (last.Seq == last.Total - 1)
                {
                    logger.Success("ServerUpdate #{0}结束, 耗时[{1} / {2}个]", key, watch.ElapsedStr, last.Total);
                    return;
                }
                if (DateTime.UtcNow - last.Time is var gap && gap > timeout)
                    throw new Exception("ServerUpdate #{0} 没有按时完成：[{1} > {2}] 最后[{3}/{4}]".f(
                        key, gap.FormatTimeSpanShort(), timeout.FormatTimeSpanShort(), last.Seq, last.Total));
            }
        }
        finally
        {
            ResetServerUpdate(key);
        }
    }

    private sealed record Update(DateTime Time, int Seq, int Total);
}
