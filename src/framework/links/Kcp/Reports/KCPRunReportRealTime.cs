namespace KXFrameWork.Net;

/// <summary>What people want to know of a link that still runs.</summary>
public sealed class KCPRunReportRealTime : KCPRunReportCore
{
    // Seconds.
    public string? FromLastInput { get; set; }
    public string? FromLastOutput { get; set; }

    public int Xmit1Count { get; set; }
    public int Xmit2Count { get; set; }
    public int Xmit3Count { get; set; }
    public int Xmit4Count { get; set; }
    public int XmitOtherCount { get; set; }
    public int XMitMax { get; set; }

    protected override void Take(KCPRunReport from)
    {
        base.Take(from);
        (Xmit1Count, Xmit2Count, Xmit3Count, Xmit4Count, XmitOtherCount, XMitMax) =
            (from.Xmit1Count, from.Xmit2Count, from.Xmit3Count, from.Xmit4Count, from.XmitOtherCount, from.XMitMax);
    }
}
