namespace KXFrameWork.Net;

/// <summary>
/// One end of a link that is reliable over datagrams: messages go in, datagrams come out, and the other way round; each
/// message arrives once and in order. Nothing happens by itself: the owner hands in what arrives, calls
/// <see cref="Update"/> when something changed and at the time that it was told, all from one thread at a time.
/// </summary>
public partial class KCPLib : IDisposable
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

    private static readonly IKXLogger serverLogger = KXLogManager.GetLogger("KCPSL0");

    private readonly IKXLogger logger;
    private readonly Func<long> clock;

    // Each has one job; together they are the engine.
    private readonly CInputHelper InputHelper;
    private readonly CSendHelper SendHelper;
    private readonly CCogWinHelper CogWinHeler;
    private readonly CRTOHelper RTOHelper;
    private readonly CProbehelper Probehelper;
    private readonly CCmdHelper CmdHelper;
    private readonly COutputHelper OutputHelper;
    private readonly CSegPool SegPool;

    private bool disposed;

    /// <param name="clockBaseDT">When the link was born; both ends count their time from there.</param>
    public KCPLib(DateTime clockBaseDT, bool clientSide, KCPOutput output) : this(ClockFrom(clockBaseDT), clientSide, output) { }

    /// <param name="clock">Milliseconds.</param>
    public KCPLib(Func<long> clock, bool clientSide, KCPOutput output)
    {
        this.clock = clock;
        ClientSide = clientSide;
        logger = clientSide ? KCPClientLoggers.MainCtrl : serverLogger;
        KCPRunningInfoGlobal.Instance.Add(1);
        (InputHelper, SendHelper, CogWinHeler, RTOHelper) = (new(this), new(this), new(this), new(this));
        (Probehelper, CmdHelper, OutputHelper, SegPool) = (new(this), new(this), new(this, output), new(this));
        IncUDPPacketMTUTo(UDP_PACKET_PAYLOAD_MAX_SIZE_DEFAULT);
        Current = IClock;
    }

    /// <summary>The client says how large datagrams may be, the server follows.</summary>
    public bool ClientSide { get; }
    public bool ServerSide => !ClientSide;

    /// <summary>Names the link in traces.</summary>
    public uint DisplayName { get; set; }

    /// <summary>Milliseconds since the link was born. After 49 days they begin anew.</summary>
    public uint IClock => unchecked((uint)clock());

    /// <summary><see cref="IClock"/> when the engine was last called; everything that it does in a call happens then.</summary>
    public uint Current { get; private set; }

    /// <summary>The round of its owner, for the logs.</summary>
    public int LoopNo { get; set; }

    public DateTime StartTime { get; } = DateTime.UtcNow;

    /// <summary>The most bytes of segments in a datagram.</summary>
    public int MTU { get; private set; }

    /// <summary>The most bytes of a message in a segment.</summary>
    public int MSS => MTU - IKCP_OVERHEAD;

    public int UDPMTU => MTU + KCP_OVER_UDP_EXTRA_HEADER_MAX_SIZE;

    /// <summary>How long acknowledgements may wait for others.</summary>
    public uint ACKFlushInterval { get; set; }

    /// <summary>Messages are sent again no sooner than that after they could have been acknowledged.</summary>
    public uint FlushInterval { get; set; } = IKCP_INTERVAL_DEFAULT;

    /// <summary>As much as the windows allow is under way, however many segments get lost.</summary>
    public bool DisableCogWin { get; set; }

    /// <summary>A time of <see cref="IClock"/>, not more than 24 days away, as milliseconds since the link was born.</summary>
    public long LClock(uint iclock)
    {
        var now = clock();
        return now + unchecked((int)(iclock - (uint)now));
    }

    public void NoDelay(bool nodelay, uint flushInterval, uint fastResend, bool noCogWin)
    {
        SendHelper.NoDelayOption = nodelay;
        RTOHelper.RX_MinRTO = nodelay ? IKCP_RTO_NDL : IKCP_RTO_MIN;
        FlushInterval = flushInterval;
        SendHelper.FastResend = fastResend == 0 ? Never : fastResend;
        DisableCogWin = noCogWin;
    }

    /// <summary>How many segments may be under way, and how many may wait here. Zero changes nothing.</summary>
    public void WndSize(int sndwnd, int rcvwnd)
    {
        if (sndwnd > 0)
            SendHelper.SndWinUpLimit = sndwnd;
        // The largest message has to fit in, or the link stands still for good.
        if (rcvwnd > 0)
            InputHelper.RcvWinUpLimit = Math.Clamp(rcvwnd, MostFragments + 1, ushort.MaxValue);
    }

    /// <summary>Larger datagrams from now on. They never become smaller, nor larger than any network takes.</summary>
    public void IncUDPPacketMTUTo(int mtu)
    {
        if (mtu <= UDPMTU || mtu > KXUDPPingHelperConfig.MTUPeekEnd)
            return;
        if (logger.IsDebugEnabled && MTU == 0)
            logger.Debug("UDPMTU 初始值: {0}.", mtu);
        else if (logger.IsDebugEnabled)
            logger.Debug("UDPMTU {0} ↑ {1} @[{2:0.000}]秒.", UDPMTU, mtu, (DateTime.UtcNow - StartTime).TotalSeconds);
        MTU = mtu - KCP_OVER_UDP_EXTRA_HEADER_MAX_SIZE;
        OutputHelper.Resize();
    }

    /// <summary>As the client says in its commands.</summary>
    private void TryIncUDPPacketMTUToIfServerSide(int mtu)
    {
        if (ServerSide)
            IncUDPPacketMTUTo(mtu);
    }

    /// <summary>The segments of a datagram.</summary>
    /// <param name="udpSeq">The datagram's number, for the logs.</param>
    /// <exception cref="DataInvalidException">Something else came; the segments before it count.</exception>
    public virtual void Input(ReadOnlySpan<byte> data, uint udpSeq = 0)
    {
        Enter();
        InputHelper.Input(data, udpSeq);
    }

    /// <summary>The size of the next message, or -1.</summary>
    public int PeekSize() => InputHelper.PeekSize();

    /// <summary>The size of the message that is read; -1 when none waits, -2 when a part of it is missing.</summary>
    public int Recv(Span<byte> buffer)
    {
        Enter();
        return InputHelper.Recv(buffer);
    }

    /// <summary>Takes a message; the next <see cref="Update"/> sends it.</summary>
    public void Send(ReadOnlySpan<byte> message, ushort appDataSeq)
    {
        Enter();
        SendHelper.Send(message, appDataSeq);
    }

    /// <summary>Sends what is due.</summary>
    /// <param name="nextFlushTime">When to call again, unless something happens before; or <see cref="Never"/>.</param>
    /// <returns>False when nothing was due.</returns>
    public virtual bool Update(out uint nextFlushTime) => TryFlush(force: false, out nextFlushTime);

    /// <inheritdoc cref="Update"/>
    /// <param name="force">Also what could wait for more.</param>
    public bool TryFlush(bool force, out uint nextFlushTime)
    {
        Enter();
        nextFlushTime = NextFlush;
        if (!force && nextFlushTime > Current)
            return false;
        CmdHelper.TryOutputAllCmds();
        SendHelper.TryMoveSendSegFromQueueToBuf();
        SendHelper.TryOutputSendBuffer();
        OutputHelper.Flush();
        LastFlush = Current;
        nextFlushTime = NextFlush;
        return true;
    }

    /// <summary>When <see cref="Update"/> will have something to do.</summary>
    public uint Check()
    {
        Current = IClock;
        return NextFlush;
    }

    /// <summary>Nothing waits for the other end, nor does it wait for anything from here.</summary>
    public bool Idle() => Check() > Current && WaitSndEx == 0;

    public void Dispose()
    {
        if (disposed)
            return;
        disposed = true;
        KCPRunningInfoGlobal.Instance.Add(-1);
        InputHelper.Dispose();
        SendHelper.Dispose();
        OutputHelper.Dispose();
        WakeSenders();
        GC.SuppressFinalize(this);
    }

    private static Func<long> ClockFrom(DateTime birth)
    {
        var shared = new ClockFromSameDTUTC(birth);
        return () => shared.LClock;
    }

    private void Enter()
    {
        if (disposed)
            throw new Exception("KCPLib已经Dispose");
        Current = IClock;
    }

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

    // For owners that would send more than the link takes: they can wait until some of it has left. From any thread.

    /// <summary>With the size of each segment that has arrived, on the thread that runs the engine.</summary>
    public event Action<int>? OnDataRemovedFromSndBuf;

    /// <summary>Below it the queue is low, in bytes.</summary>
    public int SndQueueLowEventThreshold { get; set; } = int.MinValue;

    // Given each time that the queue becomes shorter while it is low, and at the end. One thread waits for the first.
    public AutoResetEvent SndQueueLowEvent { get; } = new(false);
    public AsyncAutoResetEvent SndQueueLowEventAsync { get; } = new(false);

    // Given each time that the queue becomes shorter, when somebody wants them, and at the end.
    public AutoResetEvent SndQueueShortened { get; } = new(false);
    public AsyncAutoResetEvent SndQueueShortenedAsync { get; } = new(false);
    public bool EnableSndQueueShortenedEvent { get; set; }
    public bool EnableSndQueueShortenedEventAsync { get; set; }

    /// <summary>The best size for messages of which there are many: they fill their last segment.</summary>
    public int GoodStreamBatchSize => KCPGlobalOptions.MaxAppSendSize / MSS * MSS - DataPackUtils.KCPUPDATA_PACK_ADDED_SIZE;

    private void OnSndQueueShorteded()
    {
        if (EnableSndQueueShortenedEvent)
            SndQueueShortened.Set();
        if (EnableSndQueueShortenedEventAsync)
            SndQueueShortenedAsync.Set(forceContinueAsync: true);
        if (SndQueueDataSize >= SndQueueLowEventThreshold)
            return;
        SndQueueLowEvent.Set();
        SndQueueLowEventAsync.Set(forceContinueAsync: true);
    }

    /// <summary>Nobody should wait for an engine that is gone, so the events stay.</summary>
    private void WakeSenders()
    {
        SndQueueLowEvent.Set();
        SndQueueShortened.Set();
        SndQueueLowEventAsync.Set(forceContinueAsync: true);
        SndQueueShortenedAsync.Set(forceContinueAsync: true);
    }

    /// <summary>Does one of the engine's jobs.</summary>
    private abstract class Helper(KCPLib context)
    {
        protected readonly KCPLib Context = context;
    }
}

/// <summary>Sends the segments of one datagram. They are only there during the call.</summary>
/// <param name="number">Of the datagram, from 0.</param>
public delegate void KCPOutput(uint number, ReadOnlySpan<byte> segments);

/// <summary>The other end sent bytes that are no segments.</summary>
public sealed class DataInvalidException(string message) : Exception(message);
