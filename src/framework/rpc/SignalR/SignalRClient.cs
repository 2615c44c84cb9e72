namespace KXFrameWork.Rpc.SignalR;

/// <summary>Links this library: <see cref="RpcClientFactorySmart"/> then knows URLs like "signalr:http://10.0.0.1:10005".</summary>
[KXInitOnBoot(16), KXExcludeFromScan]
public sealed class SignalRClient : AbsDynamicLinkLibraryAutoBootable<SignalRClient>
{
    public static void Link()
    {
        if (!Linked(nameof(SignalRClient), Link))
            RpcClientFactorySmart.Register(RpcClientSimple.ProtocolName, KXRpcBySignalRFacade.Create);
    }
}
