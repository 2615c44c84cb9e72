namespace KXFrameWork.Net;

/// <summary>The traffic of a link: datagrams (raw) and the application's messages, sizes in bytes.</summary>
public sealed class BasicPlayerLinkSendRecvInfo
{
    public int RawSentCount { get; set; }
    public int RawRecvCount { get; set; }
    public int AppSentCount { get; set; }
    public int AppRecvCount { get; set; }
    public uint RawSentSize { get; set; }
    public uint RawRecvSize { get; set; }
    public int AppSentSize { get; set; }
    public int AppRecvSize { get; set; }
}
