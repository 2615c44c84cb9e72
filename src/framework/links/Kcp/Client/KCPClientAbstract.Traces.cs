/*
 * Writes the trace lines of a link and notes received messages in its logs. NeedTrace decides
 * whether a link is traced; LogSend and LogAppReceive ask it themselves, whereas the methods that
 * write to the Rounds logger leave that to their caller. LogSend runs on the sender's thread, the
 * round lines describe the loop that runs the link: its sleep, its waking and what the engine did.
 */
using System.Globalization;

namespace KXFrameWork.Net;

// What a link notes of its messages, and lines for those who look for a fault.
partial class KCPClientAbstract
{
    private const string RoundStart = "\t\t\t\t\t";

    /// <summary>
    /// What TraceRound prints as the round's messages, by kind.
    /// </summary>
    private (int Empty, int Sent, int Received, int Signals) counts;
    private int sentBefore;

    /// <summary>
    /// The logger's level is tested first, so NeedTraceFunc isn't called while tracing is off.
    /// Without a function, null == true gives false.
    /// </summary>
    protected bool NeedTrace(IKXLogger by) => by.IsTraceEnabled && (traceMe || KCPClientFactory.NeedTraceFunc?.Invoke(this) == true);

    /// <summary>
    /// Send calls this before it queues the buffer, which may be released once it is handed over.
    /// </summary>
    private void LogSend(SmartBufferEx<KCPSBState> sb, string title)
    {
        if (!NeedTrace(KCPClientLoggers.Messages))
            return;
        var message = sb.Data.AsSpan(0, sb.Size);
        KCPClientLoggers.Messages.Trace(
            "{0} →→        C{1}[{2:D4}     appC_{3:X4} {4}",
            title, DisplayName, message.Length - DataPackUtils.KCPUPDATA_PACK_ADDED_SIZE, DataPackUtils.SequenceOf(message), Hex(message));
    }

    private void LogAppReceive(string title, byte[] data, int dataLength, bool zipped = false)
    {
        // dataLength leaves out the bytes that packing adds, so they are added back to span the
        // whole message.
        var message = data.AsSpan(0, DataPackUtils.KCPUPDATA_PACK_ADDED_SIZE + dataLength);
        var seq = DataPackUtils.SequenceOf(message);
        // Noted whether or not the link is traced. Kcp must exist by now.
        Logs.App.Add(new(AppDataDir.RECV, seq, Kcp!.IClock, dataLength, LoopCount));
        if (NeedTrace(KCPClientLoggers.Messages))
            KCPClientLoggers.Messages.Trace(
                "{0} ←←        C{1}[{2:D4}     appS_{3:X4} {4} {5}",
                title, DisplayName, dataLength, seq, Hex(message), zipped ? " Z[{0:D3}]".f(BinOp.DecodeUShort(data, DataPackUtils.APP_DATA_OFFSET)) : "");
    }

    private static string Hex(ReadOnlySpan<byte> message) => KCPGlobalOptions.EnableAppDataHex ? KCPPackUtils.ToHex(message) : "";

    /// <summary>
    /// With wait at 0 or below the other text is chosen, which has no {2}, and the number isn't
    /// shown.
    /// </summary>
    private void TraceSleep(int wait) => KCPClientLoggers.Rounds.Trace(
        RoundStart + (wait > 0 ? "KCPC{0} Loop{1} ⚫ZZZ {2}MS" : "KCPC{0} Loop{1} ▲▲S▲▲ 连续执行"), DisplayName, LoopCount, wait);

    private void TraceWakeUp(bool woken) => KCPClientLoggers.Rounds.Trace(
        RoundStart + (woken ? "KCPC{0} LOOP{1} ▲▲C▲▲ C被强制唤醒 {2}MS {3}={4}/{5}/{6} MSGQueue[{7}]" : "KCPC{0} LOOP{1} ▲▲C▲▲ C醒来 {2}MS {3}={4}/{5}/{6}"),
        DisplayName, LoopCount, wokeAt - sleptAt, Size(SendingSize), Size(queuedHereSize), Size(Kcp!.SndQueueDataSize), Size(Kcp.SndBufDataSize),
        SendQueue.Count);

