using System.Globalization;

namespace KXFrameWork.Net;

/// <summary>Writes down what a link did.</summary>
public static class KCPRunReportFiller
{
    public static KCPRunReport GetKCPRunReport(IPlayerLink link) => new KCPRunReport().Fill(link);

    /// <param name="now">As <see cref="SharedG.LClock"/> counts.</param>
    public static KCPRunReportRealTime GetKCPRunReportRealTime(IPlayerLink link, long now)
    {
        var report = KCPRunReportCore.Clone<KCPRunReportRealTime>(GetKCPRunReport(link));
        (report.FromLastInput, report.FromLastOutput) = (Since(link.DebugInfo.RAWRecvBandwidth), Since(link.DebugInfo.RAWSendBandwidth));
        return report;

        string Since(BandWidthUsage meter) => ((now - meter.LastTS) / 1000.0).ToString("0.000", CultureInfo.InvariantCulture);
    }

    public static T Fill<T>(this T report, IPlayerLink link) where T : KCPRunReport
    {
        if (link is IHasUsageInfo usage)
            (report.RoomLogic, report.RoomIp, report.UserName) = (usage.UsageDesc, usage.RemoteURI, usage.UserName);
        if (link.DebugInfo is not PlayerLinkDebugInfoKCP info || link.Secret is not KCPLib engine || link is not IReportable dev)
            throw new ArgumentException("调用者程序编写错误：无效的IPlayerLink类型[{0}]: 无法取得PlayerLinkDebugInfoKCP和KCPLib".f(link.GetType()));

        report.KCPArgs = "FastResend={0}, SndWin={1}, RecWin={2}, ACKInterval={3}, UDPBuf={4}, AppSendLogMemSize={5}, UDPRcvLogMemSize={6}, LazySeconds={7}".f(
            engine.FastResend, engine.SndWinUpLimit, engine.RcvWinUpLimit, engine.ACKFlushInterval,
            SizeText(engine.ClientSide ? KCPGlobalOptions.ClientUDPBufferSize : KCPGlobalOptions.ServerUDPBufferSize),
            SizeText(AppSendRecvRecordUtils.MemSize(dev)), SizeText(UDPSndRcvRecordUtils.MemSize(dev)), dev.LazyIntervalSeconds);
        (report.LoopCount, report.ClientSessionId, report.ServerSessionId) = (dev.LoopCount, dev.ClientSessionId, dev.ServerSessionId);
        (report.ClientEndPoint, report.ServerEndPoint) = (dev.ClientEndPoint, dev.ServerEndPoint);
        report.ClientIP0 = dev.ClientEndPoint is null ? null : dev.ClientIP("NA");
        report.Birth = dev.BirthDay.ToBJString("yyyy-MMdd-HH:mm:ss.fff");
        (report.Life, report.ActiveSeconds, report.LastAppSendAge) = ((float)info.RunningSeconds, (float)info.ActiveSeconds, (float)info.LastAppSendAge);
        engine.GetRttVerboseInfo(out var least, out var most, out var average, out _, out _, out _);
        (report.RTTMin, report.RTTMax, report.RTTAvg) = (least, most, average);
        (report.SendQueue, report.SendBuf, report.CmdBuf) = (engine.SndQueueCount, engine.SndBufCount, engine.CmdCount);
        (report.Status, report.UserId, report.UDPMTU, report.SndQueueRemained) = (link.Status.ToString(), link.DisplayName, engine.UDPMTU, link.SendingSize);
        FillTraffic(report, info, engine);

        (report.Xmit1Count, report.Xmit2Count, report.Xmit3Count) = (engine.XMit1Count, engine.XMit2Count, engine.XMit3Count);
        (report.Xmit4Count, report.XmitOtherCount, report.XMitMax) = (engine.XMit4Count, engine.XMitOtherCount, engine.XMitMax);
        report.RecalcRates();
        return report;
    }

    internal static string SizeText(long size) => (size < 0 ? "-" : "") + ((ulong)Math.Abs(size)).ToMBKBB();

    private static void FillTraffic(KCPRunReport report, PlayerLinkDebugInfoKCP info, KCPLib engine)
    {
        var isClient = engine.ClientSide;
        report.Side = isClient ? "C" : "S";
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
            var (sent, got) = ((counter.Send.Count, counter.Send.Size), (counter.Recv.Count, counter.Recv.Size));
            return isClient ? (sent, got) : (got, sent);
        }
    }
}
