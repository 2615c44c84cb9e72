namespace KXFrameWork.Net;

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
