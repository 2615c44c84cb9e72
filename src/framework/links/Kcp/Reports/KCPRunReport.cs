/*
 * Turns the counters of a link into reports. Fill reads the link, its PlayerLinkDebugInfoKCP and
 * its KCPLib engine, lets FillTraffic translate sent and received into up and down, and calls
 * RecalcRates last, which derives shares, speeds and percentages from the raw numbers.
 * KCPRunReportCore and KCPRunReportRealTime are shorter versions for people, which Clone makes out
 * of a filled report. All of them hold values of one moment, so newer numbers need a new report.
 */
using System.Globalization;

namespace KXFrameWork.Net;

/// <summary>
/// What a link did, at one moment. Up is from the client to the server, on both ends. The names are those that servers store.
/// </summary>
public class KCPRunReport
{
    /// <summary>
    /// Comes from the link's UsageDesc, as RoomIp comes from its RemoteURI.
    /// </summary>
    public string? RoomLogic { get; set; }
    public string? RoomIp { get; set; }
    public string? UserName { get; set; }
    public string? Status { get; set; }
    /// <summary>
    /// Holds the link's DisplayName, which is a number.
    /// </summary>
    public uint UserId { get; set; }
    public string? ClientEndPoint { get; set; }
    public string? ServerEndPoint { get; set; }
    public byte ClientSessionId { get; set; }
    public ushort ServerSessionId { get; set; }
    public int LoopCount { get; set; }
    public string? LoopFreq { get; set; }

    /// <summary>"C" or "S".</summary>
    public string? Side { get; set; }

    /// <summary>Bytes that the other end hasn't got.</summary>
    public int SndQueueRemained { get; set; }
    public int UDPMTU { get; set; }
    /// <summary>
    /// One text of the engine's windows and intervals, the buffer size of this side and the memory
    /// of the logs, put together by Fill.
    /// </summary>
    public string? KCPArgs { get; set; }

    /// <summary>
    /// Up to DownFreq and the four behind it are texts that RecalcRates derives from sizes, counts
    /// and Life; they stay null while Life is 0.
    /// </summary>
    public string? Up { get; set; }
    public string? Down { get; set; }
    public string? NetUp { get; set; }
    public string? NetDown { get; set; }
    public string? UpFreq { get; set; }
    public string? DownFreq { get; set; }
    public string? PayloadUpFreq { get; set; }
    public string? PayloadDownFreq { get; set; }
    public string? NetUpFreq { get; set; }
    public string? NetDownFreq { get; set; }

    /// <summary>What had to be sent again, of all that was sent.</summary>
    public string? UpExtra { get; set; }
    /// <summary>
    /// Resent bytes over AppDownSize, the bytes of the application, not over the whole traffic.
    /// </summary>
    public string? DownExtra { get; set; }

    public int SendQueue { get; set; }
    public int SendBuf { get; set; }
    public int CmdBuf { get; set; }
    /// <summary>
    /// Null when the client's end point isn't known, "NA" when it is known but has nothing visible
    /// before its first colon.
    /// </summary>
    public string? ClientIP0 { get; set; }
    public string? ClientIP1 { get; set; }
    public string? Birth { get; set; }

    // Seconds.
    public float Life { get; set; }
    /// <summary>
    /// Like Life and LastAppSendAge, cut down from the link's own number to a float.
    /// </summary>
    public float ActiveSeconds { get; set; }
    public float LastAppSendAge { get; set; }

    /// <summary>
    /// Fill doesn't touch it, so what was set before stays.
    /// </summary>
    public string? ConType { get; set; }
    public int RTTMin { get; set; }
    public int RTTMax { get; set; }
    public int RTTAvg { get; set; }
    /// <summary>
    /// A text made by SizeText for reading; reckon with AppUpSize instead.
    /// </summary>
    public string? AppUpMB { get; set; }
    public string? NetUpMB { get; set; }
    public string? AppDownMB { get; set; }
    public string? NetDownMB { get; set; }

