namespace KXFrameWork.Net;

// Settings of the other end, for programs that run one.
public static partial class KCPGlobalOptions
{
    // In milliseconds: what a server takes from clients as ACKFlushIntervalSvr.
    public const uint MinAckFlushInterval = 0;
    public const uint MaxAckFlushInterval = 10;

    // In seconds: what counts of KCPServer_StatusLogInterval_Configed.
    public const int DefaultStatusLogInterval = 60;
    public const int MinStatusLogInterval = 10;
    public const int MaxStatusLogInterval = 600;

    /// <summary>What the system keeps for a server, each way, in bytes.</summary>
    public static int ServerUDPBufferSize { get; set; } = Load(nameof(ServerUDPBufferSize), 4_194_304);

    // Idle objects that servers keep, see KCPSBPools and KCPSS. They count when the first is needed.

    public static bool EnableKCPSmartBufPool { get; set; } = true;
    public static int SBPoolSize4Red { get; set; } = 131_072;
    public static int SBPoolSize4Blue { get; set; } = 131_072;

    /// <summary>For all links together; with less than one each has its own.</summary>
    public static int KCPSegmentPoolSizeInServer { get; set; } = 1_048_576;

    /// <summary>Datagrams of this size from the start, whatever clients say.</summary>
    public static uint? ServerForcedMTUInTest { get; set; }

    /// <summary>Seconds from one line about all links to the next.</summary>
    public static int KCPServer_StatusLogInterval_Configed { get; set; } = Load("KCPServer_StatusLogInterval", DefaultStatusLogInterval);

    /// <summary>Datagrams that are too long for a server are nothing to log.</summary>
    public static bool IgnoreSocketMessageLenErrorInServer { get; set; } = Load(nameof(IgnoreSocketMessageLenErrorInServer), true);

    // How servers of many rooms divide their work. One with a few players needs none of it.

    public static int UDPDispatchQueueSize { get; set; } = 131_072;
    public static int ClientSessionMessageQueueMaxSize { get; set; } = Load(nameof(ClientSessionMessageQueueMaxSize), 128);
    public static bool UseTickSchedulerInClientSession { get; set; } = Load(nameof(UseTickSchedulerInClientSession), true);
    public static bool TickedUDPDispatchInServer { get; set; } = Load(nameof(TickedUDPDispatchInServer), true);
    public static bool AsyncUDPSendInServer { get; set; } = Load(nameof(AsyncUDPSendInServer), false);
}
