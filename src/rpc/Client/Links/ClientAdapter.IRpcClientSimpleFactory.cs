namespace KXFrameWork.Rpc.Impl;

public static partial class ClientAdapter
{
    /// <summary>Makes the links of a protocol.</summary>
    public interface IRpcClientSimpleFactory
    {
        string Protocol { get; }

        /// <param name="key">Names the link in logs.</param>
        /// <param name="service">Runs what the server calls.</param>
        /// <param name="arg">Where to: what it is depends on the protocol.</param>
        IRpcClientSimple Create(string key, IRpcService service, object? arg);

        string? ParseUrl(object? arg);
    }
}
