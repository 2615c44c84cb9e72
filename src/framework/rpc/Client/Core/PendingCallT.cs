using KXFrameWork.Rpc.Impl;
using KXProtoBuf;

namespace KXFrameWork.Rpc.Inner;

/// <summary>A call that brings a result.</summary>
internal sealed class PendingCall<T>(
    RpcClientImpl client, CallInfoComplex ci, Action<IRpcClient, T>? callback, Action<T>? callbackB,
    Action<CallInfo>? errorCallback, bool bShowLoading) : PendingCall(client, ci, errorCallback, bShowLoading)
{
    private T result = default!;

    protected override string DisconnectedText => "RpcClient被断开";
    protected override ErrorCode UnreadableExtras => ErrorCode.DeserException;

    protected override bool TryStartRaw(ClientAdapter.IRpcClientRaw raw)
    {
        raw.Call<T>(Info, value =>
        {
            if (!TryEnd(ErrorCode.Success, null))
                return;
            result = value;
            Succeed(null);
        }, (ec, ed) => Fail(ec, ed, default));
        return true;
    }

    protected override void Read(ReadOnlyMemory<byte> data)
    {
        if (data.IsEmpty)
            return;
        try
        {
            using var stream = new SimpleMemoryStreamB(data);
            result = DirectProtoBufTools.Deserialize<T>(stream)!;
        }
        catch (Exception e)
        {
            LogOften("反序列化失败 [{0}]\r\n{1}", Info.TypeRet?.GetSourceName(), e);
            throw;
        }
    }

    protected override void Accept(object? value) => result = value is null ? default! : (T)value;
    protected override void RejectReply(ErrorCode ec, string ed) => Tell(ec, ed);

    protected override void HandOver()
    {
        callback?.Invoke(Client, result);
        callbackB?.Invoke(result);
    }
}
