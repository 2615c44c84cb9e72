namespace KXFrameWork.Net;

// What the engine sent and got besides the messages themselves.
partial class KCPLib
{
    private readonly int[] transmissions = new int[5];

    /// <summary>The headers of data.</summary>
    public SRDataSizeCounter KCPHeaderWithPayload { get; } = new();

    /// <summary>Segments that carry no data.</summary>
    public SRDataSizeCounter KCPHeaderWithoutPayload { get; } = new();

    /// <summary>Data that was sent again.</summary>
    public SRDataSizeCounter KCPPayloadRetrans { get; } = new();

    // How many segments left for the first, second, third and fourth time, and more often than that.

    public int XMit1Count => transmissions[0];
    public int XMit2Count => transmissions[1];
    public int XMit3Count => transmissions[2];
    public int XMit4Count => transmissions[3];
    public int XMitOtherCount => transmissions[4];

    /// <summary>The most that one segment needed.</summary>
    public int XMitMax { get; private set; }

    /// <summary>Data that came while there was no room for it.</summary>
    public int SegCountOutOfRevcWnd { get; private set; }

    // Since the last ResetSegSndRcvCount.

    public int CtrlSegSendCount { get; private set; }
    public int DataSegSendCount { get; private set; }
    public int CtrlSegRcvCount { get; private set; }
    public int DataSegRcvCount { get; private set; }

    public void ResetSegSndRcvCount() => CtrlSegSendCount = DataSegSendCount = CtrlSegRcvCount = DataSegRcvCount = 0;

    private void CountSent(in SegmentHeader header, int xmit)
    {
        if (!header.IsData)
        {
            CtrlSegSendCount++;
            KCPHeaderWithoutPayload.Send.LastSize = IKCP_OVERHEAD;
            return;
        }
        DataSegSendCount++;
        KCPHeaderWithPayload.Send.LastSize = IKCP_OVERHEAD;
        if (header.cmd == IKCP_CMD_REPUSH)
            KCPPayloadRetrans.Send.LastSize = header.len;
        transmissions[Math.Min(xmit, transmissions.Length) - 1]++;
        XMitMax = Math.Max(XMitMax, xmit);
    }

    private void CountReceived(in SegmentHeader header)
    {
        if (!header.IsData)
        {
            CtrlSegRcvCount++;
            KCPHeaderWithoutPayload.Recv.LastSize = IKCP_OVERHEAD;
            return;
        }
        DataSegRcvCount++;
        KCPHeaderWithPayload.Recv.LastSize = IKCP_OVERHEAD;
        if (header.cmd == IKCP_CMD_REPUSH)
            KCPPayloadRetrans.Recv.LastSize = header.len;
    }
}
