using KXFrameWork.Rpc.Impl;

namespace KXFrameWork.Rpc.SignalR;

/// <summary>Makes links to hubs, whose create argument is the server's URL.</summary>
public sealed class RpcClientSimpleFactory
    : SingletonI<RpcClientSimpleFactory, ClientAdapter.IRpcClientSimpleFactory>, ClientAdapter.IRpcClientSimpleFactory
{
    public string Protocol => RpcClientSimple.ProtocolName;

    public ClientAdapter.IRpcClientSimple Create(string key, IRpcService service, object? arg) =>
        new RpcClientSimple(key, service, ParseUrl(arg));

    public string? ParseUrl(object? arg) => arg as string;
}
