namespace KXFrameWork.Net;

partial class KCPLib
{
    /// <summary>In place of a time: nothing is planned.</summary>
    public const uint Never = uint.MaxValue;

    /// <summary>What a datagram carries besides segments.</summary>
    public const int KCP_OVER_UDP_EXTRA_HEADER_MAX_SIZE = 11;

    /// <summary>Passes everywhere.</summary>
    public const int UDP_PACKET_PAYLOAD_MAX_SIZE_DEFAULT = 508;

    public const int MTU_DEFAULT = UDP_PACKET_PAYLOAD_MAX_SIZE_DEFAULT - KCP_OVER_UDP_EXTRA_HEADER_MAX_SIZE;

    // What a segment is.

    public const byte IKCP_CMD_PUSH = 81;
    public const byte IKCP_CMD_ACK = 82;

    /// <summary>Asks for the other end's window.</summary>
    public const byte IKCP_CMD_WASK = 83;

    /// <summary>Tells the own window.</summary>
    public const byte IKCP_CMD_WINS = 84;

    /// <summary>Data that was sent before.</summary>
    public const byte IKCP_CMD_REPUSH = 85;

    /// <summary>What stands before each segment's payload.</summary>
    public const int IKCP_OVERHEAD = 20;

    // In segments.
    private const int IKCP_WND_SND = 64;
    private const int IKCP_WND_RCV_DEFAULT = 64;
    private const uint IKCP_THRESH_INIT = 2;
    private const uint IKCP_THRESH_MIN = 2;
    private const int MostFragments = 255;

    // In milliseconds.
    private const uint IKCP_INTERVAL_DEFAULT = 0;
    private const uint IKCP_RTO_DEF = 30;
    private const uint IKCP_RTO_NDL = 30;
    private const uint IKCP_RTO_MIN = 100;
    private const uint IKCP_RTO_MAX = 1000;
    private const uint IKCP_PROBE_INIT = 7_000;
    private const uint IKCP_PROBE_LIMIT = 120_000;

    /// <summary>The name of a command.</summary>
    public static string CmdToString(byte cmd) => cmd switch
    {
        IKCP_CMD_PUSH => "PUSH",
        IKCP_CMD_ACK => "ACK",
        IKCP_CMD_WASK => "WASK",
        IKCP_CMD_WINS => "WINS",
        IKCP_CMD_REPUSH => "REPUSH",
        _ => "NA",
    };
}
