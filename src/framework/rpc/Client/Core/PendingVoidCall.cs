namespace KXFrameWork.Rpc.Inner;

/// <summary>A call whose success is all there is to know. The link's own thread tells of it.</summary>
internal sealed class PendingVoidCall(
    RpcClientImpl client, CallInfoComplexVoid ci, Action<IRpcClient>? callback, Action? callbackB,
    Action<CallInfo>? errorCallback, bool bShowLoading) : PendingCall(client, ci, errorCallback, bShowLoading)
{
    protected override string DisconnectedText => "RpcClient断开";
    protected override ErrorCode UnreadableExtras => ErrorCode.SerException;

    protected override void Read(ReadOnlyMemory<byte> data)
    {
        if (!data.IsEmpty)
            throw new RpcException(ErrorCode.VoidReturnNotEmpty, "MW代码存在BUG: Void返回了非空");
    }

    protected override void Accept(object? value) { }
    protected override void RejectReply(ErrorCode ec, string ed) => TellOrSubstitute(ec, ed);

    protected override void HandOver()
    {
        callback?.Invoke(Client);
        callbackB?.Invoke();
    }
}
