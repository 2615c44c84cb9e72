using System.Diagnostics;
using System.Globalization;
using System.Net;
using System.Net.Sockets;

namespace KXFrameWork.Net;

/// <summary>
/// Looks for the largest datagram that reaches a server: sends pings of a few sizes at a time; those that come back passed.
/// </summary>
internal sealed class KXUDPPingHelper
{
    private const int RetryCount = 2;

    /// <summary>How long a ping may take, in milliseconds.</summary>
    private const int Timedout = 400;

    /// <summary>How many sizes are tried at a time.</summary>
    private const int ParLevel = 3;

    private static readonly IKXLogger _Logger = KXLogManager.GetLogger("UDPPing");

    /// <summary>The size that the link before found, where the next one starts to look. Zero: none. Sizes are even.</summary>
    private static int _LastSavedMTU = (KXUDPPingHelperConfig.LoadLastMTU?.Invoke(0) ?? 0) & ~1;

    private readonly string server;
    private readonly Func<int, bool> ping;
    private readonly TimeSpan patience;
    private readonly PingSocket? socket;
    private readonly CancellationTokenSource stopping = new();
    private readonly SemaphoreSlim answered = new(0);
    private readonly HashSet<int> asked = [];
    private int started;

    // Sizes that pass are even. What can't pass starts at the upper bound, which is odd.
    private int _BelowMTU = KXUDPPingHelperConfig.MinMTU;
    private int _AboveMTU = KXUDPPingHelperConfig.MaxMTU + 1;

    /// <param name="replyEndpoint">The link, as the server sees it: its own socket gets the answers.</param>
    public KXUDPPingHelper(string serverEndPoint, string replyEndpoint)
        : this(serverEndPoint, static _ => false, TimeSpan.FromMilliseconds(Timedout))
    {
        // Without an address to answer to, nothing can be found.
        if (NetUtilsG.CreateIPEndPoint(replyEndpoint, noThrow: true) is { } replyTo)
            ping = (socket = new(NetUtilsG.CreateIPEndPoint(serverEndPoint)!, replyTo)).Ping;
    }

    /// <param name="ping">Sends a ping of that size; false when the machine itself refuses it as too long.</param>
    internal KXUDPPingHelper(string server, Func<int, bool> ping, TimeSpan patience) =>
        (this.server, this.ping, this.patience) = (server, ping, patience);

    /// <summary>With the size that was found. A search that was stopped finds none.</summary>
    public event Action<int>? Completed;

    /// <summary>Starts to search, once.</summary>
    public void DoWork()
    {
        if (Interlocked.Exchange(ref started, 1) == 0)
            Task.Run(Search);
    }

    public void Stop() => stopping.Cancel();

    /// <returns>False when nobody asked for that size.</returns>
    public bool OnPong(int size)
    {
        lock (asked)
        {
            if (stopping.IsCancellationRequested || !asked.Contains(size))
                return false;
            if (_Logger.IsTraceEnabled)
                _Logger.Trace("Pong <<< [{0}] {1}{2}", server, size, size > _BelowMTU ? "★" : "");
            _BelowMTU = Math.Max(_BelowMTU, size);
        }
        answered.Release();
        return true;
    }

    private async Task Search()
    {
        using var _ = socket;
        var time = Stopwatch.GetTimestamp();
        _Logger.Debug(
            "Started by User. [{0}] 上次MTU [{1}], [{2}, {3})", server, _LastSavedMTU == 0 ? "NA" : _LastSavedMTU, _BelowMTU, _AboveMTU);
        try
        {
            for (var first = _LastSavedMTU; _AboveMTU - _BelowMTU >= 3; first = 0)
                await Try(NextSizes(first)).ConfigureAwait(false);
        }
        catch (OperationCanceledException)
        {
            _Logger.Debug("Stopped by User. [{0}]", server);
            return;
        }
        catch (Exception e)
        {
            _Logger.Error(e, "KXUDPPingHelper运行异常");
            return;
        }
        _Logger.Debug("MTU [{0}] = {1} 耗时[{2:0.000}秒]", server, _BelowMTU, Stopwatch.GetElapsedTime(time).TotalSeconds);
        _LastSavedMTU = _BelowMTU;
        KXUDPPingHelperConfig.SaveLastMTU?.Invoke(_BelowMTU);
        Completed?.Invoke(_BelowMTU);
    }

    private SortedSet<int> NextSizes(int first)
    {
        var sizes = new SortedSet<int>();
        if (first > _BelowMTU && first < _AboveMTU)
            sizes.Add(first);
        if (first > 0 && first + 2 < _AboveMTU)
            sizes.Add(first + 2);
        var parts = ParLevel - sizes.Count;
        for (var i = 1; i <= parts; i++)
            if ((_BelowMTU + (_AboveMTU - _BelowMTU - 1) * i / parts & ~1) is var size && size > _BelowMTU)
                sizes.Add(size);
        return sizes;
    }

