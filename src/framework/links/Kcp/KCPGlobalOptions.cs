using System.Globalization;
using System.Net.Sockets;
using System.Runtime.CompilerServices;

namespace KXFrameWork.Net;

/// <summary>Settings of all room links. The program's configuration can set them, and what the server tells at the start.</summary>
public static class KCPGlobalOptions
{
    /// <summary>The largest message.</summary>
    public const int MaxAppSendSize = 65_536;

    // In milliseconds: what a server takes from clients as ACKFlushIntervalSvr.
    public const uint MinAckFlushInterval = 0;
    public const uint MaxAckFlushInterval = 10;

    // In seconds: what counts of KCPServer_StatusLogInterval_Configed.
    public const int DefaultStatusLogInterval = 60;
    public const int MinStatusLogInterval = 10;
    public const int MaxStatusLogInterval = 600;

    private static readonly HashSet<string> armed = [];
    private static volatile bool anyArmed;

    /// <summary>Segments.</summary>
    public static int RecvWindow { get; set; } = Load(nameof(RecvWindow), 1024);

    /// <summary>Segments.</summary>
    public static int SndWindow { get; set; } = Load(nameof(SndWindow), 64);

    /// <summary>A segment is sent again when so many later ones were acknowledged.</summary>
    public static uint FastResend { get; set; } = Load(nameof(FastResend), 8u);

    /// <summary>How long acknowledgements wait for others, in milliseconds.</summary>
    public static uint ACKFlushIntervalClient { get; set; } = Load(nameof(ACKFlushIntervalClient), 5u);

    /// <summary>How long the server's acknowledgements wait, if <see cref="OverrideAckFlushIntervalSvrFromClient"/> says to tell it.</summary>
    public static uint ACKFlushIntervalSvr { get; set; } = Load(nameof(ACKFlushIntervalSvr), 0u);

    public static bool OverrideAckFlushIntervalSvrFromClient { get; set; }

    /// <summary>What the system keeps for a client, each way, in bytes.</summary>
    public static int ClientUDPBufferSize { get; set; } = Load(nameof(ClientUDPBufferSize), 262_144);

    // What links note of themselves, see LinkLogs. Nothing, unless somebody looks for a fault.

    /// <summary>Messages.</summary>
    public static int MinAppSendRecvLogMemSize { get; set; } = Load("MinAppSendLogMemSize", 0);

    /// <summary>Bytes.</summary>
    public static int MinSegLogMemSize { get; set; } = Load(nameof(MinSegLogMemSize), 0);

    /// <summary>Bytes.</summary>
    public static int MinUdpRcvLogMemSize { get; set; } = Load(nameof(MinUdpRcvLogMemSize), 0);

    /// <summary>The size of the datagrams, in bytes.</summary>
    public static int ForcedUDPMTU { get; set; } = Load(nameof(ForcedUDPMTU), KCPLib.UDP_PACKET_PAYLOAD_MAX_SIZE_DEFAULT);

    /// <summary>Each link looks for the largest datagrams that pass, and uses them.</summary>
    public static bool EnableMTUPing { get; set; }

    /// <summary>Who gets the summary of a link's run.</summary>
    public static string KCPSumUploadHost { get; set; } = Load(nameof(KCPSumUploadHost), "");

    /// <summary>A link ends when it hears nothing for so long, within the two limits.</summary>
    public static TimeSpan MaxTimeNoData { get; set; } = TimeSpan.FromSeconds(Load(nameof(MaxTimeNoData), 3));

    public static uint MinlazyIntervalSeconds { get; set; } = Load(nameof(MinlazyIntervalSeconds), 2u);
    public static uint MaxlazyIntervalSeconds { get; set; } = Load(nameof(MaxlazyIntervalSeconds), 10u);

    /// <summary>How long a closed link still answers the other end, in milliseconds.</summary>
    public static int ExitWaitAfterClosing2 { get; set; } = 1000;

    /// <summary>A threaded link gets its datagrams from the system's own threads. Otherwise one thread more waits for them.</summary>
    public static bool UDPClientSyncUDPAsync { get; set; } = Load(nameof(UDPClientSyncUDPAsync), true);

    /// <summary>Traces show so many bytes of what segments carry, and of messages if <see cref="EnableAppDataHex"/> says so.</summary>
    public static int BufferTraceMaxLength { get; set; } = 32;

    public static bool EnableAppDataHex { get; set; } = KXRuntimeOptions.Has("EnableKCPAppDataHex", false);

    /// <summary>Otherwise they are warnings.</summary>
    public static bool LogNetErrorAsError { get; set; } = KXRuntimeOptions.Has("Log_KCPNetErrorAsError", false);

    /// <summary>Both ends have to agree. It keeps datagrams from looking alike and is no protection.</summary>
    public static bool EnableKCPEncrypt { get; set; } = true;

    /// <summary>The server gets no further facts about the link's use.</summary>
    public static bool DisableKVDictFromClient { get; set; }

