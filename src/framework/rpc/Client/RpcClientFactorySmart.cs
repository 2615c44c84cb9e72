namespace KXFrameWork.Rpc;

/// <summary>Makes clients from URLs like "signalr:http://10.0.0.1:10005", whose first part says which kind of link to use.</summary>
public static class RpcClientFactorySmart
{
    /// <summary>Filled while the program links, read afterwards.</summary>
    private static readonly Dictionary<string, Func<IRpcClientContext, string, IRpcClient>> factories = [];

    /// <param name="code">The first part of the URLs. Whatever the case here, they have it in small letters.</param>
    /// <param name="factory">Gets the rest of the URL.</param>
    public static void Register(string code, Func<IRpcClientContext, string, IRpcClient> factory) =>
        factories.Add(code.ToLowerInvariant(), factory);

    public static bool Support(string url) => factories.ContainsKey(Split(url).Scheme);

    // The client isn't connected yet. Without a context of its own it has a sample one.

    public static IRpcClient Create(IRpcClientContext context, string url)
    {
        var (scheme, rest) = Split(url);
        return factories.TryGetValue(scheme, out var factory)
            ? factory(context, rest)
            : throw new Exception("不支持的RPC协议[" + url + "]");
    }

    public static IRpcClient Create(string url) => Create(new DummyRpcClientContext(smart: false), url);
    public static IRpcClient CreateWithSmartRetry(string url) => Create(new DummyRpcClientContext(smart: true), url);

    // The client may have failed to connect: it tells.

    public static async Task<IRpcClient> ConnectAsync(IRpcClientContext context, string url)
    {
        var client = Create(context, url);
        await client.Connect().ConfigureAwait(false);
        return client;
    }

    public static Task<IRpcClient> ConnectAsync(string url) => ConnectAsync(new DummyRpcClientContext(smart: false), url);
    public static Task<IRpcClient> ConnectAsyncWithSmartRetry(string url) => ConnectAsync(new DummyRpcClientContext(smart: true), url);

    /// <summary>What to try in order to reach a server: its URL with each known address, or else what was given.</summary>
    public static List<(string? Source, string? Address, object? CreateArg)> TryResolveDNS(object? createArg, IKXLogger logger) =>
        createArg is string url && (url.StartsWithIgnoreCase("http://") || url.StartsWithIgnoreCase("https://"))
            ? KXDNSCache.TryResolveMulti(url, logger).ConvertAll(static one => (one.Source, one.Address, (object?)one.Url))
            : [(null, null, createArg)];

    private static (string Scheme, string Address) Split(string url) =>
        url.IndexOf(':') is var colon and >= 0 ? (url[..colon], url[(colon + 1)..]) : (url, "");
}
