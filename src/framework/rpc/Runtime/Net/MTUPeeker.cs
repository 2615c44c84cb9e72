using System.Net.NetworkInformation;

namespace KXFrameWork.Net;

/// <summary>Finds out how much fits into a packet to a host, by pings that grow until one is lost.</summary>
public static class MTUPeeker
{
    private const int Ttl = 128;

    private static readonly IKXLogger logger = KXLogManager.GetLogger("MTUPeeker");

    /// <param name="MTU">The most bytes that arrived.</param>
    /// <param name="RTT">Of that ping, in milliseconds.</param>
    public readonly record struct Result(int MTU, long RTT, int TTL)
    {
        public override string ToString() => $"MTU={MTU}, RTT={RTT}, TTL={TTL}";
    }

    /// <summary>Blocks, at worst for the time-out of all pings. The smallest size is taken for granted.</summary>
    /// <param name="timedout">For each ping, in milliseconds.</param>
    /// <param name="maxRetry">The most pings of a size.</param>
    public static Result Get(string remoteHost, int timedout, int maxRetry)
    {
        using var ping = new Ping();
        var options = new PingOptions(Ttl, dontFragment: true);
        return Get(remoteHost, maxRetry, size =>
        {
            var reply = ping.Send(remoteHost, timedout, new byte[size], options);
            return (reply.Status, reply.RoundtripTime, reply.Options?.Ttl ?? 0);
        });
    }

    internal static Result Get(string remoteHost, int maxRetry, Func<int, (IPStatus Status, long RTT, int TTL)> send)
    {
        var best = new Result(MTUConsts.PossibleMtu[0], 0, 0);
        foreach (var size in MTUConsts.PossibleMtu.AsSpan(1))
        {
            var reply = send(size);
            for (var sent = 1; reply.Status == IPStatus.TimedOut && sent < maxRetry; sent++)
                reply = send(size);
            if (reply.Status != IPStatus.Success)
            {
                logger.Debug("Ping {0} len[{1}]: Error [{2}]", remoteHost, size, reply.Status);
                break;
            }
            best = new(size, reply.RTT, reply.TTL);
            logger.Debug("Ping {0} len[{1}]: [{2}, TTL={3}, RTT={4}]", remoteHost, size, reply.Status, reply.TTL, reply.RTT);
        }
        return best;
    }
}

public static class MTUConsts
{
    public const int MaxUdpHeaderSize = 68;

    public static readonly int[] PossibleMtu = [576, 1232, 1410, 1460, 1472, 1492, 1500];
}
