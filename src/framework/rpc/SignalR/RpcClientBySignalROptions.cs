namespace KXFrameWork.Rpc.SignalR;

/// <summary>Hold for links that are made afterwards.</summary>
public static class RpcClientBySignalROptions
{
    private static readonly TimeSpan shortestPing = TimeSpan.FromSeconds(15);
    private static readonly TimeSpan shortestPingTimeout = TimeSpan.FromSeconds(30);

    /// <summary>Zero for no pings: then servers may drop a client that is silent. Otherwise at least 15 seconds.</summary>
    public static TimeSpan PingInterval
    {
        get;
        set => field = value <= TimeSpan.Zero ? TimeSpan.Zero : Max(value, shortestPing);
    } = KXRuntimeOptions.Has("SignalR_DisablePing", false) ? TimeSpan.Zero : shortestPing;

    /// <summary>How long a server may be silent; at least 30 seconds.</summary>
    public static TimeSpan PingTimeoutInterval { get; set => field = Max(value, shortestPingTimeout); } = shortestPingTimeout;

    /// <summary>For all that it takes to make a link, when it is set.</summary>
    public static TimeSpan ConnectTimeout { get; set; } = Timeout.InfiniteTimeSpan;

    /// <summary>For all that it takes to make a link while there is no <see cref="ConnectTimeout"/>; not for calls.</summary>
    public static TimeSpan HttpRequestTimeout { get; set; } = TimeSpan.FromSeconds(100);

    /// <summary>Opens their network connections. Nothing was said there when it returns.</summary>
    public static Func<SocketsHttpConnectionContext, CancellationToken, ValueTask<Stream>> Connect { get; set; } = KXDNSCache.Connect;

    public static void DisablePing() => PingInterval = TimeSpan.Zero;

    private static TimeSpan Max(TimeSpan one, TimeSpan other) => one > other ? one : other;
}
