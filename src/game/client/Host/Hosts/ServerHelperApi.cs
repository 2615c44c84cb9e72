/*
 * Keeps one link to a host, with no session token in its context; Init replaces the link, and
 * before the first Init IsConnected gives false.
 */
using KXFrameWork.Rpc.SignalR;

namespace K7.ServerAPI;

/// <summary>The host that keeps the servers' plug-ins.</summary>
public sealed class ServerHelperApi
{
    public IRpcClient? RpcClient { get; set; }

    public Task Init(string url)
    {
        RpcClient?.Destroy("reset", false);
        RpcClient = KXRpcBySignalRFacade.Create(new RpcClientContext { AppState = this }, url);
        return RpcClient.Connect();
    }

    public void Destroy(string reason) => RpcClient?.Destroy(reason, false);
    public bool IsConnected() => RpcClient?.IsConnected ?? false;
}
