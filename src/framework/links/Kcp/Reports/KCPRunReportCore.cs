namespace KXFrameWork.Net;

/// <summary>What people want to know of a link.</summary>
public class KCPRunReportCore
{
    private int resentUp, resentDown;

    public string? RoomLogic { get; set; }
    public string? UserName { get; set; }
    public string? Status { get; set; }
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
    public string? DownEff { get; set; }

    public string? Life { get; set; }
    public string? ActiveLife { get; set; }
    public string? LastAppSendAge { get; set; }
    public int RTTMin { get; set; }
    public int RTTMax { get; set; }
    public int RTTAvg { get; set; }
    public string? UpSize { get; set; }
    public string? DownSize { get; set; }
    public string? NetUpSize { get; set; }
    public string? NetDownSize { get; set; }
    public string ReUpSize => KCPRunReportFiller.SizeText(resentUp);
    public string ReDownSize => KCPRunReportFiller.SizeText(resentDown);
    public int UpCount { get; set; }
    public int DownCount { get; set; }
    public int NetUpCount { get; set; }
    public int NetDownCount { get; set; }

    public static T Clone<T>(KCPRunReport from) where T : KCPRunReportCore, new()
    {
        var to = new T();
        to.Take(from);
        return to;
    }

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
