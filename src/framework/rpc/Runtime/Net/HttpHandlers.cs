using System.Net;
using System.Net.Security;
using System.Security.Cryptography.X509Certificates;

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

/// <summary>The player's proxy, if he has one. Calls to this machine never take it: it couldn't reach them, and has no business to know them.</summary>
internal sealed class ProxyForOthers : IWebProxy
{
    public ICredentials? Credentials
    {
        get => HttpClient.DefaultProxy.Credentials;
        set => HttpClient.DefaultProxy.Credentials = value;
    }

    public Uri? GetProxy(Uri destination) => HttpClient.DefaultProxy.GetProxy(destination);

    public bool IsBypassed(Uri host) => host.IsLoopback || HttpClient.DefaultProxy.IsBypassed(host);
}

/// <summary>
/// Certificates of development servers that the system doesn't know. The setting "TrustedCertificates" lists their SHA-256
/// prints, with commas; without it the system alone decides.
/// </summary>
public static class TrustedCertificates
{
    private static readonly Lazy<HashSet<string>> prints = new(static () =>
        [.. AppConfigLoader.SafeLoadAppConfig("TrustedCertificates", "").Split(',', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries)
            .Select(static print => print.Replace(":", "", StringComparison.Ordinal).ToUpperInvariant())]);

    internal static void Apply(SocketsHttpHandler handler)
    {
        if (prints.Value.Count > 0)
            handler.SslOptions.RemoteCertificateValidationCallback = (_, certificate, _, errors) => Accepts(prints.Value, certificate, errors);
    }

    internal static bool Accepts(IReadOnlySet<string> prints, X509Certificate? certificate, SslPolicyErrors errors) =>
        errors == SslPolicyErrors.None
        || (certificate is not null && prints.Contains(certificate.GetCertHashString(System.Security.Cryptography.HashAlgorithmName.SHA256)));
}
