using KXFrameWork.Rpc.Impl;
using KXFrameWork.Rpc.Sample.Client;

namespace KXFrameWork.Rpc;

/// <summary>
/// Links this library, and with it the platform's array pools: all calls rent from them at once. Clients of "local:" then
/// reach the services of their own process.
/// </summary>
[KXInitOnBoot(16), KXExcludeFromScan]
public sealed class KXRPC : AbsDynamicLinkLibraryAutoBootable<KXRPC>
{
    public static void Link()
    {
        if (Linked(nameof(KXRPC), Link))
            return;
        Solo<IKXArrayPoolSharedCreator, KXArrayPoolSharedCreator>.Bind();
        DorrinContext.Default.AddAssemblies(nameof(KXRPC), typeof(KXRPC).Assembly);
        Solo<IRpcStringService>.BindSingleton<RpcStringService>();
        TolvarContext.Default.ScanType(typeof(RpcStatus));
        OrderedManualBootLoader.Add<RpcStringService>(
            1026, nameof(RpcStringService), RpcStringService.Enable_ColdBind, RpcStringService.ColdBind);
        RpcClientFactorySmart.Register("local", static (context, _) => KXRpcFakeFacade.Create(context));
    }
}
