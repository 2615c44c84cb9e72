using KXFrameWork.Rpc.Impl;
using KXProtoBuf;

namespace KXFrameWork.Rpc.Inner;

public sealed partial class RpcClientImpl
{
    /// <summary>By number. Who takes a call out of here has its outcome; all others come too late.</summary>
    private readonly Dictionary<int, PendingCall> pending = [];
    private int showingBusy;

    public int LastCall { get; set; }

    public void Call<T>(
        CallInfoComplex ci, Action<IRpcClient, T>? callback, Action<T>? callbackB, Action<CallInfo>? errorCallback, bool bShowLoading) =>
        Send(new PendingCall<T>(this, ci, callback, callbackB, errorCallback, bShowLoading));

    public void Call(
        CallInfoComplexVoid ci, Action<IRpcClient>? callback, Action? callbackB, Action<CallInfo>? errorCallback, bool bShowLoading) =>
        Send(new PendingVoidCall(this, ci, callback, callbackB, errorCallback, bShowLoading));

    /// <summary>The values that come beside a result or an error. Null when there are none.</summary>
    public static Dictionary<string, object?>? TryUnPackExtras(ReadOnlyMemory<byte> extra, DorrinContext mc)
    {
        if (extra.IsEmpty)
            return null;
        using var stream = new SimpleMemoryStreamB(extra);
        return DirectProtoBufTools.DeSerDictObjWithTypes<string>(stream, mc, RpcServiceConfig.SerializeUseOrgPBLib);
    }

    private void Send(PendingCall call)
    {
        if (TryBegin(call) is not var (over, connection))
        {
            call.Refuse();
            return;
        }
        try
        {
            call.Start(over, connection);
        }
        catch
        {
            Take(call);
            throw;
        }
    }

    /// <summary>From now on the call has an outcome, whatever happens. Null when there is no connection.</summary>
    private (ClientAdapter.IRpcClientSimple Link, int Connection)? TryBegin(PendingCall call)
    {
        var ci = call.Info;
        (ClientAdapter.IRpcClientSimple, int) over;
        lock (SyncObj)
        {
            Mini.ThrowIfTrue(Destroyed, "应用程序编写错误：RpcClient已经被销毁");
            if (!IsConnected)
                return null;
            queues[ci.QueueId].Take(ci);
            ci.Seq = ++LastCall;
            pending.Add(ci.Seq, call);
            if (call.ShowsBusy)
            {
                showingBusy++;
                ClientContext.ShowBusy = true;
            }
            over = (link!, ConSeq);
        }
        if (logger.IsDebugEnabled)
            logger.Debug("▶: {0}", ci);
        return over;
    }

    /// <summary>Ends a call, which frees its queue. False when somebody else did before.</summary>
    internal bool TryEnd(PendingCall call, ErrorCode ec, string? ed)
    {
        if (!Take(call))
            return false;
        if (logger.IsDebugEnabled)
            logger.Debug("◀: {0} {1} {2}", call.Info, ec, ed);
        return true;
    }

    private bool Take(PendingCall call)
    {
        lock (SyncObj)
        {
            if (!pending.Remove(call.Info.Seq))
                return false;
            queues[call.Info.QueueId].Free(call.Info);
            if (call.ShowsBusy)
                ClientContext.ShowBusy = --showingBusy > 0;
        }
        call.StopTimer();
        return true;
    }
}
