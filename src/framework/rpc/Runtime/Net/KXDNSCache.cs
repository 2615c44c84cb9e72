using System.Net;
using System.Net.Sockets;

namespace MLib;

/// <summary>
/// Finds the addresses of hosts and remembers them, for the day when the resolver doesn't answer. A program can also name
/// an address itself, which is tried behind the one that was found.
/// </summary>
public static class KXDNSCache
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger("KXDNS");
    private static readonly Lock syncObj = new();
    private static readonly Dictionary<string, IPAddress> resolved = new(StringComparer.OrdinalIgnoreCase);
    private static readonly Dictionary<string, IPAddress> designated = new(StringComparer.OrdinalIgnoreCase);

    /// <summary>Names an address for a host. A blank one changes nothing.</summary>
    public static void Register(string host, string? ip, string reason)
    {
        if (ip.NullIfInvisiable() is null)
            return;
        try
        {
            Update(host, Resolve(ip!), reason, configured: true);
        }
        catch (Exception e)
        {
            throw new Exception("无法解析IP地址[" + ip + "]", e);
        }
    }

    /// <summary>As if the host had been resolved before: only asked when it can't be now.</summary>
    public static void RegisterDevOnly(string host, string? ip, string reason)
    {
        if (ip.NullIfInvisiable() is not null)
            Update(host, Resolve(ip!), reason, configured: false);
    }

    /// <param name="configured">Named by the program, not found by the resolver.</param>
    public static void Update(string host, IPAddress addr, string reason, bool configured)
    {
        lock (syncObj)
        {
            var known = configured ? designated : resolved;
            var label = configured ? "指定" : "解析";
            known.TryGetValue(host, out var old);
            if (addr.Equals(old))
                return;
            known[host] = addr;
            if (old is null)
                logger.Trace("{0} {1} {2} 来源[{3}] [指定{4}个, 解析{5}个]", label, host, addr, reason, designated.Count, resolved.Count);
            else
                logger.Debug("{0} {1} {2} 更新 {3} 来源[{4}] [指定{5}个, 解析{6}个]",
                    label, host, old, addr, reason, designated.Count, resolved.Count);
        }
    }

    /// <summary>
    /// One or two addresses, the best first, each with where it is from. Throws the resolver's error when there are none.
    /// This blocks while the resolver thinks.
    /// </summary>
    public static List<(IPAddress Address, string Source)> ResolveOrCached(string host) => ResolveOrCached(host, out _);

    /// <param name="all">What the resolver found, the first of it included.</param>
    private static List<(IPAddress Address, string Source)> ResolveOrCached(string host, out IPAddress[] all)
    {
        all = [];
        var found = new List<(IPAddress, string)>(2);
        Exception? failure = null;
        try
        {
            all = ResolveAll(host);
            var address = all[0];
            Update(host, address, "解析", configured: false);
            found.Add((address, "解析"));
        }
        catch (Exception e)
        {
            failure = e;
        }
        lock (syncObj)
        {
            if (failure is not null && resolved.TryGetValue(host, out var last))
                found.Add((last, "缓存"));
            if (designated.TryGetValue(host, out var named))
            {
                if (found is [var (first, _)] && first.Equals(named))
                    found[0] = (named, "解析/指定");
                else
                    found.Add((named, "指定"));
            }
        }
        return found.Count > 0 ? found : throw failure!;
    }

    /// <inheritdoc cref="ResolveOrCached"/>
    public static List<(string Address, string Source)> ResolveOrCachedB(string host) =>
        ResolveOrCached(host).ConvertAll(static one => (one.Address.ToString(), one.Source));

    /// <summary>
    /// A URL once for each address of its host, which stands in place of the name. With https the name stays: the certificate is for
    /// it, and <see cref="Connect"/> knows the addresses. A URL whose host nobody knows comes back alone.
    /// </summary>
    public static List<(string? Source, string? Address, string Url)> TryResolveMulti(string url, IKXLogger logger)
    {
        try
        {
            var uri = new Uri(url);
            var found = ResolveOrCachedB(uri.IdnHost);
            return uri.Scheme == Uri.UriSchemeHttps
                ? [(found[0].Source, found[0].Address, url)]
                : found.ConvertAll(one => ((string?)one.Source, (string?)one.Address, WithHost(url, uri, one.Address)));
        }
        catch (Exception e)
        {
            logger.Warn(e, "无法解析[" + url + "]");
            return [(null, null, url)];
        }
    }

    /// <inheritdoc cref="TryResolveMulti"/>
    public static List<string> TryResolveMultiSimple(string url, IKXLogger logger) =>
        TryResolveMulti(url, logger).ConvertAll(static one => one.Url);

    /// <summary>For handlers of HTTP clients, so that they use these addresses too.</summary>
    public static async ValueTask<Stream> Connect(SocketsHttpConnectionContext context, CancellationToken cancel)
    {
        var (host, port) = (context.DnsEndPoint.Host, context.DnsEndPoint.Port);
        var addresses = await Task.Run(() => AllOf(host), cancel).ConfigureAwait(false);
        for (var i = 0; ; i++)
        {
            var socket = new Socket(SocketType.Stream, ProtocolType.Tcp) { NoDelay = true };
            try
            {
                await socket.ConnectAsync(addresses[i], port, cancel).ConfigureAwait(false);
                return new NetworkStream(socket, ownsSocket: true);
            }
            catch (Exception e)
            {
                socket.Dispose();
                if (i + 1 == addresses.Count || e is OperationCanceledException)
                    throw;
            }
        }
    }

    /// <summary>The first may lead nowhere from here: behind it come all others, at last the remembered and the named one.</summary>
    private static List<IPAddress> AllOf(string host)
    {
        var best = ResolveOrCached(host, out var all);
        return [.. all.Union(best.ConvertAll(static one => one.Address))];
    }

    private static IPAddress Resolve(string host) => ResolveAll(host)[0];

    private static IPAddress[] ResolveAll(string host) =>
        Dns.GetHostAddresses(host) is { Length: > 0 } all ? all : throw new SocketException((int)SocketError.HostNotFound);

    private static string WithHost(string url, Uri uri, string address)
    {
        // The name as it was written: behind the scheme and a user, if there is one.
        var start = url.IndexOf("://", StringComparison.Ordinal) + 3;
        if (uri.UserInfo.Length > 0)
            start = url.IndexOf('@', start) + 1;
        var end = url[start] == '[' ? url.IndexOf(']', start) + 1 : url.AsSpan(start).IndexOfAny(":/?#\\") + start;
        return url[..start] + address.AddBracketsToIpV6If() + (end < start ? "" : url[end..]);
    }
}
