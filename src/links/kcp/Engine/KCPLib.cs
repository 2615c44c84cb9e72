namespace KXFrameWork.Net;

/// <summary>
/// One end of a link that is reliable over datagrams: messages go in, datagrams come out, and the other way round; each
/// message arrives once and in order. Nothing happens by itself: the owner hands in what arrives, calls
/// <see cref="Update"/> when something changed and at the time that it was told, all from one thread at a time.
/// </summary>
public sealed partial class KCPLib : IDisposable
{
    /// <summary>In place of a time: nothing is planned.</summary>
    public const uint Never = uint.MaxValue;

    /// <summary>What a datagram carries besides segments.</summary>
    public const int KCP_OVER_UDP_EXTRA_HEADER_MAX_SIZE = 11;

    /// <summary>Passes everywhere.</summary>
    public const int UDP_PACKET_PAYLOAD_MAX_SIZE_DEFAULT = 508;

    /// <summary>What fits into a frame of the local network.</summary>
    public const int LargestDatagram = 1472;

    private const int IdleSegments = 128;

    private static int alive;

    private readonly bool clientSide;
    private readonly Func<uint> clock;
    private readonly DatagramWriter writer;
    private readonly SimpleObjectPool<Segment> segments =
        new(IdleSegments, static () => new(), static segment => segment.Clear());

    private uint now, loop;
    private bool disposed;

    /// <param name="clockBaseDT">When the link was born; both ends count their time from there.</param>
    public KCPLib(DateTime clockBaseDT, bool clientSide, KCPOutput output)
        : this(ClockFrom(clockBaseDT), clientSide, output) { }

    /// <param name="clock">Milliseconds.</param>
    public KCPLib(Func<uint> clock, bool clientSide, KCPOutput output)
    {
        this.clock = clock;
        this.clientSide = clientSide;
        writer = new(output);
        Interlocked.Increment(ref alive);
        IncUDPPacketMTUTo(UDP_PACKET_PAYLOAD_MAX_SIZE_DEFAULT);
        now = clock();
    }

    public uint IClock => clock();

    /// <summary>Notes each segment, when somebody wants to look at them later.</summary>
    public LinkLogs? Logs { get; init; }

    public SegmentCounters Counters { get; } = new();
    public bool IsClient => clientSide;

    /// <summary>Of the whole process.</summary>
    public static int Alive => Volatile.Read(ref alive);

    /// <summary>The most bytes of segments in a datagram.</summary>
    public int MTU => writer.Capacity;

    /// <summary>The most bytes of a message in a segment.</summary>
    public int MSS => MTU - SegmentHeader.Size;

    public int UDPMTU => MTU + KCP_OVER_UDP_EXTRA_HEADER_MAX_SIZE;

    /// <summary>Larger datagrams from now on. They never become smaller, nor larger than any network takes.</summary>
    public void IncUDPPacketMTUTo(int mtu)
    {
        if (mtu > UDPMTU && mtu <= LargestDatagram)
            writer.Grow(mtu - KCP_OVER_UDP_EXTRA_HEADER_MAX_SIZE);
    }

    public void NoDelay(bool nodelay, uint flushInterval, uint fastResend, bool noCogWin)
    {
        slowTimeouts = !nodelay;
        roundTrips.ShortestTimeout = nodelay ? 30u : 100u;
        this.flushInterval = flushInterval;
        this.fastResend = fastResend == 0 ? Never : fastResend;
        congestion = noCogWin ? null : congestion ?? new();
    }

    /// <summary>How many segments may be under way, and how many may wait here. Zero changes nothing.</summary>
    public void WndSize(int sndwnd, int rcvwnd)
    {
        if (sndwnd > 0)
            sendWindow = (uint)sndwnd;
        // The largest message has to fit in, or the link stands still for good.
        if (rcvwnd > 0)
            receiveWindow = Math.Clamp(rcvwnd, MostFragments + 1, ushort.MaxValue);
    }

    public void Dispose()
    {
        if (disposed)
            return;
        disposed = true;
        Interlocked.Decrement(ref alive);
        foreach (var segment in sendQueue.Concat(underWay).Concat(early).Concat(received))
            segment.Clear();
        sendQueue.Clear();
        underWay.Clear();
        early.Clear();
        received.Clear();
        writer.Dispose();
        SndQueueLowEvent.Set(forceContinueAsync: true);
    }

    private static Func<uint> ClockFrom(DateTime birth)
    {
        var shared = new ClockFromSameDTUTC(birth);
        return () => unchecked((uint)shared.LClock);
    }

    private void Enter()
    {
        if (disposed)
            throw new Exception("KCPLib已经Dispose");
        now = clock();
    }
}