    private async Task Try(SortedSet<int> sizes)
    {
        var time = Stopwatch.GetTimestamp();
        if (_Logger.IsTraceEnabled)
            _Logger.Trace("》》》Batched Ping [{0}] with {1}", server, string.Join(", ", sizes));
        for (var tried = 0; tried < RetryCount && _BelowMTU < sizes.Max; tried++)
            await TryInner(sizes, tried).ConfigureAwait(false);
        // What stayed unanswered, or couldn't even leave, doesn't pass.
        if (sizes.Where(size => size > _BelowMTU).Order().FirstOrDefault() is > 0 and var lost)
            _AboveMTU = lost - 1;
        _Logger.Trace("Batched Using [{0}ms]", (long)Stopwatch.GetElapsedTime(time).TotalMilliseconds);
    }

    private async Task TryInner(SortedSet<int> sizes, int tried)
    {
        var largest = 0;
        foreach (var size in sizes.Where(size => size > _BelowMTU))
        {
            stopping.Token.ThrowIfCancellationRequested();
            lock (asked)
                asked.Add(size);
            _Logger.Trace("Ping >>> [{0}] with {1} #{2}", server, size, tried);
            if (!ping(size))
            {
                _Logger.Warn("Ping >>> [{0}] with {1} #{2} Error[MessageSize]", server, size, tried);
                break;
            }
            largest = size;
        }
        for (var until = Stopwatch.GetTimestamp() + patience.Ticks * Stopwatch.Frequency / TimeSpan.TicksPerSecond;
             _BelowMTU < largest && Stopwatch.GetElapsedTime(Stopwatch.GetTimestamp(), until) is { Ticks: > 0 } left;)
            await answered.WaitAsync(left, stopping.Token).ConfigureAwait(false);
    }
}

/// <summary>Remembers how large datagrams may be, from one start of the program to the next.</summary>
public static class KXUDPPingHelperConfig
{
    // What passes everywhere, and what fits into a frame of the local network.
    public const int MTUPeekStart = KCPLib.UDP_PACKET_PAYLOAD_MAX_SIZE_DEFAULT;
    public const int MTUPeekEnd = 1472;

    /// <summary>The smallest datagram that anybody tries.</summary>
    public static int MinMTU { get; set => field = Passable(value); } = MTUPeekStart;

    /// <summary>The largest one.</summary>
    public static int MaxMTU { get; set => field = Passable(value); } = MTUPeekEnd;

    public static Action<int>? SaveLastMTU { get; set; }

    /// <summary>Gets what to return when nothing is remembered.</summary>
    public static Func<int, int>? LoadLastMTU { get; set; }

    /// <summary>The nearest size, an even one, that may reach a server.</summary>
    public static int Passable(int size) => Math.Clamp(size & ~1, MTUPeekStart, MTUPeekEnd);
}

/// <summary>Keeps the size of datagrams in a file. Without it the next link looks again, so no failure matters.</summary>
[KXInitOnBoot(1024), KXExcludeFromScan]
public static class KXUDPPingHelperSetup
{
    private static string FilePath => PlatformAware.InTemp("KXUDPPingHelperConfig.LastMTU.txt");

    public static bool Enable_IceBind() => Solo<IUDPPingHelperArgs>.One?.EnableUPPingHelper == true && Solo<IKXApplication>.One?.Playing == true;

    public static void IceBind()
    {
        KXUDPPingHelperConfig.LoadLastMTU = static otherwise =>
        {
            try
            {
                return File.Exists(FilePath) && int.TryParse(File.ReadAllText(FilePath), CultureInfo.InvariantCulture, out var size) ? size : otherwise;
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                return otherwise;
            }
        };
        KXUDPPingHelperConfig.SaveLastMTU = static size =>
        {
            try
            {
                Directory.CreateDirectory(Path.GetDirectoryName(FilePath)!);
                File.WriteAllText(FilePath, size.ToString(CultureInfo.InvariantCulture));
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException) { }
        };
    }
}

/// <summary>Sends pings that nobody on the way may cut.</summary>
/// <param name="replyTo">Who gets the answers.</param>
internal sealed class PingSocket : IDisposable
{
    private readonly IPEndPoint replyTo;
    private readonly Socket socket;

    public PingSocket(IPEndPoint server, IPEndPoint replyTo)
    {
        this.replyTo = replyTo;
        socket = new(server.AddressFamily, SocketType.Dgram, ProtocolType.Udp);
        // Only the older protocol has this; the newer never cuts datagrams on their way.
        if (server.AddressFamily == AddressFamily.InterNetwork)
            socket.DontFragment = true;
        KCPGlobalOptions.DisableUDP_CONN_RESET(socket);
        socket.Connect(server);
    }

    /// <returns>False when the machine itself refuses it as too long.</returns>
    public bool Ping(int size)
    {
        var filler = new byte[size - DataPackUtils.UDP_PAYLOAD_OFFSET];
        // What can be compressed could pass where other data of that size doesn't.
        Random.Shared.NextBytes(filler);
        using var datagram = DataPackUtils.PackUDPPing(Random.Shared, replyTo, filler);
        try
        {
            socket.Send(datagram.Data.AsSpan(0, size));
        }
        catch (SocketException e)
        {
            return e.SocketErrorCode != SocketError.MessageSize;
        }
        return true;
    }

    public void Dispose() => socket.Dispose();
}
