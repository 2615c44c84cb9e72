namespace K7.ServerAPI;

/// <summary>Takes differences of single objects. Those of the player come with the answers, so there is nothing to do.</summary>
[KXService]
public sealed class ClientService
{
    [KXInject] public RpcClientContext? _ClientContext { get; set; }

    [KXRPC]
    public void OnObjPushedFromServer(SimpleUpdateInfo sui) { }
}
