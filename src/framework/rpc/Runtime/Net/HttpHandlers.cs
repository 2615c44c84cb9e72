using System.Net;

namespace KXFrameWork.Common;

/// <summary>What all requests of the framework are sent with: one cache of host addresses, one opinion of certificates.</summary>
public static class HttpHandlers
{
    /// <summary>Keeps its connections for a while, not for good: the host may move.</summary>
    public static SocketsHttpHandler Create()
    {
        var handler = new SocketsHttpHandler
        {
            AutomaticDecompression = DecompressionMethods.All,
            ConnectCallback = KXDNSCache.Connect,
            PooledConnectionLifetime = TimeSpan.FromMinutes(2),
        };
        Prepare(handler);
        return handler;
    }

    /// <summary>For who needs a handler of his own: whom it trusts, and which proxy it takes.</summary>
    public static void Prepare(SocketsHttpHandler handler)
    {
        TrustedCertificates.Apply(handler);
        handler.Proxy = new ProxyForOthers();
    }
}
