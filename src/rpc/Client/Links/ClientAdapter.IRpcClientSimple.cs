namespace KXFrameWork.Rpc.Impl;

public static partial class ClientAdapter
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
}
