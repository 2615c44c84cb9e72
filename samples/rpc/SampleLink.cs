using KXFrameWork.Rpc.Impl;
using KXFrameWork.Rpc.SignalR;

namespace RpcSample;

/// <summary>Links what a server and a client need. Each would add its own services.</summary>
public sealed class SampleLink : AbsDynamicLinkLibrary<SampleLink>
{
    public static void Link()
    {
        if (Linked("RpcSample"))
            return;
        KXFrameWork.Dynamic.MLib.Link();
        ContainerLink.Link();
        XmlLogALiLogAdapter.Link();
        KXRPC.Link();
        SignalRClient.Link();
        RpcStringServiceConfig.DisableUpDown();
        Utils.DisableCompact = true;
        DorrinTolvarDefault.AddTypes(typeof(InnService), typeof(GuestService));
    }
}
