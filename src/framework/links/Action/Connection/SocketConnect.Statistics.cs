/*
 * Writes traffic figures to the log, for one connection from its own Traffic and for the total
 * from Traffic.All. CloseInnerIf asks for both with info set, UpdateHeartbeat at intervals without
 * it, and Log turns that into Info or Debug level. The Send and Receive loops fill the counters.
 */
using System.Text;

namespace KXFrameWork.Scut;

public sealed partial class SocketConnect
{
    private static readonly IKXLogger _TJLogger = KXLogManager.GetLogger("GSOCKTJ");
    private static readonly int[] _RotRanges = [50, 100, 200, 400, 600, 800];

    private readonly Traffic traffic = new();

    /// <param name="info">A line for everybody, not only for those who look for faults.</param>
    public void LogNetDebugInfo(bool info, string suf)
    {
        var prefix = "{0} [{1}] S#{2}:{3}".f(life.Elapsed.FormatTimeSpanShort(), RemoteHostPort, SeqId, _LocalPort);
        // Samples come from heartbeat replies, so a connection without any writes only the second
        // line.
        if (traffic.RoundTrips is { Count: > 0 } samples)
        {
            var text = new StringBuilder();
            SimpleRangeCounter.DoWork(text, samples, _RotRanges, 5);
            Log(info, "{0} Sample [{1}] {2} 延时统计{3}", text, samples.Count, prefix, suf);
        }
        Log(info, "当前收发统计 收{0:n0}次 {1}, 发{2:n0}次 {3}. {4} {5}",
            traffic.RecvCount, traffic.RecvSize.ToMBKBB(), traffic.SendCount, traffic.SendSize.ToMBKBB(), prefix, suf);
    }

    /// <inheritdoc cref="LogNetDebugInfo"/>
    public static void LogNetDebugInfoAll(bool info) => Log(info, "总体收发统计 收{0:n0}次 {1}, 发{2:n0}次 {3}. ",
        Traffic.All.RecvCount, Traffic.All.RecvSize.ToMBKBB(), Traffic.All.SendCount, Traffic.All.SendSize.ToMBKBB());

    private static void Log(bool info, string format, params object?[] args)
    {
        if (info)
            _TJLogger.Info(format, args);
        else
            _TJLogger.Debug(format, args);
    }
}