    // Parts of all bytes, from 0 to 1.
    public float UpRate_App { get; set; }
    /// <summary>
    /// The share of what stands before each message, apart from the message's own data, which count
    /// in UpRate_App.
    /// </summary>
    public float UpRate_AppTag { get; set; }
    public float UpRate_Cmd { get; set; }
    public float UpRate_PayloadHead { get; set; }
    public float UpRate_PayloadRe { get; set; }
    public float UpRate_UDPHead { get; set; }
    public float DownRate_App { get; set; }
    public float DownRate_AppTag { get; set; }
    public float DownRate_Cmd { get; set; }
    public float DownRate_PayloadHead { get; set; }
    public float DownRate_PayloadRe { get; set; }
    public float DownRate_UDPHead { get; set; }

    public int AppUpCount { get; set; }
    public int AppUpSize { get; set; }
    public int NetUpCount { get; set; }
    /// <summary>
    /// Unsigned, as the meter of raw traffic counts it, while the other sizes are signed.
    /// </summary>
    public uint NetUpSize { get; set; }
    public int AppTagUpCount { get; set; }
    public int AppTagUpSize { get; set; }
    /// <summary>
    /// The application's bytes with what stands before each message: 1000 of data and 30 of headers
    /// give 1030.
    /// </summary>
    public int AppExUpSize { get; set; }
    /// <summary>
    /// Segments without payload, and in CmdUpSize the bytes of their headers.
    /// </summary>
    public int CmdUpCount { get; set; }
    public int CmdUpSize { get; set; }
    /// <summary>
    /// Segments with payload. The size that belongs to this count is PayloadHeadUpSize, which holds
    /// their headers and not the payload itself.
    /// </summary>
    public int PayloadUpCount { get; set; }
    public int PayloadHeadUpSize { get; set; }
    /// <summary>
    /// Payload that was sent again; RecalcRates sets its size against AppUpSize for UpExtra and
    /// against NetUpSize for UpRate_PayloadRe.
    /// </summary>
    public int PayloadReUpCount { get; set; }
    public int PayloadReUpSize { get; set; }
    public int UDPHeaderUpCount { get; set; }
    public int UDPHeaderUpSize { get; set; }

    public int AppDownCount { get; set; }
    public int AppDownSize { get; set; }
    public int NetDownCount { get; set; }
    public uint NetDownSize { get; set; }
    public int AppTagDownCount { get; set; }
    public int AppTagDownSize { get; set; }
    public int AppExDownSize { get; set; }
    public int CmdDownCount { get; set; }
    public int CmdDownSize { get; set; }
    public int PayloadDownCount { get; set; }
    public int PayloadHeadDownSize { get; set; }
    public int PayloadReDownCount { get; set; }
    public int PayloadReDownSize { get; set; }
    public int UDPHeaderDownCount { get; set; }
    public int UDPHeaderDownSize { get; set; }

    // How many segments left for the first time, the second, and so on.
    public int Xmit1Count { get; set; }
    public int Xmit2Count { get; set; }
    public int Xmit3Count { get; set; }
    public int Xmit4Count { get; set; }
    public int XmitOtherCount { get; set; }
    public int XMitMax { get; set; }