    /// <summary>
    /// how becomes part of the format: {0} is the link, {1} the loop, {2} the milliseconds slept.
    /// Other braces in it would be read as placeholders too.
    /// </summary>
    private void TraceEnd(string how) => KCPClientLoggers.Rounds.Trace(RoundStart + how, DisplayName, LoopCount, wokeAt - sleptAt);

    /// <param name="done">What the engine did.</param>
    /// <param name="next">When it wants to do something again.</param>
    private void TraceRound(string done, uint next)
    {
        var kcp = Kcp!;
        // Ticks are 100 ns, so 25,000 of them give 2.5 ms. Anything above 1 ms gets SLOW in front
        // of SLoad.
        var (now, took) = (kcp.Current, (SharedG.TS - wokeTicks) / (double)TimeSpan.TicksPerMillisecond);
        // The arguments match {0} to {46} by position, so a value put in between shifts all later
        // numbers. The sent sizes read as growth + before = total: with sentBefore 300 and 500
        // now, 200+300=500. Sleep is computed as long because uint would wrap: next 1000 at now
        // 1005 gives -5, shown as 0, not 4294967291.
        KCPClientLoggers.Rounds.Trace(
            RoundStart
            + "KCPC{0} LOOP{1} ▼▼C▼▼ MSG[空{2}/发{3}/收{4}/信{5}] 正常刷新 {6} [{7}={8}/{9}/{10}] [*{11}+{12}={13}] [入{14}/{15} 出{16}/{17}]: "
            + "*Sleep={18} [LastFlush={19} Current={20} NextFlush{21}>>{22} NextWakeup={23}] AppSendSeqC[{24}/{25}] *WaitSnd={26}/{27}/{28}, "
            + "AppRcvSeqC[{29}] SndC[*Free={30}, Used={31}(UNA={32:X4},{33:X4}), Limit={34} (FreeSlotS={35} CogWnd={36}) ] "
            + "RcvC[FreeSlotC={37}个 Queue={38}个 RcvNext={39:X4} RcvBuf={40}个, BufMax={41:X4} RcvMax={42:X4}] "
            + "*LastRTT={43}/{44}, {45}SLoad={46:0.0000}",
            DisplayName, LoopCount, counts.Empty, counts.Sent, counts.Received, counts.Signals, done,
            Size(SendingSize), Size(queuedHereSize), Size(kcp.SndQueueDataSize), Size(kcp.SndBufDataSize),
            Size(kcp.SentDataSize - sentBefore), Size(sentBefore), Size(kcp.SentDataSize),
            kcp.DataSegRcvCount, kcp.CtrlSegRcvCount, kcp.DataSegSendCount, kcp.CtrlSegSendCount,
            next == KCPLib.Never ? "∞" : Math.Max(0, (long)next - now), kcp.LastFlush, now, Time(nextUpdate), Time(kcp.NextFlush), Time(next),
            kcp.CurrentSendAppSeq0 is >= 0 and var sent ? sent.ToString("X4", CultureInfo.InvariantCulture) : "NA", kcp.CurrentWaitAppSeqStr,
            kcp.SndQueueCount, kcp.SndBufCount, kcp.CmdCount, kcp.CurrentRcvAppSeqStr,
            kcp.SndSlotsFree, kcp.SendSNNext - kcp.SendUNA, kcp.SendUNA, kcp.SendSNNext, kcp.SndWinLimit, kcp.RemoteReceiveQueueFreeSlots, kcp.CogWnd,
            kcp.ReceiveQueueFreeSlots, kcp.RcvQueueCount, kcp.ReceiveNext, kcp.RcvBufCount, kcp.BufferedMax, kcp.ReceivedMax,
            kcp.LastRtt, kcp.RX_RTO, took > 1 ? "SLOW" : "", took);

        // Never is a marker and not a time, so it is shown as ∞ instead of a number.
        static object Time(uint time) => time == KCPLib.Never ? "∞" : time;
    }

    private static string Size(int bytes) => KCPRunReportFiller.SizeText(bytes);
}
