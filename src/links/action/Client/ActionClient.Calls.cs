/*
 * Lets client and server call each other's methods and push objects to each other. An outgoing
 * call becomes an Action3, which is sent at once or put in the queue and reports through its
 * callbacks. What the server pushes enters at TakePush, which tells system objects from the
 * application's and passes calls to ProcessServerCall. A handler's Task is kept in a list until
 * AnswerServerCalls, which has to be run repeatedly, finds it completed.
 */
using KXFrameWork.Scut.RPC;
using KXProtoBuf;

namespace KXFrameWork.Scut;

// Methods that the two ends call, and objects that they push to each other.
public partial class ActionClient
{
    /// <summary>
    /// Calls whose handler returned a Task. Each stays here until its answer or refusal is sent.
    /// </summary>
    private readonly List<(ServerCall Call, Type Result, Task Answer)> answering = [];

    public void CallEx<T, TR>(T? input, Action<TR?>? callback, Action<ErrorCode, string>? errorCallback, string? method, int timeout, bool bShowLoading)
    {
        // A closed client reports the error before this method returns, and sends nothing.
        if (_Closed)
            errorCallback?.Invoke(ErrorCode.UserCanceled, Canceled);
        else
            SendNow(Call(input, callback, errorCallback, method, timeout), null);
    }

    public void CallExInQueue<T, TR>(
        T? input, Action<TR?>? callback, Action<ErrorCode, string>? errorCallback, string? method, int timeout, bool bShowLoading, Action? stoppedByApp)
    {
        var action = Call(input, callback, errorCallback, method, timeout);
        action.OnStoppedByApp = stoppedByApp;
        Enqueue(action, null, bShowLoading);
    }

    public void SendObject(object obj) => SendNow(new Action9(obj) { Settings = Context, SocketOpts = SocketOptions }, ActionParam.Empty, ignoreReturn: true);

    protected GameAction Call<T, TR>(T? input, Action<TR?>? callback, Action<ErrorCode, string>? errorCallback, string? method, int timeout)
    {
        var action = new Action3<T, TR>(method, input) { Settings = Context, SocketOpts = SocketOptions, TimeoutMSForced = timeout, ErrorCallback = errorCallback };
        // The result is read from the action only when the callback runs, since there is none
        // before the reply. Without a callback the action's own stays unset.
        if (callback is not null)
            action.Callback = _ => callback(action.GetResult());
        return action;
    }

    private void TakePush(Action7 push)
    {
        // The order of the cases matters. Sys marks the connection's own objects, so a ServerCall
        // or DisconnectCmd without it falls through to the last case and reaches the application
        // like any other object.
        switch (push.TheObject)
        {
            case null:
                break;
            case DisconnectCmd cmd when push.Sys:
                _Logger.Warn("服务端要求客户端断开连接，原因：[{2}]..ම..N#{0} S#{1}ඉ", SeqId, SockSeqId, cmd.Reason);
                mSocket?.Close("服务端命令断开", keepCurrentPacket: true);
                break;
            case ServerCall call when push.Sys:
                ProcessServerCall(call);
                break;
            case var other when push.Sys:
                _Logger.Warn("收到未知的系统对象：[{2}]..ම..N#{0} S#{1}ඉ", SeqId, SockSeqId, other.GetType());
                break;
            case var said:
                // An exception from the application's handler ends here, so that it can't disturb
                // the handling of later pushes.
                try
                {
                    Context.OnObjectPushedFromServer(said);
                }
                catch (Exception e)
                {
                    _Logger.ErrorByInterval(60, "应用错误：推送回调异常<{0}> {1}", said.GetType().Name, e);
                }
                break;
        }
    }

    /// <summary>The server always gets an answer.</summary>
    private void ProcessServerCall(ServerCall call)
    {
        // The handler and both types are looked up before the argument is read, so a call that
        // can't be carried out is refused before any application code runs.
        if (!Container.TryResolveNamed<IServerCallHandler>(call.Signiture, out var handler, warn: false))
            Refuse(call, "客户端找不到对应的处理函数 {0}".f(call.Signiture));
        else if (DorrinContext.Default.LoadTypeCached(call.ArgType) is not { } argType)
            Refuse(call, "客户端找不到输入类型 [{0}]".f(call.ArgType));
        else if (DorrinContext.Default.LoadTypeCached(call.ResultType) is not { } resultType)
            Refuse(call, "客户端找不到输出类型 [{0}]".f(call.ResultType));
        else
        {
            object? arg;
            try
            {
                arg = DirectProtoBufTools.Deserialize(call.ArgBuffer ?? [], argType);
            }
            catch (Exception e)
            {
                Refuse(call, "客户端无法反序列化类型 [{0}]".f(call.ArgType), e);
                return;
            }
            try
            {
                var result = handler.Do(this, arg);
                // Even a Task that is already completed goes to the list and is answered by the
                // next AnswerServerCalls.
                if (result is Task later)
                    answering.Add((call, resultType, later));
                else
                    Answer(call, result);
            }
            catch (Exception e)
            {
                Refuse(call, "客户端执行异常", e);
            }
        }
    }

    private void AnswerServerCalls()
    {
        // Runs backwards because entries are removed on the way. If entry 1 of 3 goes, entry 2
        // moves to its place, and that one has been looked at already.
        for (var i = answering.Count - 1; i >= 0; i--)
        {
            var (call, _, answer) = answering[i];
            if (!answer.IsCompleted)
                continue;
            answering.RemoveAt(i);
            if (answer.IsCompletedSuccessfully)
                Answer(call, answer.GetResultG());
            else
                Refuse(call, "客户端执行异常", answer.Exception);
        }
    }

    private void Answer(ServerCall call, object? result)
    {
        byte[] bytes;
        try
        {
            // A null result is sent as zero bytes, not as an error.
            bytes = result is null ? [] : DirectProtoBufTools.Serialize(result);
        }
        catch (Exception e)
        {
            Refuse(call, "客户端无法序列化类型 [{0}]".f(call.ResultType), e);
            return;
        }
        // SeqId is that of the server's call, by which the answer can be matched to it.
        SendObject(new ServerCallReturn { SeqId = call.SeqId, ResultBuffer = bytes });
    }

    private void Refuse(ServerCall call, string reason, Exception? e = null)
    {
        _Logger.Error(e, "无法执行来自服务端的调用 {2}，给服务端返回失败：{3}..ම..N#{0} S#{1}ඉ", SeqId, SockSeqId, call.Signiture, reason);
        SendObject(new ServerCallReturn { SeqId = call.SeqId, ErrorInfo = reason });
    }
}
