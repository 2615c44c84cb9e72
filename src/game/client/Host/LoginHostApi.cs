/*
 * Holds the client ends of three hosts, each with one replaceable link. LoginHostApi.Init loops
 * until its link stands or is no longer wanted, while GMApi and ServerHelperApi try once and leave
 * the result to IsConnected.
 */
using KXFrameWork.Rpc.SignalR;
using QinglanValley;

namespace K7.ServerAPI;

/// <summary>The passport host: accounts, and the list of game hosts.</summary>
public sealed class LoginHostApi
{
    private readonly LoginHostClientInfo _loginHostClientInfo = new();

    /// <summary>Null once nobody waits for a link any more.</summary>
    private IRpcClient? wanted;

    public IRpcClient? RpcClient { get; set; }

    /// <summary>Asks the player to try again until the host is reached, or another address is tried meanwhile.</summary>
    public async Task Init(string url)
    {
        while (true)
        {
            RpcClient?.Destroy("reset", false);
            _loginHostClientInfo.AnalyticsExtra = KXJsonFacade.ToJson(GetPublicExtra());
            // The local keeps this attempt's link, while the fields may change during the awaits
            // below.
            var client = wanted = RpcClient = KXRpcBySignalRFacade.Create(
                new RpcClientContext { AppState = this, ExtraMembers = [_loginHostClientInfo] }, url);
            await client.Connect();
            // A later Init puts its own client in wanted, and Destroy puts null there. Either way
            // this attempt ends without bothering the player.
            if (client.IsConnected || client != wanted)
                return;
            await UITools.ShowConfirmBoxAsync("连接服务器失败，请检查网络后重试");
            // Checked again because the box may stay open for long; going round after another Init
            // would destroy the newer link.
            if (client != wanted)
                return;
        }
    }

    public void Destroy(string reason)
    {
        // Cleared before the link is destroyed, so that an Init still waiting in Connect finds its
        // client unwanted and does not ask for a retry.
        wanted = null;
        RpcClient?.Destroy(reason, false);
    }

    public bool IsConnected() => RpcClient?.IsConnected ?? false;

    public static Dictionary<string, object?> GetPublicExtra() => new() { ["channel"] = "测试包", ["distinct_id"] = PlatformAware.DeviceId };
}

/// <summary>The host for game masters.</summary>
public sealed class GMApi : KXSingleton<GMApi>
{
    /// <summary>
    /// Shared by the contexts of successive links, so the token need not be set again after Init.
    /// </summary>
    private readonly UserSessionToken _userSessionToken = new() { Token = "" };

    public IRpcClient? RpcClient { get; set; }

    public Task Init(string url)
    {
        RpcClient?.Destroy("reset", false);
        RpcClient = KXRpcBySignalRFacade.Create(new RpcClientContext { AppState = this, ExtraMembers = [_userSessionToken] }, url);
        return RpcClient.Connect();
    }

    public void Destroy(string reason) => RpcClient?.Destroy(reason, false);
    public bool IsConnected() => RpcClient?.IsConnected ?? false;
    public void SetToken(string token) => _userSessionToken.Token = token;
}

/// <summary>The host that keeps the servers' plug-ins.</summary>
public sealed class ServerHelperApi
{
    public IRpcClient? RpcClient { get; set; }

    public Task Init(string url)
    {
        // Without this the old link would stay open with no reference to it here.
        RpcClient?.Destroy("reset", false);
        RpcClient = KXRpcBySignalRFacade.Create(new RpcClientContext { AppState = this }, url);
        return RpcClient.Connect();
    }

    public void Destroy(string reason) => RpcClient?.Destroy(reason, false);
    public bool IsConnected() => RpcClient?.IsConnected ?? false;
}