    /// <summary>Reckons anew what follows from the counts. Where there is nothing to divide by, all stays as it is.</summary>
    public void RecalcRates()
    {
        // The cast comes before the division, since dividing whole numbers would turn each part
        // below the total into 0. 600 of 800 bytes give 0.75.
        if (NetUpSize != 0)
            (UpRate_App, UpRate_AppTag, UpRate_Cmd, UpRate_PayloadHead, UpRate_PayloadRe, UpRate_UDPHead) = (
                (float)AppUpSize / NetUpSize, (float)AppTagUpSize / NetUpSize, (float)CmdUpSize / NetUpSize,
                (float)PayloadHeadUpSize / NetUpSize, (float)PayloadReUpSize / NetUpSize, (float)UDPHeaderUpSize / NetUpSize);
        // Tested apart from the other way, because a link may have sent without getting anything
        // yet, or the reverse.
        if (NetDownSize != 0)
            (DownRate_App, DownRate_AppTag, DownRate_Cmd, DownRate_PayloadHead, DownRate_PayloadRe, DownRate_UDPHead) = (
                (float)AppDownSize / NetDownSize, (float)AppTagDownSize / NetDownSize, (float)CmdDownSize / NetDownSize,
                (float)PayloadHeadDownSize / NetDownSize, (float)PayloadReDownSize / NetDownSize, (float)UDPHeaderDownSize / NetDownSize);
        // Speed and Often divide by Life, so they are called only in here; with 0 they would write
        // infinities or NaN into the texts.
        if (Life != 0)
        {
            (Up, Down, NetUp, NetDown) = (Speed(AppUpSize), Speed(AppDownSize), Speed(NetUpSize), Speed(NetDownSize));
            (UpFreq, DownFreq, NetUpFreq, NetDownFreq) = (Often(AppUpCount), Often(AppDownCount), Often(NetUpCount), Often(NetDownCount));
            (PayloadUpFreq, PayloadDownFreq, LoopFreq) = (Often(PayloadUpCount), Often(PayloadDownCount), Often(LoopCount));
        }
        // Needs no Life, only bytes of the application. As resent bytes aren't part of the
        // divisor, it can pass 100 %: 1500 resent for 1000 of data give "150.0 %".
        if (AppUpSize > 0)
            UpExtra = Percent((float)PayloadReUpSize / AppUpSize);
        if (AppDownSize > 0)
            DownExtra = Percent((float)PayloadReDownSize / AppDownSize);

        // 307200 bytes in 60 seconds are 300 KB, so "5.0KBps". The invariant culture keeps the
        // point as decimal sign on each machine.
        string Speed(float bytes) => string.Create(CultureInfo.InvariantCulture, $"{bytes / 1024 / Life:0.0}KBps");
        // 150 events in 60 seconds give "2.5Hz".
        string Often(float count) => string.Create(CultureInfo.InvariantCulture, $"{count / Life:0.0}Hz");
    }

    /// <summary>
    /// The format multiplies by 100 itself, so the part must be passed as it is: 0.753 becomes
    /// "75.3 %".
    /// </summary>
    internal static string Percent(float part) => part.ToString("P1", CultureInfo.InvariantCulture);
}

/// <summary>What people want to know of a link.</summary>
public class KCPRunReportCore
{
    /// <summary>
    /// Kept as numbers and turned into text only when ReUpSize or ReDownSize is read. They are
    /// private, so derived types get them filled only through the Take of this class.
    /// </summary>
    private int resentUp, resentDown;

    public string? RoomLogic { get; set; }
    public string? UserName { get; set; }
    public string? Status { get; set; }
    /// <summary>
    /// The report's UserId under another name.
    /// </summary>
    public uint DisplayId { get; set; }
    public string? LoopFreq { get; set; }
    public int UDPMTU { get; set; }
    public string? KCPArgs { get; set; }
    public string? Up { get; set; }
    public string? Down { get; set; }
    public string? NetUp { get; set; }
    public string? NetDown { get; set; }
    public string? UpFreq { get; set; }
    public string? DownFreq { get; set; }
    public string? PayloadUpFreq { get; set; }
    public string? PayloadDownFreq { get; set; }
    public string? NetUpFreq { get; set; }
    public string? NetDownFreq { get; set; }
    public string? UpExtra { get; set; }
    public string? DownExtra { get; set; }
    public int SendQueue { get; set; }
    public int SendBuf { get; set; }
    public int CmdBuf { get; set; }

    /// <summary>The part of the traffic that was the program's own.</summary>
    public string? UpEff { get; set; }
    /// <summary>
    /// DownRate_App as a percentage; 0.0 % when nothing came down, because the rate then keeps its
    /// initial 0.
    /// </summary>
    public string? DownEff { get; set; }

    /// <summary>
    /// A text here, made from the seconds of the report, as are ActiveLife and LastAppSendAge.
    /// </summary>
    public string? Life { get; set; }
    public string? ActiveLife { get; set; }
    public string? LastAppSendAge { get; set; }
    public int RTTMin { get; set; }
    public int RTTMax { get; set; }
    public int RTTAvg { get; set; }
    public string? UpSize { get; set; }
    public string? DownSize { get; set; }
    /// <summary>
    /// A text copied from NetUpMB, unlike the number of the same name in KCPRunReport.
    /// </summary>
    public string? NetUpSize { get; set; }
    public string? NetDownSize { get; set; }
    public string ReUpSize => KCPRunReportFiller.SizeText(resentUp);
    public string ReDownSize => KCPRunReportFiller.SizeText(resentDown);
    public int UpCount { get; set; }
    public int DownCount { get; set; }
    public int NetUpCount { get; set; }
    public int NetDownCount { get; set; }

