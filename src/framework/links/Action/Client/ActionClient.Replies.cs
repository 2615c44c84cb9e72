/*
 * Turns what the connections received into callbacks, error reports or silent ends. Update empties
 * the ended connections before the current one, and Handle works through a socket packet by
 * packet, with OnActionError as the way out for failures. Callbacks run in the middle of this and
 * may send, reset or destroy, so mSocket and endedSockets can change during a call to Handle.
 */
namespace KXFrameWork.Scut;

// What becomes of actions that were sent.
public partial class ActionClient
{
    /// <summary>Looks for replies and runs the callbacks.</summary>
    public void Update()
    {
        AnswerServerCalls();
        mSocket?.Update();
        // The head is read anew in each round, because a callback may add a socket meanwhile. A
        // nested Update may also have removed this one already, which Remove(old) tolerates and
        // RemoveAt(0) would not.
        while (endedSockets is [var old, ..])
        {
            Handle(old);
            old.SayFinal();
            endedSockets.Remove(old);
        }
        if (mSocket is not { } socket)
            return;
        Handle(socket);
        // A callback may have put a new connection in place. The old one then waits in
        // endedSockets, and a later Update gives it its SayFinal.
        if (!socket.Closed || socket != mSocket)
            return;
        socket.SayFinal();
        mSocket = null;
    }

    private void Handle(SocketConnect socket)
    {
        // A pushed packet is taken only when no reply is waiting.
        while ((socket.Dequeue() ?? socket.DequeuePush()) is { } info)
        {
            try
            {
                Handle(socket, info);
            }
            catch (Exception e)
            {
                _Logger.ErrorByInterval(60, "OnSocketRespond出现未捕获异常 {0}", e);
            }
            // Reached after an exception too, so a failing callback neither keeps the reader open
            // nor stops the packets behind it.
            info.DisposeReader();
        }
    }

    private void Handle(SocketConnect socket, ActionExecInfo info)
    {
        var action = info.Action;
        if (info.ErrorCode != ErrorCode.Success)
        {
            OnActionError(action, info.ErrorCode, info.ErrorMsg);
            return;
        }
        // A queued action that no longer holds the current slot ends without a callback. Actions
        // sent directly have no slot and pass.
        if (action.ActionQueueSlot is { } slot && slot != _CurrentActionSlot)
        {
            _Logger.Warn("被抛弃的Action成功，回调略。 收到 [{1}] 然而 [{2}]。N#{0} ", SeqId, action.DebugString, _CurrentActionSlot?.Action.DebugString);
            action.End();
            return;
        }
        var (reader, total) = (info.Reader!, info.NetTime.TotalMilliseconds);
        if (!action.TryDecodePackage(reader))
        {
            _Logger.Error("数据解码错误，关闭当前Socket. N#{0} S#{1} {2} 返回。总耗时[{3}ms]", SeqId, socket.SeqId, action.TitleEx, total);
            socket.Close("Action数据解码错误", keepCurrentPacket: true);
            OnActionError(action, ErrorCode.DecodeError, "decode package fail.");
            return;
        }
        // Network time is the total less the server's share: 120 ms in all with 30 ms on the
        // server shows as 90.
        if (_Logger.IsDebugEnabled)
            _Logger.Debug("M{1:D3} < {4,-17} [{6,7}{7}{8,7}] N{0}/S{2:D2} [{9,3}服/{10,3}网/{11,4}总] {12} {13}",
                SeqId, action.MsgId, socket.SeqId, action.ActionId, action.ShortTitle, action.Title, reader.DataLen.ToMBKBB(), reader.ZipEncyptStatus,
                reader.NetLen.ToMBKBB(), reader.StrTime.Split('.')[0], (int)(total - reader.ServerProcessMS), (int)total, TimeText(reader.ZipMS, reader.CryptMS), "");
        // The next one is on its way while the program looks at this one.
        if (action.ActionQueueSlot is not null)
            FinishCurrent();
        if (TryProcessPushObject(action))
            action.End();
        else
            action.InvokeCallback((int)total, reader.ServerProcessMS);
    }

    private void OnActionError(GameAction action, ErrorCode errorCode, string errorMsg)
    {
        // A queued action isn't ended here; OnCurrentActionFailed decides what becomes of it.
        if (action.ActionQueueSlot is not null)
        {
            OnCurrentActionFailed(action, errorCode, errorMsg);
            return;
        }
        if (action.ErrorCallback is not null)
            action.InvokeErrorCallback(errorCode, errorMsg);
        else
            TryEnvokeDefaultErrorHandler(action, errorCode, errorMsg);
        action.End();
    }

    private void TryEnvokeDefaultErrorHandler(GameAction gameAction, ErrorCode errorCode, string errorInfo)
    {
        if (EnableDefaultErrorHandler)
            _DefaultErrorHandler.OnActionError(this, SockSeqId, gameAction, errorCode, errorInfo);
        else
            _Logger.Warn("当前缺省的ErrorHandler被禁用，应用必须有额外机制来得知gameAction出现错误..ම..N#{0}_S#{1}ඉ", SeqId, SockSeqId);
    }
}
