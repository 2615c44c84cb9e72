/*
 * Lets the client call server methods and push objects, and answers calls that come from the
 * server. Outgoing calls become Action3 requests, sent at once or through the queue. A pushed
 * Action7 goes to TryProcessPushObject, which closes the socket, runs a handler or hands the
 * object to the application. Results return as a ServerCallReturn through Answer or Refuse. A
 * handler's task waits in a list until a pass of AnswerServerCalls finds it completed, so that
 * method has to be run repeatedly.
 */
using KXFrameWork.Scut.RPC;
using KXProtoBuf;

namespace KXFrameWork.Scut;

// Methods that the two ends call, and objects that they push to each other.
public partial class ActionClient
{
    /// <summary>
    /// Calls whose handler returned a task. The call is kept because its SeqId and signature are
    /// needed for the answer.
    /// </summary>
    private readonly List<(ServerCall Call, Task Answer)> answering = [];

    public void CallEx<T, TR>(T? input, Action<TR?>? callback, Action<ErrorCode, string>? errorCallback, string? method, int timeout, bool bShowLoading)
    {
        // A closed client is reported through the error callback here, while SendObject throws.
        if (_Closed)
            errorCallback?.Invoke(ErrorCode.UserCanceled, Canceled);
        else
            SendNow(Call(input, callback, errorCallback, method, timeout), null);
    }

    public void CallExInQueue<T, TR>(
        T? input, Action<TR?>? callback, Action<ErrorCode, string>? errorCallback, string? method, int timeout, bool bShowLoading, Action? stoppedByApp)
    {
        var action = Call(input, callback, errorCallback, method, timeout);
        // Set before Enqueue, which may send the action straight away.
        action.OnStoppedByApp = stoppedByApp;
        Enqueue(action, null, bShowLoading);
    }

    public void SendObject(object obj)
    {
        ThrowIfClosed();
        SendNow(new Action9(obj) { Settings = Context, SocketOpts = SocketOptions }, ActionParam.Empty, ignoreReturn: true);
    }

    protected GameAction Call<T, TR>(T? input, Action<TR?>? callback, Action<ErrorCode, string>? errorCallback, string? method, int timeout)
    {
        var action = new Action3<T, TR>(method, input) { Settings = Context, SocketOpts = SocketOptions, TimeoutMSForced = timeout, ErrorCallback = errorCallback };
        // The dictionary is ignored: the typed result comes from the action itself, which is not
        // yet disposed of while its callback runs.
        if (callback is not null)
            action.Callback = _ => callback(action.GetResult());
        return action;
    }