    /// <summary>
    /// Creates the type that the caller names and runs its own Take, so a derived type fills its
    /// additional values without another Clone.
    /// </summary>
    public static T Clone<T>(KCPRunReport from) where T : KCPRunReportCore, new()
    {
        var to = new T();
        to.Take(from);
        return to;
    }

    /// <summary>
    /// Copies finished values and reckons no rates, so the report must have been through
    /// RecalcRates; otherwise speeds and frequencies arrive as null. Whoever overrides it has to
    /// call the base, or the common values stay empty.
    /// </summary>
    protected virtual void Take(KCPRunReport from)
    {
        (RoomLogic, UserName, Status, DisplayId, LoopFreq, UDPMTU, KCPArgs) =
            (from.RoomLogic, from.UserName, from.Status, from.UserId, from.LoopFreq, from.UDPMTU, from.KCPArgs);
        (Up, Down, NetUp, NetDown, UpFreq, DownFreq) = (from.Up, from.Down, from.NetUp, from.NetDown, from.UpFreq, from.DownFreq);
        (PayloadUpFreq, PayloadDownFreq, NetUpFreq, NetDownFreq) = (from.PayloadUpFreq, from.PayloadDownFreq, from.NetUpFreq, from.NetDownFreq);
        (UpExtra, DownExtra, SendQueue, SendBuf, CmdBuf) = (from.UpExtra, from.DownExtra, from.SendQueue, from.SendBuf, from.CmdBuf);
        (UpEff, DownEff) = (KCPRunReport.Percent(from.UpRate_App), KCPRunReport.Percent(from.DownRate_App));
        (Life, ActiveLife, LastAppSendAge) = (Time(from.Life), Time(from.ActiveSeconds), Time(from.LastAppSendAge));
        (RTTMin, RTTMax, RTTAvg) = (from.RTTMin, from.RTTMax, from.RTTAvg);
        (UpSize, DownSize, NetUpSize, NetDownSize) = (from.AppUpMB, from.AppDownMB, from.NetUpMB, from.NetDownMB);
        (UpCount, DownCount, NetUpCount, NetDownCount) = (from.AppUpCount, from.AppDownCount, from.NetUpCount, from.NetDownCount);
        (resentUp, resentDown) = (from.PayloadReUpSize, from.PayloadReDownSize);

        static string Time(float seconds) => TimeSpan.FromSeconds(seconds).FormatTimeSpanShort();
    }
}

/// <summary>Writes down what a link did.</summary>
public static class KCPRunReportFiller
{
    /// <summary>
    /// Throws, through Fill, when the link isn't one that runs on KCPLib.
    /// </summary>
    public static KCPRunReport GetKCPRunReport(IPlayerLink link) => new KCPRunReport().Fill(link);

    /// <param name="now">As <see cref="SharedG.LClock"/> counts.</param>
    public static KCPRunReportRealTime GetKCPRunReportRealTime(IPlayerLink link, long now)
    {
        // A full report is filled first and then shortened; only the two ages below are read from
        // the link directly.
        var report = KCPRunReportCore.Clone<KCPRunReportRealTime>(GetKCPRunReport(link));
        (report.FromLastInput, report.FromLastOutput) = (Since(link.DebugInfo.RAWRecvBandwidth), Since(link.DebugInfo.RAWSendBandwidth));
        return report;

        // Both numbers are milliseconds of the same clock, or the difference means nothing. With
        // 12500 now and 11250 at the last traffic the text is "1.250".
        string Since(BandWidthUsage meter) => ((now - meter.LastTS) / 1000.0).ToString("0.000", CultureInfo.InvariantCulture);
    }

