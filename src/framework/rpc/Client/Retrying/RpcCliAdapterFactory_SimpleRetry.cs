/*
 * Passes its one set of retry props to each RpcCliSmart it creates, so links from the same factory
 * share these settings and see later changes to them.
 */
using KXFrameWork.Rpc.Impl;

namespace KXFrameWork.Rpc.Control;

/// <summary>Gives a client links that mend themselves.</summary>
public class RpcCliAdapterFactory_SimpleRetry(RpcCliAdapterSimpleRetryProps props) : ClientAdapter.IRpcClientAdapterFactory
{
    public ClientAdapter.IRpcClientSimple Create(
        string key, IRpcClientContext clientContext, ClientAdapter.CreateSimpleDelegate simpleFactory, object? simpleCreateArg,
        string? urlDbgOnly) =>
        new RpcCliSmart(key, clientContext, simpleFactory, simpleCreateArg, urlDbgOnly, props);
}
