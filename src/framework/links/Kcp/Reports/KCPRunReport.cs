using System.Globalization;

namespace KXFrameWork.Net;

/// <summary>
/// What a link did, at one moment. Up is from the client to the server, on both ends. The names are those that servers store.
/// </summary>
public class KCPRunReport
{
    public string? RoomLogic { get; set; }
    public string? RoomIp { get; set; }
    public string? UserName { get; set; }
    public string? Status { get; set; }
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

    /// <summary>What had to be sent again, of all that was sent.</summary>
    public string? UpExtra { get; set; }
    public string? DownExtra { get; set; }

    public int SendQueue { get; set; }
    public int SendBuf { get; set; }
    public int CmdBuf { get; set; }
    public string? ClientIP0 { get; set; }
    public string? ClientIP1 { get; set; }
    public string? Birth { get; set; }

    // Seconds.
    public float Life { get; set; }
    public float ActiveSeconds { get; set; }
    public float LastAppSendAge { get; set; }

    public string? ConType { get; set; }
    public int RTTMin { get; set; }
    public int RTTMax { get; set; }
    public int RTTAvg { get; set; }
    public string? AppUpMB { get; set; }
    public string? NetUpMB { get; set; }
    public string? AppDownMB { get; set; }
    public string? NetDownMB { get; set; }

    // Parts of all bytes, from 0 to 1.
    public float UpRate_App { get; set; }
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
    public uint NetUpSize { get; set; }
    public int AppTagUpCount { get; set; }
    public int AppTagUpSize { get; set; }
    public int AppExUpSize { get; set; }
    public int CmdUpCount { get; set; }
    public int CmdUpSize { get; set; }
    public int PayloadUpCount { get; set; }
    public int PayloadHeadUpSize { get; set; }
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
        if (NetUpSize != 0)
            (UpRate_App, UpRate_AppTag, UpRate_Cmd, UpRate_PayloadHead, UpRate_PayloadRe, UpRate_UDPHead) = (
                (float)AppUpSize / NetUpSize, (float)AppTagUpSize / NetUpSize, (float)CmdUpSize / NetUpSize,
                (float)PayloadHeadUpSize / NetUpSize, (float)PayloadReUpSize / NetUpSize, (float)UDPHeaderUpSize / NetUpSize);
        if (NetDownSize != 0)
            (DownRate_App, DownRate_AppTag, DownRate_Cmd, DownRate_PayloadHead, DownRate_PayloadRe, DownRate_UDPHead) = (
                (float)AppDownSize / NetDownSize, (float)AppTagDownSize / NetDownSize, (float)CmdDownSize / NetDownSize,
                (float)PayloadHeadDownSize / NetDownSize, (float)PayloadReDownSize / NetDownSize, (float)UDPHeaderDownSize / NetDownSize);
        if (Life != 0)
        {
            (Up, Down, NetUp, NetDown) = (Speed(AppUpSize), Speed(AppDownSize), Speed(NetUpSize), Speed(NetDownSize));
            (UpFreq, DownFreq, NetUpFreq, NetDownFreq) = (Often(AppUpCount), Often(AppDownCount), Often(NetUpCount), Often(NetDownCount));
            (PayloadUpFreq, PayloadDownFreq, LoopFreq) = (Often(PayloadUpCount), Often(PayloadDownCount), Often(LoopCount));
        }
        if (AppUpSize > 0)
            UpExtra = Percent((float)PayloadReUpSize / AppUpSize);
        if (AppDownSize > 0)
            DownExtra = Percent((float)PayloadReDownSize / AppDownSize);

        string Speed(float bytes) => string.Create(CultureInfo.InvariantCulture, $"{bytes / 1024 / Life:0.0}KBps");
        string Often(float count) => string.Create(CultureInfo.InvariantCulture, $"{count / Life:0.0}Hz");
    }

    internal static string Percent(float part) => part.ToString("P1", CultureInfo.InvariantCulture);
}