    /// <summary>
    /// Works on the caller's object and returns it with its own type, so derived reports can be
    /// filled in the same expression that creates them.
    /// </summary>
    public static T Fill<T>(this T report, IPlayerLink link) where T : KCPRunReport
    {
        // An IReportable has these texts as well, so a link that skips this step is refused by the
        // next one.
        if (link is IHasUsageInfo usage)
            (report.RoomLogic, report.RoomIp, report.UserName) = (usage.UsageDesc, usage.RemoteURI, usage.UserName);
        // Each test also names a part that the rest reads: the counters, the engine and the link's
        // descriptions. If one fails, the report is given up with an exception and not returned
        // half filled.
        if (link.DebugInfo is not PlayerLinkDebugInfoKCP info || link.Secret is not KCPLib engine || link is not IReportable dev)
            throw new ArgumentException("调用者程序编写错误：无效的IPlayerLink类型[{0}]: 无法取得PlayerLinkDebugInfoKCP和KCPLib".f(link.GetType()));

        // The buffer shown is that of the side on which this runs, because client and server have
        // separate options for it.
        report.KCPArgs = "FastResend={0}, SndWin={1}, RecWin={2}, ACKInterval={3}, UDPBuf={4}, AppSendLogMemSize={5}, UDPRcvLogMemSize={6}, LazySeconds={7}".f(
            engine.FastResend, engine.SndWinUpLimit, engine.RcvWinUpLimit, engine.ACKFlushInterval,
            SizeText(engine.ClientSide ? KCPGlobalOptions.ClientUDPBufferSize : KCPGlobalOptions.ServerUDPBufferSize),
            SizeText(AppSendRecvRecordUtils.MemSize(dev)), SizeText(UDPSndRcvRecordUtils.MemSize(dev)), dev.LazyIntervalSeconds);
        (report.LoopCount, report.ClientSessionId, report.ServerSessionId) = (dev.LoopCount, dev.ClientSessionId, dev.ServerSessionId);
        (report.ClientEndPoint, report.ServerEndPoint) = (dev.ClientEndPoint, dev.ServerEndPoint);
        report.ClientIP0 = dev.ClientEndPoint is null ? null : dev.ClientIP("NA");
        // BirthDay is in universal time and ToBJString turns it into the text; before the link has
        // begun it is the minimum date.
        report.Birth = dev.BirthDay.ToBJString("yyyy-MMdd-HH:mm:ss.fff");
        (report.Life, report.ActiveSeconds, report.LastAppSendAge) = ((float)info.RunningSeconds, (float)info.ActiveSeconds, (float)info.LastAppSendAge);
        // The last three results aren't part of the report and are dropped.
        engine.GetRttVerboseInfo(out var least, out var most, out var average, out _, out _, out _);
        (report.RTTMin, report.RTTMax, report.RTTAvg) = (least, most, average);
        (report.SendQueue, report.SendBuf, report.CmdBuf) = (engine.SndQueueCount, engine.SndBufCount, engine.CmdCount);
        (report.Status, report.UserId, report.UDPMTU, report.SndQueueRemained) = (link.Status.ToString(), link.DisplayName, engine.UDPMTU, link.SendingSize);
        // Has to come before RecalcRates, which divides the sizes and counts that are set here.
        FillTraffic(report, info, engine);

        (report.Xmit1Count, report.Xmit2Count, report.Xmit3Count) = (engine.XMit1Count, engine.XMit2Count, engine.XMit3Count);
        (report.Xmit4Count, report.XmitOtherCount, report.XMitMax) = (engine.XMit4Count, engine.XMitOtherCount, engine.XMitMax);
        // Stays behind all the assignments: it reads LoopCount, Life and the traffic, and would
        // otherwise work with zeros and leave the texts null.
        report.RecalcRates();
        return report;
    }

    /// <summary>
    /// ToMBKBB gets an unsigned number, so the sign is taken off and put in front: -2048 becomes
    /// "-" and the text for 2048. Taking a long lets both int and uint sizes pass without loss.
    /// </summary>
    internal static string SizeText(long size) => (size < 0 ? "-" : "") + ((ulong)Math.Abs(size)).ToMBKBB();

