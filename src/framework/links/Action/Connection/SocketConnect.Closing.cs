/*
 * Ends a connection and settles what is still under way. Close and the errors that Update finds
 * both lead to CloseInnerIf, which does its work once, shuts the link and then either fails the
 * open actions or drops them. Failed actions land in _EchoQueue, where the owner can still fetch
 * them with Dequeue after Closed is set. The queues are not locked, so this belongs on the owner's
 * thread.
 */
namespace KXFrameWork.Scut;

// A connection ends once, and everything that is under way ends with it.
public sealed partial class SocketConnect
{
    /// <param name="reason">For those who read the code.</param>
    /// <param name="keepCurrentPacket">Actions under way come back as failures; otherwise the program has dropped them.</param>
    public void Close(string reason, bool keepCurrentPacket) => CloseInnerIf(keepCurrentPacket, ErrorCode.UserCanceled, "上层调用", error: false);

    /// <summary>Nothing else happens.</summary>
    public void MarkClose() => Closed = true;

    /// <summary>Called when the owner lets the connection go.</summary>
    public void SayFinal()
    {
        var left = GetSendListInfo("待发送 ") + GetEchoQueueInfo("待回调 ", echo: true, push: true);
        if (left != "")
            _Logger.Warn("▼▼ SOCK强制丢弃 [{0}] {1} S#{2}:{3} 。", RemoteHostPort, left, SeqId, _LocalPort);
        else
            _Logger.Info("▼▼ SOCK正常丢弃 [{0}]  S#{1}:{2}", RemoteHostPort, SeqId, _LocalPort);
    }

    private void CloseInnerIf(bool keepCurrentPacket, ErrorCode errorCode, string errorString, bool error)
    {
        // The first cause wins: a later call, with whatever code, changes nothing.
        if (Closed)
            return;
        KeepAlive(false);
        Closed = true;
        // Stopped before the logging, so that the lines below show the same lifetime.
        life.Stop();
        LogNetDebugInfo(info: true, " ENDED");
        LogNetDebugInfoAll(info: true);
        _Logger.Info("▼ {0}关闭:[{1}]..ම..{2}, 收{3}:{4}, 发{5}:{6}. 远端[{7}:{8}]. S#{9}:{10}ඉ",
            error ? "错误" : "正常", errorString.TrimEnd('\r', '\n'), life.Elapsed.FormatTimeSpanShort(),
            traffic.RecvCount, traffic.RecvSize.ToMBKBB(), traffic.SendCount, traffic.SendSize.ToMBKBB(), _Host, _RemotePort, SeqId, _LocalPort);
        // The link goes down before received is emptied. Replies not yet matched are discarded,
        // and their requests count as unanswered.
        CloseLink();
        while (received.TryDequeue(out var late))
            late.Dispose();
        if (keepCurrentPacket)
            FailAll(errorCode, errorString);
        else
            DropAll();
    }

    private void FailAll(ErrorCode errorCode, string errorString)
    {
        while (_PushQueue.TryDequeue(out var push))
            push.Dispose();
        if (_EchoQueue.Count > 0)
            _Logger.Warn("[{0}] 已返回的数据包被设置为错误. {1} S#{2}:{3}", ErrorCode.PeerError, GetEchoQueueInfo("", true, true), SeqId, _LocalPort);
        foreach (var answered in _EchoQueue)
            answered.Fail(ErrorCode.PeerError, "连带失败。");
        if (_SendList.Count > 0)
            _Logger.Warn("[{0}] 未返回数据包被设置为错误 {1} S#{2}:{3}", errorCode, GetSendListInfo(""), SeqId, _LocalPort);
        // Requests move from _SendList to _EchoQueue, so the owner gets failures the same way as
        // replies.
        foreach (var waiting in _SendList)
        {
            waiting.Fail(errorCode, errorString);
            _EchoQueue.Enqueue(waiting);
        }
        _SendList.Clear();
        // With no action to carry it, a receive error would not reach the owner, so an Action7
        // goes into _PushQueue. With two requests waiting, _EchoQueue holds 2 and no notice is
        // made; with none, the owner finds one notice through DequeuePush.
        if (errorCode != ErrorCode.RecvError || _EchoQueue.Count > 0)
            return;
        _Logger.Warn("IDLE接收错误，A7通知上层。S#{0}:{1}", SeqId, _LocalPort);
        var notice = new ActionExecInfo(new Action7 { Settings = _Context, SocketOpts = _SocketOpts });
        notice.Fail(errorCode, errorString);
        _PushQueue.Enqueue(notice);
    }

    private void DropAll()
    {
        if (_SendList.Count > 0)
            _Logger.Warn("上行数据包被抛弃，回调略。{0} S#{1}:{2} ", GetSendListInfo(""), SeqId, _LocalPort);
        if (_EchoQueue.Count > 0)
            _Logger.Warn("返回数据包被抛弃，回调略。{0} S#{1}:{2}", GetEchoQueueInfo("", echo: true, push: false), SeqId, _LocalPort);
        if (_PushQueue.Count > 0)
            _Logger.Warn("推送数据包被抛弃，回调略。{0} S#{1}:{2}", GetEchoQueueInfo("", echo: false, push: true), SeqId, _LocalPort);
        // Only requests without a reply get the stopped callback; answered ones and pushes are
        // just disposed.
        foreach (var waiting in _SendList)
            waiting.Action.InvokeStoppedCallback();
        foreach (var one in _SendList.Concat(_EchoQueue).Concat(_PushQueue).ToList())
            one.Dispose();
        _SendList.Clear();
        _EchoQueue.Clear();
        _PushQueue.Clear();
    }
}
