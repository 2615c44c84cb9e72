namespace KXFrameWork.Rpc.Impl;

public static partial class ClientAdapter
{
    /// <summary>Makes a plain link, with the client's service behind it.</summary>
    public delegate IRpcClientSimple CreateSimpleDelegate(string key, object? createArg);

    /// <summary>Puts something between a client and its links.</summary>
    public interface IRpcClientAdapterFactory
    {
        /// <returns>Null leaves the client with a plain link.</returns>
        IRpcClientSimple? Create(
            string key, IRpcClientContext clientContext, CreateSimpleDelegate simpleFactory, object? simpleCreateArg,
            string? urlDbgOnly);
    }
}
