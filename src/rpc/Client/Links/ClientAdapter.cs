namespace KXFrameWork.Rpc.Impl;

/// <summary>What a link to a server is for the client: it connects once, sends packed calls and hands back the replies.</summary>
public static partial class ClientAdapter
{
    // The bytes belong to the link and stay as they are only until the callback returns.

    /// <summary>The server ran the call.</summary>
    public delegate void RpcSimpleCallback(ReadOnlyMemory<byte> data, ReadOnlyMemory<byte> extras);

    /// <summary>The call failed, at the server or on the way: then the code is <see cref="ErrorCode.NotConnected"/>.</summary>
    /// <param name="isAnswer">The server said so, and that is final. Otherwise it may never have got the call.</param>
    public delegate void RpcSimpleErrorCallback(ErrorCode ec, string? ed, ReadOnlyMemory<byte> extras, bool isAnswer = false);
}
