namespace K7.ServerAPI;

/// <summary>Lets the game host replace all data of the player.</summary>
[KXService]
public sealed class GameHostClientService
{
    [KXInject] public RpcClientContext? _ClientContext { get; set; }

    [KXRPC]
    public Task SyncGameData(string saveStr, int serverVersion)
    {
        DefaultLogger.One.Info("SyncGameData 重新同步数据");
        var api = (GameHostApi)_ClientContext!.AppState!;
        return UITask.Run(() => api.ReSetDomain(saveStr, serverVersion));
    }
}
