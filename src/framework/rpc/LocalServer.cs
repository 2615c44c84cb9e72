using System.Collections.Concurrent;
using KXFrameWork.Rpc.Impl;
using KXFrameWork.Rpc.Sample.Client;

namespace KXFrameWork.Rpc.Sample.Server;

/// <summary>The server in the client's own process: it runs calls on the services that the process has.</summary>
public static class RpcServer
{
    private static readonly ConcurrentDictionary<ClientSimple, RpcService> services = [];

    /// <summary>What answers a link, which has a session of its own there.</summary>
    public static ICanOnCall Connect(ClientSimple transport) => services.GetOrAdd(transport, static client =>
    {
        var session = new RpcServerSession
        {
            ProtocolState = client,
            RpcPusher = client.ClientEndPoint.ToPusher(),
            Carrier = "Domain",
        };
        session.EvtDisconnect += static (_, reason) => Mini.Info("客户端断开连接[" + reason + "]");
        return new(session);
    });

    public static void Disconnect(ICanOnCall service)
    {
        var session = (RpcServerSession)((IRpcService)service).Context!;
        session.InvokeDisconnected("客户端主动关闭");
        services.TryRemove((ClientSimple)session.ProtocolState!, out _);
    }
}
