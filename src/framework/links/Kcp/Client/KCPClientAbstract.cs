using System.Net.Sockets;
using System.Text.Encodings.Web;
using System.Text.Json;

namespace KXFrameWork.Net;

/// <summary>
/// The client's end of a link to a room server. Its users call it from any thread; what they want goes through a queue to the one
/// context that runs the link and calls all handlers. What ends in _MT happens there. Who derives from this provides that context.
/// </summary>
internal abstract partial class KCPClientAbstract : IPlayerLinkClient, IHasLinkLogs, IReportable
{
    protected static readonly IKXLogger logger = KCPClientLoggers.MainCtrl;

    private static readonly JsonSerializerOptions forPeople = new() { WriteIndented = true, Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };
    private static int lastInstance = -1;

    private readonly BatchSendHeler batch;
    private readonly Lock startGate = new();
    private readonly List<PlayerLinkStatus> history = [];
    private readonly bool traceMe;
    private bool started, stoppedBeforeStarted;
    private int sequence = -1;
    private int queuedHereSize;

    /// <param name="traceMe">Logs all about this link, on both ends.</param>
    /// <param name="sendQueue">Wakes whoever runs the link.</param>
    protected KCPClientAbstract(
        uint displayName, bool traceMe, LinkLogs logs, object? state, RecvDataHandler? recvData, SwitchQueue<SmartBufferEx<KCPSBState>> sendQueue)
    {
        (DisplayName, Logs, State, SendQueue) = (displayName, logs, state, sendQueue);
        this.traceMe = traceMe || KXRuntimeOptions.Has("TraceMe_KCPClient");
        batch = new(sendQueue);
        RecvData += recvData;
        LazyIntervalSeconds = (uint)KCPGlobalOptions.MaxTimeNoData.TotalSeconds;
    }

    public event RecvDataHandler? RecvData;
    public event Action<IPlayerLink, PlayerLinkStatus>? Event;
    public event Action<IPlayerLinkClient, byte[], int, int>? RefusedEvent;

    public uint DisplayName { get; }
    public object? State { get; }
    public object? Secret => Kcp;
    public PlayerLinkStatus Status { get; private set; }
    public string ExitMessage { get; private set; } = "";
    public LinkLogs Logs { get; }
    public PlayerLinkDebugInfoKCP DebugInfoKCP { get; } = new() { CreatedTime = DateTime.UtcNow };
    public PlayerLinkDebugInfo DebugInfo => DebugInfoKCP;
    public BandWidthUsage TrashBW { get; } = new();
    public string RemoteEndPointDisplayOnly => ServerEndPoint ?? "";
    public int SendingSize => Volatile.Read(ref queuedHereSize) + (Kcp?.SendingDataSize ?? 0);

    public string? ClientEndPoint { get; private set; }
    public string? ServerEndPoint { get; private set; }
    public byte ClientSessionId { get; private set; }
    public ushort ServerSessionId { get; private set; }
    public int LoopCount { get; private set; }
    public int InstanceSeq { get; } = Interlocked.Increment(ref lastInstance);
    public DateTime BirthDay => DebugInfo.ConnectTime;

    public string? RemoteURI { get; set; }
    public string? UserName { get; set; } = "NoName";
    public string? UsageDesc { get; set; } = "NoUsage";
    public string? KCPSumUploadHost { get; set; } = KCPGlobalOptions.KCPSumUploadHost;
    public Dictionary<string, string> KVDict { get; } = [];

    public uint LazyIntervalSeconds
    {
        get;
        set => field = Math.Clamp(
            value, KCPGlobalOptions.MinlazyIntervalSeconds,
            Math.Max(KCPGlobalOptions.MinlazyIntervalSeconds, KCPGlobalOptions.MaxlazyIntervalSeconds));
    }

    public string VerboseStatus => Kcp is null ? "NA" : JsonSerializer.Serialize(
        KCPRunReportCore.Clone<KCPRunReportCore>(KCPRunReportFiller.GetKCPRunReport(this)), forPeople);

    public IEnumerable<PlayerLinkStatus> StatusHistory
    {
        get
        {
            lock (history)
                return [.. history];
        }
    }

    public bool SuspendFlush
    {
        set
        {
            if (NeedTrace(logger))
                logger.Trace("KCPC{0} APP BatchedSend{1}", DisplayName, value ? "Begin" : "End");
            batch.BatchActive = value;
        }
    }

