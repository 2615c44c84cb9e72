using KXFrameWork.Rpc.Impl;

namespace KXFrameWork.Rpc.Sample.Client;

public sealed class ClientSimpleFactory
    : SingletonI<ClientSimpleFactory, ClientAdapter.IRpcClientSimpleFactory>, ClientAdapter.IRpcClientSimpleFactory
{
    public string Protocol => ClientSimple.ProtocolName;
    public ClientAdapter.IRpcClientSimple Create(string key, IRpcService service, object? arg) => new ClientSimple(service);
    public string ParseUrl(object? arg) => "Fake";
}
