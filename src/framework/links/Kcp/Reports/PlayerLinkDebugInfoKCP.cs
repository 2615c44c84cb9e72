namespace KXFrameWork.Net;

public sealed class PlayerLinkDebugInfoKCP : PlayerLinkDebugInfo
{
    /// <summary>What stands before the segments of each datagram.</summary>
    public SRDataSizeCounter UdpHeader { get; } = new();

    /// <summary>What stands before each message.</summary>
    public SRDataSizeCounter KCPUpHeader { get; } = new();
}
