/*
 * Holds the link's public face: calls from other threads are checked here, turned into inbox items
 * and carried out by the task that Connect starts. Connect works once. Send takes data while the
 * status is Connected, packs it with a sequence number and posts it. A close before the start is
 * kept in a flag under startGate; later ones go into the inbox. queuedSize counts the bytes
 * between Post and the link's task.
 */
using System.Text.Json;

namespace KXFrameWork.Net;

/// <summary>
/// The client's end of a link to a room server. Its users call it from any thread; what they want goes through the inbox to
/// the task that runs the link and calls all handlers.
/// </summary>
internal sealed partial class KCPClient : IPlayerLinkClientSync, IKXNetClientASync, IHasLinkLogs, IReportable
{
    private static readonly IKXLogger logger = KCPClientLoggers.MainCtrl;

    private readonly LinkInbox inbox = new();
    private readonly Lock startGate = new();
    private readonly List<PlayerLinkStatus> history = [];
    private bool started, stoppedBeforeStarted;
    private int connects;
    private int sequence = -1;
    private int queuedSize;

    public KCPClient(uint displayName, object? state, RecvDataHandler? recvData)
    {
        (DisplayName, State) = (displayName, state);
        RecvData += recvData;
        LazyIntervalSeconds = (uint)KCPGlobalOptions.MaxTimeNoData.TotalSeconds;
    }

    public event RecvDataHandler? RecvData;
    public event Action<IPlayerLink, PlayerLinkStatus>? Event;
    public event Action<IPlayerLinkClient, byte[], int, int>? RefusedEvent;

    public uint DisplayName { get; }
    public object? State { get; }
    public object? Secret => engine;
    public PlayerLinkStatus Status { get; private set; }
    public string ExitMessage { get; private set; } = "";
    public LinkLogs Logs { get; } = LinkLogs.Default();
    public PlayerLinkDebugInfoKCP DebugInfo { get; } = new() { CreatedTime = DateTime.UtcNow };
    PlayerLinkDebugInfo IPlayerLink.DebugInfo => DebugInfo;
    public BandWidthUsage TrashBW { get; } = new();
    public Task MainTask { get; private set; } = Task.CompletedTask;
    public string RemoteEndPointDisplayOnly { get; private set; } = "";
    /// <summary>
    /// Bytes, headers included, that wait in the inbox, held ones too, plus what the engine
    /// reports; before the engine exists that part is 0.
    /// </summary>
    public int SendingSize => Volatile.Read(ref queuedSize) + (engine?.SendingDataSize ?? 0);

    public string? ClientEndPoint { get; private set; }
    public string? ServerEndPoint => RemoteEndPointDisplayOnly;
    public byte ClientSessionId => localSession;
    public ushort ServerSessionId => remoteSession;
    public int LoopCount => loop;
    public int InstanceSeq => instance;
    public DateTime BirthDay => DebugInfo.ConnectTime;

    public string? RemoteURI { get; set; }
    public string? UserName { get; set; } = "NoName";
    public string? UsageDesc { get; set; } = "NoUsage";
    public string? KCPSumUploadHost { get; set; } = KCPGlobalOptions.KCPSumUploadHost;
    public Dictionary<string, string> KVDict { get; } = [];

    public uint LazyIntervalSeconds
    {
        get;
        // Math.Clamp throws when the minimum is above the maximum, so the minimum wins then: with
        // 5 and 3 the value becomes 5.
        set => field = Math.Clamp(
            value, KCPGlobalOptions.MinlazyIntervalSeconds,
            Math.Max(KCPGlobalOptions.MinlazyIntervalSeconds, KCPGlobalOptions.MaxlazyIntervalSeconds));
    }

    public string VerboseStatus => engine is null ? "NA" : JsonSerializer.Serialize(this.GetBasicSendRecv());

    public IEnumerable<PlayerLinkStatus> StatusHistory
    {
        get
        {
            // A copy, so callers can enumerate it while Enter adds a status.
            lock (history)
                return [.. history];
        }
    }

    public bool SuspendFlush
    {
        set => inbox.Suspended = value;
    }

    public void Connect(
        string serverEndPoint, byte localSessionId, byte[] handShakeData, Func<byte[], int, int, bool>? hv,
        Action<IPlayerLinkClient, PlayerLinkStatus>? onThreadExit)
    {
        // Counted atomically, so of two threads that race one throws. The count isn't taken back,
        // so an ended link can't connect again.
        Mini.ThrowIfFalse(Interlocked.Increment(ref connects) == 1, "KCPC{0} 只能连接一次".f0(DisplayName));
        MainTask = Task.Run(async () =>
        {
            await Run(serverEndPoint, localSessionId, handShakeData, hv);
            onThreadExit?.Invoke(this, Status);
        });
    }

    public Task RunAsync(string serverEndPoint, byte localSessionId, byte[] handShakeData, Func<byte[], int, int, bool>? hv)
    {
        Connect(serverEndPoint, localSessionId, handShakeData, hv, null);
        return MainTask;
    }

    /// <summary>
    /// True means that the message is queued, not that it arrived. The status can change right
    /// after the check; Post still returns false once the inbox is closed.
    /// </summary>
    public bool Send(byte[] data, int offset, int size, bool backGround, bool zip)
    {
        // Subtracting avoids the overflow that offset + size could have. With 100 bytes, offset 90
        // and size 20, 20 > 10 throws.
        if (data is null || offset < 0 || size < 0 || size > data.Length - offset)
            throw new ArgumentOutOfRangeException("data/offset/size不正确", innerException: null);
        if (Status != PlayerLinkStatus.Connected)
        {
            logger.Warn("C{0}不在连接状态，不可以发送数据。[{1}]", DisplayName, Status);
            return false;
        }
        // The other end takes a message without data for a broken one.
        if (size == 0)
            return false;
        if (size > KCPGlobalOptions.MaxAppSendSize)
        {
            // Callers are screens, which an exception would stop.
            logger.Error("KCP底层不建议发送超大数据: [{0}]>[{1}]", size, KCPGlobalOptions.MaxAppSendSize);
            return false;
        }
        DebugInfo.LastAppSendTime = DateTime.UtcNow;
        return Post(DataPackUtils.ConvertAppData2KCPUpData(
            KCPUpDataTypeTag.APP, data.AsSpan(offset, size), zip, NextSequence()));
    }

    public void CloseGracefully() => Close(LinkItemKind.Close);

    public void CloseForcefully(string reason)
    {
        logger.Debug("KCPC{0} CloseForcefully called. [{1}]", DisplayName, reason);
        Close(LinkItemKind.CloseForcefully);
    }

    /// <summary>
    /// Until Start sets started, the wish is just remembered, and Start then ends the link with
    /// StoppedBeforeStarted. This holds even for a close before Connect.
    /// </summary>
    private void Close(LinkItemKind how)
    {
        lock (startGate)
            if (!started)
            {
                stoppedBeforeStarted = true;
                return;
            }
        inbox.Post(how);
    }

    /// <summary>
    /// Goes from 65535 back to 0, as the counter runs on and the cast keeps its low 16 bits.
    /// </summary>
    private ushort NextSequence() => (ushort)Interlocked.Increment(ref sequence);

    private bool Post(SmartBuffer message)
    {
        // Read before the post, which gives the buffer away. It is also added before, or the
        // link's task could take the message and subtract first, and queuedSize would dip below
        // zero.
        var size = message.Size;
        Interlocked.Add(ref queuedSize, size);
        if (inbox.Post(LinkItemKind.Message, message))
            return true;
        Interlocked.Add(ref queuedSize, -size);
        return false;
    }
}
