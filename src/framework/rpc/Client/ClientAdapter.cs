namespace KXFrameWork.Rpc.Impl;

/// <summary>What a link to a server is for the client: it connects once, sends packed calls and hands back the replies.</summary>
public static class ClientAdapter
{
    /// <summary>One link, which connects once and isn't used again when it broke. Its methods return at once.</summary>
    public interface IRpcClientSimple
    {
        string? Protocol { get; }

        /// <summary>Cuts the lowest layer, without a word to the server. What is on its way fails then.</summary>
        void AbortFromLowest(string reason);

        /// <summary>A call has waited so long in vain. The link is as good as gone then, unless it knows better.</summary>
        void CallTimedOut(TimeSpan patience) => AbortFromLowest("函数调用超时");

        bool IsDestroyed { get; }
        void Destroy(string reason);

        /// <summary>Calls back once, on any thread and maybe before it returns.</summary>
        /// <param name="disposeMSAfterUse">Whether the link disposes the stream. It may read it until it calls back.</param>
        void Call(
            CallInfo ciDebugOnly, KXPooledMemStream input, bool disposeMSAfterUse, RpcSimpleCallback callBack,
            RpcSimpleErrorCallback errorCallback);

        /// <param name="onConnectionBroken">Gets to know when the link breaks later on.</param>
        Task<(bool Ok, string? Error)> ConnectAsync(Action<IRpcClientSimple, string?> onConnectionBroken);

        string? UrlDbgOnly { get; }
        int Seq { get; }
    }

    // The bytes belong to the link and stay as they are only until the callback returns.

    /// <summary>The server ran the call.</summary>
    public delegate void RpcSimpleCallback(ReadOnlyMemory<byte> data, ReadOnlyMemory<byte> extras);

    /// <summary>The call failed, at the server or on the way: then the code is <see cref="ErrorCode.NotConnected"/>.</summary>
    /// <param name="isAnswer">The server said so, and that is final. Otherwise it may never have got the call.</param>
    public delegate void RpcSimpleErrorCallback(ErrorCode ec, string? ed, ReadOnlyMemory<byte> extras, bool isAnswer = false);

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

    /// <summary>A link may have this as well, to take calls as they are. Results and errors have no values beside them.</summary>
    public interface IRpcClientRaw
    {
        void Call<T>(CallInfoComplex ci, Action<T> callbackB, Action<ErrorCode, string?> errorCallback);
    }
}