    /// <summary>What other threads want of the link, and what the server sent.</summary>
    protected SwitchQueue<SmartBufferEx<KCPSBState>> SendQueue { get; }

    /// <summary>Tells in logs how the link is run.</summary>
    protected abstract string TypeDisplay { get; }

    public bool Send(byte[] data, int offset, int size, bool backGround, bool zip)
    {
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
        var message = DataPackUtils.ConvertAppData2KCPUpData(KCPUpDataTypeTag.APP, data.AsSpan(offset, size), zip, NextSequence(), Logs.ZipLog);
        LogSend(message, "APPCF");
        return DoSendToKCP_APPTHREAD(message);
    }

    public void CloseGracefully()
    {
        logger.Debug("KCPC{0} CloseGracefully called.", DisplayName);
        Close(KCPSigals.PoliteCloseSignal);
    }

    public void CloseForcefully(string reason)
    {
        logger.Debug("KCPC{0} CloseForcefully called. [{1}]", DisplayName, reason);
        Close(KCPSigals.RuteCloseSignal);
    }

    /// <summary>Hands a message or a signal over, from any thread.</summary>
    /// <returns>False when the link has ended.</returns>
    protected bool DoSendToKCP_APPTHREAD(SmartBufferEx<KCPSBState> sb)
    {
        var size = sb.Size;
        Interlocked.Add(ref queuedHereSize, size);
        // Never inside this call: the caller may hold what handlers want. Messages that were sent before a signal still go.
        if (batch.Send(sb, forceAsync: true, forceFlush: sb.State.Direction == KCPDataDirection.SIGNAL))
            return true;
        Interlocked.Add(ref queuedHereSize, -size);
        Release(sb);
        return false;
    }

    internal static void Release(SmartBufferEx<KCPSBState> sb)
    {
        // Signals belong to all links.
        if (sb.State.Direction != KCPDataDirection.SIGNAL)
            KCPSBPools.SmartReturn(sb);
    }

    private void Close(SmartBufferEx<KCPSBState> how)
    {
        lock (startGate)
            if (!started)
            {
                stoppedBeforeStarted = true;
                return;
            }
        DoSendToKCP_APPTHREAD(how);
    }

    private ushort NextSequence() => (ushort)Interlocked.Increment(ref sequence);

    private void InvokeEvent_MT(PlayerLinkStatus newStat)
    {
        Status = newStat;
        lock (history)
            history.Add(newStat);
        try
        {
            Event?.Invoke(this, newStat);
        }
        catch (Exception e)
        {
            // Who throws isn't called again.
            Event = null;
            if (!newStat.IsDead())
            {
                logger.Error(e, "调用Event [{0}] 回调出现异常，终止连接。", newStat);
                throw new ExitException(PlayerLinkStatus.CallbackException, "调用Event回调出现异常。", e);
            }
            logger.Error(e, "调用Event [{0}] 回调出现异常。", newStat);
            ExitMessage = "调用Event [{0}] 回调出现异常。原始退出消息：[{1}]".f0(newStat, ExitMessage);
            InvokeEvent_MT(PlayerLinkStatus.CallbackException);
        }
    }

    /// <summary>Ends the link. The first reason counts.</summary>
    protected void InvokeExitEvent_MT(PlayerLinkStatus newStatus, string message)
    {
        if (Status.IsDead())
        {
            logger.Warn("InvokeExitEvent_MT重入 C{0} {1} {2} omitted.", DisplayName, newStatus, message);
            return;
        }
        ExitMessage = message;
        CloseUDP();
        InvokeEvent_MT(newStatus);
    }

    /// <summary>Ends the link with an error.</summary>
    /// <param name="message">For errors that don't say how the link ends.</param>
    /// <param name="logged">What the log says, if that is something else.</param>
    protected void ProcessException_MT(Exception e, string message, string? logged = null)
    {
        if (e is ExitException exit)
        {
            InvokeExitEvent_MT(exit.Status, exit.Message);
            return;
        }
        if (e is SocketException error)
            logger.WarnOrError(!KCPGlobalOptions.LogNetErrorAsError, "[{0}:{1}] {2}", error.SocketErrorCode, error.Message, logged ?? message);
        else
            logger.Error(e, logged ?? message);
        InvokeExitEvent_MT(PlayerLinkStatus.InnerException, message);
    }
}