    /// <summary>
    /// Raw traffic comes from two separate meters, all else from counters with both directions in
    /// one, so only the latter go through Ways.
    /// </summary>
    private static void FillTraffic(KCPRunReport report, PlayerLinkDebugInfoKCP info, KCPLib engine)
    {
        var isClient = engine.ClientSide;
        report.Side = isClient ? "C" : "S";
        // What a client sends goes up, but on a server the same bytes are those it received, so
        // the meters change places.
        var (netUp, netDown) = isClient ? (info.RAWSendBandwidth, info.RAWRecvBandwidth) : (info.RAWRecvBandwidth, info.RAWSendBandwidth);
        (report.NetUpCount, report.NetUpSize, report.NetDownCount, report.NetDownSize) = (netUp.CountAll, netUp.SizeAll, netDown.CountAll, netDown.SizeAll);
        ((report.AppUpCount, report.AppUpSize), (report.AppDownCount, report.AppDownSize)) = Ways(info.AppData);
        ((report.AppTagUpCount, report.AppTagUpSize), (report.AppTagDownCount, report.AppTagDownSize)) = Ways(info.KCPUpHeader);
        ((report.CmdUpCount, report.CmdUpSize), (report.CmdDownCount, report.CmdDownSize)) = Ways(engine.KCPHeaderWithoutPayload);
        ((report.PayloadUpCount, report.PayloadHeadUpSize), (report.PayloadDownCount, report.PayloadHeadDownSize)) = Ways(engine.KCPHeaderWithPayload);
        ((report.PayloadReUpCount, report.PayloadReUpSize), (report.PayloadReDownCount, report.PayloadReDownSize)) = Ways(engine.KCPPayloadRetrans);
        ((report.UDPHeaderUpCount, report.UDPHeaderUpSize), (report.UDPHeaderDownCount, report.UDPHeaderDownSize)) = Ways(info.UdpHeader);
        (report.AppExUpSize, report.AppExDownSize) = (report.AppTagUpSize + report.AppUpSize, report.AppTagDownSize + report.AppDownSize);
        (report.NetUpMB, report.NetDownMB) = (SizeText(report.NetUpSize), SizeText(report.NetDownSize));
        (report.AppUpMB, report.AppDownMB) = (SizeText(report.AppUpSize), SizeText(report.AppDownSize));

        ((int, int) Up, (int, int) Down) Ways(SRDataSizeCounter counter)
        {
            // Count before size, in the order in which the callers take the pairs apart.
            var (sent, got) = ((counter.Send.Count, counter.Send.Size), (counter.Recv.Count, counter.Recv.Size));
            // A server that got 300 bytes and sent 900 reports 300 up and 900 down, the same
            // directions that its client reports.
            return isClient ? (sent, got) : (got, sent);
        }
    }
}

/// <summary>What people want to know of a link that still runs.</summary>
public sealed class KCPRunReportRealTime : KCPRunReportCore
{
    // Seconds.
    public string? FromLastInput { get; set; }
    /// <summary>
    /// Counted from this end's own sending, not from up or down: on a server it is the age of the
    /// last traffic to the client.
    /// </summary>
    public string? FromLastOutput { get; set; }

    /// <summary>
    /// These six are copied only into this type; the base leaves them out.
    /// </summary>
    public int Xmit1Count { get; set; }
    public int Xmit2Count { get; set; }
    public int Xmit3Count { get; set; }
    public int Xmit4Count { get; set; }
    public int XmitOtherCount { get; set; }
    public int XMitMax { get; set; }

    protected override void Take(KCPRunReport from)
    {
        // The base fills all that both types share, including the resent sizes that can't be
        // reached from here.
        base.Take(from);
        (Xmit1Count, Xmit2Count, Xmit3Count, Xmit4Count, XmitOtherCount, XMitMax) =
            (from.Xmit1Count, from.Xmit2Count, from.Xmit3Count, from.Xmit4Count, from.XmitOtherCount, from.XMitMax);
    }
}

/// <summary>A link of which reports can be made.</summary>
public interface IReportable :
    IHasKCPDevInfo, IHasBirthDay, IHasUsageInfo, IHasUDPRecord, IHasSegRecord, IHasSegRemoveRecord, IHasAppSendRecvRecord, IHasLazyInterval;