    /// <returns>False for a reply.</returns>
    private bool TryProcessPushObject(GameAction action)
    {
        if (action is not Action7 push)
            return false;
        switch (push.TheObject)
        {
            // Nothing readable arrived, which Action7 has logged. The push still counts as
            // handled.
            case null:
                break;
            // Commands are obeyed only with Sys set. Without it, a DisconnectCmd falls through to
            // the last case and reaches the application like any other object.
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
                _Logger.Debug("收到的APP对象：[{2}]，通知上层。N{0}S{1} ", SeqId, SockSeqId, said.GetType().Name);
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
        return true;
    }

    /// <summary>The server always gets an answer.</summary>
    private void ProcessServerCall(ServerCall call)
    {
        if (!Container.TryResolveNamed<IServerCallHandler>(call.Signiture, out var handler, warn: false))
            Refuse(call, "无法执行来自服务端的调用 {2}，给服务端返回失败：找不到对应的处理函数..ම..N#{0} S#{1}ඉ", "客户端找不到对应的处理函数 {0}".f(call.Signiture));
        else if (DorrinContext.Default.LoadTypeCached(call.ArgType) is not { } argType)
            Refuse(call, "无法执行来自服务端的调用 {2}，给服务端返回失败：找不到输入类型..ම..N#{0} S#{1}ඉ", "客户端找不到输入类型 [{0}]".f(call.ArgType));
        else if (DorrinContext.Default.LoadTypeCached(call.ResultType) is null)
            Refuse(call, "无法执行来自服务端的远程调用 {2}，给服务端返回失败：找不到输出类型..ම..N#{0} S#{1}ඉ", "客户端找不到输出类型 [{0}]".f(call.ResultType));
        else if (TryReadArgument(call, argType, out var arg))
            Do(call, handler, arg);
    }

    private bool TryReadArgument(ServerCall call, Type type, out object? arg)
    {
        try
        {
            // A missing buffer is read as zero bytes.
            arg = DirectProtoBufTools.Deserialize(call.ArgBuffer ?? [], type);
            return true;
        }
        catch (Exception e)
        {
            arg = null;
            Refuse(call, "无法执行来自服务端的远程调用 {2}，给服务端返回失败：无法反序列化输入..ම..N#{0} S#{1}ඉ", "客户端无法反序列化类型 [{0}]".f(call.ArgType), e);
            return false;
        }
    }

    private void Do(ServerCall call, IServerCallHandler handler, object? arg)
    {
        object? result;
        try
        {
            result = handler.Do(this, arg);
        }
        catch (Exception e)
        {
            RefuseFailed(call, e);
            return;
        }
        // Even a task that is already completed is put aside, and is answered by the next pass of
        // AnswerServerCalls.
        if (result is Task later)
            answering.Add((call, later));
        else
            Answer(call, result);
    }

    private void AnswerServerCalls()
    {
        // SendObject would throw once the client is closed, so pending answers are dropped. The
        // tasks themselves run on.
        if (_Closed)
            answering.Clear();
        // Goes backwards so that RemoveAt shifts only entries already looked at: of three,
        // removing entry 1 moves entry 2 into its place after it was checked.
        for (var i = answering.Count - 1; i >= 0; i--)
        {
            var (call, answer) = answering[i];
            if (!answer.IsCompleted)
                continue;
            // Removed before answering, so an exception while sending can't lead to a second
            // answer.
            answering.RemoveAt(i);
            // The other branch takes cancelled tasks as well as failed ones; a cancelled task has
            // a null Exception.
            if (answer.IsCompletedSuccessfully)
                Answer(call, answer.GetResultG());
            else
                RefuseFailed(call, answer.Exception);
        }
    }

    private void Answer(ServerCall call, object? result)
    {
        byte[] bytes;
        // The handler has succeeded by now, but its result may still fail to serialize; the server
        // then gets a refusal.
        try
        {
            bytes = result is null ? [] : DirectProtoBufTools.Serialize(result);
        }
        catch (Exception e)
        {
            Refuse(call, "无法执行来自服务端的远程调用 {2} ，给服务端返回失败：无法序列化输出类型..ම..N#{0} S#{1}ඉ", "客户端无法序列化类型 [{0}]".f(call.ResultType), e);
            return;
        }
        _Logger.Debug("N#{0} S#{1} 成功执行来自服务端的远程调用 {2}，给服务端返回。", SeqId, SockSeqId, call.Signiture);
        SendObject(new ServerCallReturn { SeqId = call.SeqId, ResultBuffer = bytes });
    }

    /// <summary>
    /// The server gets only a general text; the exception itself goes to the log.
    /// </summary>
    private void RefuseFailed(ServerCall call, Exception? e) =>
        Refuse(call, "执行来自服务端的远程调用 {2} 出现异常。给服务端返回失败..ම..N#{0} S#{1}ඉ", "客户端执行异常", e);

    /// <summary>
    /// The report is a log template whose {0}, {1} and {2} take SeqId, SockSeqId and the signature.
    /// The reason is what the server gets.
    /// </summary>
    private void Refuse(ServerCall call, string report, string reason, Exception? e = null)
    {
        _Logger.Error(e, report, SeqId, SockSeqId, call.Signiture);
        SendObject(new ServerCallReturn { SeqId = call.SeqId, ErrorInfo = reason });
    }
}
