/*
 * Carries one call from its start to the callbacks that tell the caller. Start sends it over a
 * link, which later comes back through Reply or Fail; both first ask TryEnd, and where that
 * returns false they drop what arrived. A good reply is read into the result and goes through
 * Succeed to HandOver. An error goes to TellOrSubstitute, where the application may offer a value
 * instead, and from there to Succeed or Tell. The subclasses decide how a reply is read and who
 * hears of success.
 */
using KXFrameWork.Rpc.Impl;
using KXProtoBuf;

namespace KXFrameWork.Rpc.Inner;

/// <summary>
/// A call on its way to its one outcome: the reply, an error or the end of the connection, whichever comes first. Whatever
/// the application's own code does on the way, the caller gets an answer.
/// </summary>
internal abstract class PendingCall(RpcClientImpl client, CallInfoComplex ci, Action<CallInfo>? errorCallback, bool bShowLoading)
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger("RpcCli");

    private ClientAdapter.IRpcClientSimple? link;
    private int conSeq;
    private Timer? timer;
    /// <summary>
    /// Volatile, because the timer's thread reads it in AbortLink while another thread may set it.
    /// </summary>
    private volatile bool ended;

    public CallInfoComplex Info => ci;
    public bool ShowsBusy => bShowLoading;

    protected IRpcClient Client => client;

    private IRpcClientContext Context => client.ClientContext;

    public void Start(ClientAdapter.IRpcClientSimple over, int connection)
    {
        (link, conSeq) = (over, connection);
        // The timer is set before the call goes out, so that waiting for the link counts too. It
        // ticks again after each further patience, since AbortLink leaves the call open and the
        // link may send it again: with 30 seconds it looks at 30, 60, 90 and so on.
        if (Context.DefaultCallTimedOut is { } patience)
            timer = new(static call => ((PendingCall)call!).AbortLink(), this, patience, patience);
        // A raw link gets the call unserialized if the subclass can use one. Otherwise the
        // serialized stream is handed over for good, and the link disposes it.
        if (over is not ClientAdapter.IRpcClientRaw raw || !TryStartRaw(raw))
            over.Call(ci, Utils.SerializeI(ci, Context.ExtraMembers, logger), disposeMSAfterUse: true, Reply, Fail);
    }

    public void StopTimer()
    {
        // Set before the timer is disposed, because a tick may already be under way and must find
        // the call ended.
        ended = true;
        timer?.Dispose();
    }

    /// <summary>Ends the call, since there is no connection to send it over.</summary>
    public void Refuse()
    {
        // Nothing was started, so this goes past TryEnd, DefaultOnCallError and RunLater: the
        // error callback runs on the calling thread, and what it throws reaches whoever called
        // Refuse.
        ci.ErrorCode = ErrorCode.NotConnected;
        errorCallback?.Invoke(ci);
    }

    public void Disconnected() => Fail(ErrorCode.NotConnected, DisconnectedText, default);

    protected abstract string DisconnectedText { get; }

    /// <summary>What the caller hears when the values beside an error can't be read.</summary>
    protected abstract ErrorCode UnreadableExtras { get; }

    protected virtual bool TryStartRaw(ClientAdapter.IRpcClientRaw raw) => false;

    /// <summary>Takes the result out of a reply.</summary>
    protected abstract void Read(ReadOnlyMemory<byte> data);

    /// <summary>Takes the application's value as the result.</summary>
    protected abstract void Accept(object? value);

    /// <summary>The server did its part, but its reply can't be used.</summary>
    protected abstract void RejectReply(ErrorCode ec, string ed);

    protected abstract void HandOver();

    protected bool TryEnd(ErrorCode ec, string? ed) => client.TryEnd(this, ec, ed);

    protected void Fail(ErrorCode ec, string? ed, ReadOnlyMemory<byte> extras, bool isAnswer = false)
    {
        // Reply, Fail and Disconnected can race. Only the one that gets true here may touch the
        // outcome in ci.
        if (!TryEnd(ec, ed))
            return;
        try
        {
            ci.ErrorExtra = ReadExtras(extras);
        }
        catch (Exception e)
        {
            // The error that came is replaced by UnreadableExtras, and the application is not
            // asked for a substitute, as it would have to judge without the extra values.
            Tell(UnreadableExtras, e.ToString());
            return;
        }
        TellOrSubstitute(ec, ed);
    }

    /// <summary>
    /// Extras and result are handed over in one action, so OnExtraReturn has finished before the
    /// caller's callback starts.
    /// </summary>
    protected void Succeed(Dictionary<string, object?>? extras) => RunLater(() =>
    {
        try
        {
            if (extras is { Count: > 0 })
                Context.OnExtraReturn(ci, extras);
        }
        catch (Exception e)
        {
            LogCallbackError(e);
            // The result has not been handed over yet, so the caller can still be told of an error
            // instead.
            Tell(ErrorCode.KXGeneralError_Bug, e.ToString());
            return;
        }
        // A separate try, since the success callback has already had its turn here: its exception
        // is logged only, and the error callback is not called on top of it.
        try
        {
            HandOver();
        }
        catch (Exception e)
        {
            LogCallbackError(e);
        }
    });

    /// <summary>An error, unless the application has something better.</summary>
    protected void TellOrSubstitute(ErrorCode ec, string? ed)
    {
        (ci.ErrorCode, ci.ErrorMsg) = (ec, ed);
        // ci already holds the error at this point, so that DefaultOnCallError can look at it.
        Dictionary<string, object?>? extras;
        try
        {
            (_, var substitute, var value, extras) = Context.DefaultOnCallError(client, conSeq, ci);
            if (!substitute)
            {
                Tell(ec, ed);
                return;
            }
            // Inside the try because the cast may fail. If the application offers a boxed int for
            // a long, the caller gets the first error, as if nothing had been offered.
            Accept(value);
        }
        catch (Exception e)
        {
            LogCallbackError(e);
            Tell(ec, ed);
            return;
        }
        (ci.ErrorCode, ci.ErrorMsg) = (ErrorCode.Success, null);
        logger.Trace("上层提供虚拟返回值来替代错误返回[{0}]", ci);
        Succeed(extras);
    }

    protected void Tell(ErrorCode ec, string? ed)
    {
        (ci.ErrorCode, ci.ErrorMsg) = (ec, ed);
        if (errorCallback is not null)
            RunLater(() =>
            {
                // Caught here and not left to the runner, because RunLater takes an exception from
                // the runner as a sign that the action still has to be run.
                try
                {
                    errorCallback(ci);
                }
                catch (Exception e)
                {
                    LogOften("应用程序编写错误：错误回调异常 {0}", e);
                }
            });
    }

    protected void RunLater(Action action)
    {
        // The client's own runner comes first, then the default for the whole program, then the
        // thread pool. A runner must take the action or throw, for a throw makes the action run
        // right here.
        try
        {
            (Context.ActionRunner ?? KXRpcFacade.DefaultActionRunner ?? KXRpcFacade.ThreadPoolActionRunner)(action);
        }
        catch (Exception e)
        {
            // The call has its outcome, and nobody else is going to hand it over.
            LogOften("应用程序编写错误：ActionRunner异常 {0}", e);
            action();
        }
    }

    protected static void LogOften(string format, params object?[] args) => logger.ErrorByInterval(60, format, args);

    private static void LogCallbackError(Exception e) => LogOften("应用程序编写错误：回调异常 {0}", e);

    private void Reply(ReadOnlyMemory<byte> data, ReadOnlyMemory<byte> extras)
    {
        // The call counts as ended before its data is read. From here on no one else will answer
        // the caller, so each failure below must lead to RejectReply.
        if (!TryEnd(ErrorCode.Success, null))
            return;
        Dictionary<string, object?>? values;
        try
        {
            Read(data);
            values = ReadExtras(extras);
        }
        catch (RpcException e)
        {
            // An RpcException brings its own code, such as VoidReturnNotEmpty; anything else
            // becomes SerException.
            RejectReply(e.EC, e.Message);
            return;
        }
        catch (Exception e)
        {
            RejectReply(ErrorCode.SerException, e.ToString());
            return;
        }
        Succeed(values);
    }

    private Dictionary<string, object?>? ReadExtras(ReadOnlyMemory<byte> extras)
    {
        try
        {
            return RpcClientImpl.TryUnPackExtras(extras, Context.TheDorrinContext);
        }
        catch (Exception e)
        {
            LogOften("Extras反序列化失败: {0}", e);
            // Thrown on because the callers answer differently: Fail tells UnreadableExtras, Reply
            // rejects the whole reply even if the result itself was readable.
            throw;
        }
    }

    /// <summary>Too long without an answer. Whatever waits on the link fails now, and this call too unless it is sent again.</summary>
    private void AbortLink()
    {
        // The end may have come before the timer.
        if (ended)
            timer?.Dispose();
        else
            link!.CallTimedOut(Context.DefaultCallTimedOut ?? default);
    }
}

