/*
 * Keeps one link to a host and one token object, which goes into the context of each link that
 * Init creates and so outlasts a reset.
 */
using KXFrameWork.Rpc.SignalR;

namespace K7.ServerAPI;

/// <summary>The host for game masters.</summary>
public sealed class GMApi : KXSingleton<GMApi>
{
    private readonly UserSessionToken _userSessionToken = new() { Token = "" };

    public IRpcClient? RpcClient { get; set; }

    public Task Init(string url)
    {
        // Must come first, since the next assignment drops this reference to the old link.
        RpcClient?.Destroy("reset", false);
        RpcClient = KXRpcBySignalRFacade.Create(new RpcClientContext { AppState = this, ExtraMembers = [_userSessionToken] }, url);
        return RpcClient.Connect();
    }

    public void Destroy(string reason) => RpcClient?.Destroy(reason, false);
    public bool IsConnected() => RpcClient?.IsConnected ?? false;
    public void SetToken(string token) => _userSessionToken.Token = token;
}
