using System.Net;

namespace KXFrameWork.Common;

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