    /// <summary>What is set, for people.</summary>
    public static Dictionary<string, string> Dump() => new Dictionary<string, IConvertible>
    {
        [nameof(ACKFlushIntervalSvr)] = ACKFlushIntervalSvr,
        [nameof(ACKFlushIntervalClient)] = ACKFlushIntervalClient,
        [nameof(RecvWindow)] = RecvWindow,
        [nameof(SndWindow)] = SndWindow,
        [nameof(FastResend)] = FastResend,
        [nameof(ClientUDPBufferSize)] = ClientUDPBufferSize,
        [nameof(ServerUDPBufferSize)] = ServerUDPBufferSize,
        [nameof(UDPClientSyncUDPAsync)] = UDPClientSyncUDPAsync,
        [nameof(MinUdpRcvLogMemSize)] = MinUdpRcvLogMemSize,
        [nameof(MinSegLogMemSize)] = MinSegLogMemSize,
        [nameof(ForcedUDPMTU)] = ForcedUDPMTU,
        [nameof(KCPSumUploadHost)] = KCPSumUploadHost,
        [nameof(ClientSessionMessageQueueMaxSize)] = ClientSessionMessageQueueMaxSize,
        [nameof(UseTickSchedulerInClientSession)] = UseTickSchedulerInClientSession,
        [nameof(TickedUDPDispatchInServer)] = TickedUDPDispatchInServer,
        [nameof(AsyncUDPSendInServer)] = AsyncUDPSendInServer,
        [nameof(IgnoreSocketMessageLenErrorInServer)] = IgnoreSocketMessageLenErrorInServer,
        [nameof(KCPServer_StatusLogInterval_Configed)] = KCPServer_StatusLogInterval_Configed,
        [nameof(MinlazyIntervalSeconds)] = MinlazyIntervalSeconds,
        [nameof(MaxlazyIntervalSeconds)] = MaxlazyIntervalSeconds,
        [nameof(MaxTimeNoData)] = MaxTimeNoData.FormatTimeSpanShort(),
    }.ToDictionary(static one => one.Key, static one => one.Value.ToString(CultureInfo.InvariantCulture));

    /// <inheritdoc cref="NetUtilsG.DisableUDP_CONN_RESET(Socket)"/>
    public static void DisableUDP_CONN_RESET(Socket udpClient) => NetUtilsG.DisableUDP_CONN_RESET(udpClient);

    private static T Load<T>(string name, T otherwise) where T : IParsable<T>
    {
        try
        {
            return AppConfigLoader.SafeLoadAppConfig($"{nameof(KCPGlobalOptions)}.{name}", otherwise);
        }
        // A slip in a setting is no reason to have no links at all.
        catch (Exception e) when (e is FormatException or OverflowException)
        {
            KCPClientLoggers.MainCtrl.Error(e, "KCPGlobalOptions.{0}", name);
            return otherwise;
        }
    }

    // For tests of what happens when something goes wrong: each is switched on, happens once to whichever link comes first, and is off again.

    public static bool SimuUdpSendExcetionClient { get => IsArmed(); set => Arm(value); }
    public static bool SimuUdpReceiveExceptionClient { get => IsArmed(); set => Arm(value); }
    public static bool SimuKCPLibInputExceptionClient { get => IsArmed(); set => Arm(value); }
    public static bool SimuKCPLibUpdateExceptionClient { get => IsArmed(); set => Arm(value); }
    public static bool SimuKCPUpDataFormatErrorClient { get => IsArmed(); set => Arm(value); }
    public static bool SimuKCPUpDataTypeErrorClient { get => IsArmed(); set => Arm(value); }

    // The same on the other end.

    public static bool SimuUdpSendExceptionServer { get => IsArmed(); set => Arm(value); }
    public static bool SimuUDPThreadExceptionServer { get => IsArmed(); set => Arm(value); }
    public static bool SimuKCPLibInputExceptionServer { get => IsArmed(); set => Arm(value); }
    public static bool SimuKCPLibUpdateExceptionServer { get => IsArmed(); set => Arm(value); }
    public static bool SimuKCPUpDataFormatErrorServer { get => IsArmed(); set => Arm(value); }
    public static bool SimuKCPUpDataTypeErrorServer { get => IsArmed(); set => Arm(value); }

    /// <summary>A server can't open its socket.</summary>
    public static bool SimuUDPCreateExceptionServer { get => IsArmed(); set => Arm(value); }

    /// <summary>A server can't make a place for a new client.</summary>
    public static bool SimuProcessNewSessionExceptionServer { get => IsArmed(); set => Arm(value); }

    /// <summary>A datagram gets lost between a server's socket and the client's place there.</summary>
    public static bool SimuDispatchThreadExceptionServer { get => IsArmed(); set => Arm(value); }

    // These last until they are switched off.

    /// <summary>A datagram that means nothing comes before each that does.</summary>
    public static bool SimuUdpTrashPacketClient { get; set; }

    /// <inheritdoc cref="SimuUdpTrashPacketClient"/>
    public static bool SimuUdpTrashPacketServer { get; set; }

    /// <summary>Warns even of what is usual, such as clients that are gone.</summary>
    public static bool WarnEverySocketExceptionServer { get; set; }

    /// <summary>True once, when that fault was wanted.</summary>
    /// <param name="fault">The name of its switch.</param>
    internal static bool Happens(string fault)
    {
        if (!anyArmed)
            return false;
        lock (armed)
        {
            var happens = armed.Remove(fault);
            anyArmed = armed.Count > 0;
            return happens;
        }
    }

    /// <inheritdoc cref="Happens"/>
    internal static void Fail(string fault)
    {
        if (Happens(fault))
            throw new InvalidOperationException("模拟错误 " + fault);
    }

    private static bool IsArmed([CallerMemberName] string fault = "")
    {
        lock (armed)
            return armed.Contains(fault);
    }

    private static void Arm(bool on, [CallerMemberName] string fault = "")
    {
        lock (armed)
        {
            if (on)
                armed.Add(fault);
            else
                armed.Remove(fault);
            anyArmed = armed.Count > 0;
        }
    }

    // Settings of the other end, for programs that run one.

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