/// <summary>A call that brings a result.</summary>
internal sealed class PendingCall<T>(
    RpcClientImpl client, CallInfoComplex ci, Action<IRpcClient, T>? callback, Action<T>? callbackB,
    Action<CallInfo>? errorCallback, bool bShowLoading) : PendingCall(client, ci, errorCallback, bShowLoading)
{
    /// <summary>
    /// Written by Read, Accept or the raw callback before Succeed is called, and read in HandOver.
    /// An empty reply leaves the default, so 0 for an int and null for a string.
    /// </summary>
    private T result = default!;

    protected override string DisconnectedText => "RpcClient被断开";
    protected override ErrorCode UnreadableExtras => ErrorCode.DeserException;

    protected override bool TryStartRaw(ClientAdapter.IRpcClientRaw raw)
    {
        // The link delivers a finished T, so Read is passed over and there are no extras to
        // report.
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

    /// <summary>
    /// Casting null to a value type would throw, so null stands for the default of T.
    /// </summary>
    protected override void Accept(object? value) => result = value is null ? default! : (T)value;
    protected override void RejectReply(ErrorCode ec, string ed) => Tell(ec, ed);

    protected override void HandOver()
    {
        // If the first callback throws, the second is not called; Succeed logs the exception.
        callback?.Invoke(Client, result);
        callbackB?.Invoke(result);
    }
}

/// <summary>A call whose success is all there is to know. The link's own thread tells of it.</summary>
internal sealed class PendingVoidCall(
    RpcClientImpl client, CallInfoComplexVoid ci, Action<IRpcClient>? callback, Action? callbackB,
    Action<CallInfo>? errorCallback, bool bShowLoading) : PendingCall(client, ci, errorCallback, bShowLoading)
{
    protected override string DisconnectedText => "RpcClient断开";
    protected override ErrorCode UnreadableExtras => ErrorCode.SerException;

    protected override void Read(ReadOnlyMemory<byte> data)
    {
        // Reply catches this and passes it to RejectReply, which here, unlike in a call with a
        // result, still lets the application turn it into a success.
        if (!data.IsEmpty)
            throw new RpcException(ErrorCode.VoidReturnNotEmpty, "MW代码存在BUG: Void返回了非空");
    }

    /// <summary>
    /// There is nothing to keep, so whatever value the application offers makes the call a success.
    /// </summary>
    protected override void Accept(object? value) { }
    protected override void RejectReply(ErrorCode ec, string ed) => TellOrSubstitute(ec, ed);

    /// <summary>
    /// Reached through Succeed, so it runs wherever the runner chosen in RunLater puts it.
    /// </summary>
    protected override void HandOver()
    {
        callback?.Invoke(Client);
        callbackB?.Invoke();
    }
}
