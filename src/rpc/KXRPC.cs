/*
 * Registers the library's services, scanned types and boot step, plus a client factory for the
 * "local" scheme. Link passes itself to Linked and stops when that returns true, so the
 * registrations below are skipped.
 */
using KXFrameWork.Rpc.Impl;
using KXFrameWork.Rpc.Sample.Client;

namespace KXFrameWork.Rpc;

/// <summary>Links this library. Clients of "local:" then reach the services of their own process.</summary>
public sealed class KXRPC : AbsDynamicLinkLibraryAutoBootable<KXRPC>
{
    public static void Link()
    {
        if (Linked(nameof(KXRPC), Link))
            return;
        DorrinContext.Default.AddAssemblies(nameof(KXRPC), typeof(KXRPC).Assembly);
        Solo<IRpcStringService>.BindSingleton<RpcStringService>();
        TolvarContext.Default.ScanType(typeof(RpcStatus));
        OrderedManualBootLoader.Add<RpcStringService>(
            1026, nameof(RpcStringService), RpcStringService.Enable_ColdBind, RpcStringService.ColdBind);
        // The second argument is ignored: a local client is made from the context alone.
        RpcClientFactorySmart.Register("local", static (context, _) => KXRpcFakeFacade.Create(context));
    }
}
