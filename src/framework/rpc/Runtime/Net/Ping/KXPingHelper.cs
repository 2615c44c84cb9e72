using System.Net.NetworkInformation;
using System.Net.Sockets;

namespace MLib;

/// <summary>Finds out whether the device has a network, by pinging a host. Nothing here throws.</summary>
public static class KXPingHelper
{
    private const int TimeoutMS = 5000;
    private const int PayloadSize = 64;

    /// <summary>Blocks for up to 5 seconds, and as long as it takes to find the host's address.</summary>
    /// <param name="onCompleted">Gets whether the host is there, null when that can't be told, and a line about it.</param>
    public static void CheckNetStatus(Action<bool?, string> onCompleted, string host)
    {
        var (up, desc) = Check(host);
        onCompleted(up, desc);
    }

    /// <inheritdoc cref="CheckNetStatus"/>
    public static void CheckNetStatusEx(IKXLogger? logger, string host)
    {
        logger ??= DefaultLogger.One;
        var (up, desc) = Check(host);
        if (up == true)
            logger.Info("网络正常✓ {0}", desc);
        else
            logger.Warn(up == false ? "网络断开✗ {0}" : "网络未知？ {0}", desc);
    }

    /// <summary>Doesn't block.</summary>
    public static void CheckNetStatusExInPool(IKXLogger? logger, string host) =>
        KXThreadPool.QueueAction("NetChecker", logger, host, CheckNetStatusEx);

    /// <summary>What the socket said, if one is behind the failure; else what was wrong in the first place.</summary>
    public static string TryGetSocketExceptionMsg(Exception ex)
    {
        while (ex is not SocketException && ex.InnerException is { } inner)
            ex = inner;
        return ex is SocketException socket ? $"{socket.SocketErrorCode} {socket.Message}" : ex.Message;
    }

    /// <summary>Checks the way to a host with the platform's own ping.</summary>
    public static void TestUsingSysPing(string host)
    {
        try
        {
            using var ping = new Ping();
            var options = new PingOptions();
            var reply = ping.Send(host, TimeoutMS, Payload(), options);
            if (reply.Status == IPStatus.Success)
                Mini.Info(Describe(host, reply.Address, reply.RoundtripTime, options));
            else
                Mini.Warn($"{host} {reply.Status}");
        }
        catch (Exception e)
        {
            Mini.Error($"{host} {TryGetSocketExceptionMsg(e)}");
        }
    }

    public static void SelfTest(string host) => CheckNetStatusEx(FailBackLogger.Instance, host);

    /// <summary>With a host that should be there and one that can't be.</summary>
    public static void SelfTestEx()
    {
        SelfTest(AppConfigLoader.SafeLoadAppConfig("NetChecker.PublicHost", "example.com"));
        SelfTest(AppConfigLoader.SafeLoadAppConfig("NetChecker.MissingHost", "missing.invalid"));
    }

    private static (bool? Up, string Desc) Check(string host)
    {
        try
        {
            var reply = new KXPing().Send(host, TimeoutMS, Payload());
            return reply.Status == IPStatus.Success
                ? (true, Describe(host, reply.Address, reply.RoundtripTime, reply.Options))
                : (false, $"{host} {reply.Status}");
        }
        catch (Exception e)
        {
            return (e is NotSupportedException ? null : false, $"{host} {TryGetSocketExceptionMsg(e)}");
        }
    }

    private static string Describe(string host, object? address, long ms, PingOptions? options) =>
        $"{host} {address} RTT[{ms}] TTL[{options?.Ttl}]";

    private static byte[] Payload()
    {
        var payload = new byte[PayloadSize];
        Random.Shared.NextBytes(payload);
        return payload;
    }
}
