/*
 * Keeps an idle connection in use and measures how fast the server answers. UpdateHeartbeat sends
 * when no request is waiting, while KeepAlive starts a chain of scheduled steps that sends without
 * it. Both go through SendHeartbeat, which notes the id and time of the latest heartbeat for
 * TakeHeartbeat to compare with the reply.
 */
using System.Diagnostics;

namespace KXFrameWork.Scut;

// Both ends know that the other is still there, also while the game stands still.
public sealed partial class SocketConnect
{
    private const int Heartbeat = 1;

    private static readonly IKXLogger _HeartBeatLogger = KXLogManager.GetLogger("GSOCKHB");

    private readonly Stopwatch _HeartbeatSW = new(), _NetTongjiInfoSW = new();
    private readonly Lock _HBSyncObj = new();
    private int _LastHeartBeatMsgId = -1;
    private long lastHeartbeat;
    private bool _KeepAlive;
    /// <summary>
    /// Known by identity: a scheduled step that holds another object than this one belongs to an
    /// earlier KeepAlive and ends.
    /// </summary>
    private volatile object? keepAliveSession;

    /// <summary>Sends heartbeats also when nobody calls <see cref="Update"/>, but not for ever.</summary>
    public void KeepAlive(bool keep)
    {
        // Asking again for what is already set changes nothing, so it doesn't extend the time
        // limit either.
        if (keep == _KeepAlive)
            return;
        _KeepAlive = keep;
        keepAliveSession = null;
        if (!keep || _SocketOpts.NoHeartBeat || Closed || failure is not null)
            return;
        var session = keepAliveSession = new();
        _HeartBeatLogger.Info("开启后台KeepAlive任务 S#{0}", SeqId);
        KeepAliveLater(session, Stopwatch.GetTimestamp());
    }

    /// <summary>
    /// Each step schedules the next and hands on the same start time, so the limit counts from when
    /// KeepAlive was switched on.
    /// </summary>
    private void KeepAliveLater(object session, long began) => KXSharedPoolFiber.TheOne.Schedule(() =>
    {
        var reason = Closed ? "关闭"
            : failure is not null ? "接收错误"
            : keepAliveSession != session ? "失效"
            : Stopwatch.GetElapsedTime(began).TotalSeconds >= SocketConnectConfig.KeepAliveMaxSeconds ? "到期" : null;
        if (reason is not null)
        {
            _Logger.Info("后台KeepAlive任务结束 {0} S#{1}", reason, SeqId);
            return;
        }
        // Before there is a socket the step sends nothing, but the chain goes on.
        if (_Socket is not null)
            SendHeartbeat();
        KeepAliveLater(session, began);
    }, _Context.HeartBeatIntervalMS);

    private void UpdateHeartbeat()
    {
        // Requests say the same.
        if (!_SocketOpts.NoHeartBeat && _SendList.Count == 0 && _HeartbeatSW.IsRunning && _HeartbeatSW.ElapsedMilliseconds >= _Context.HeartBeatIntervalMS)
        {
            SendHeartbeat();
            _HeartbeatSW.Restart();
        }
        if (_NetTongjiInfoSW.IsRunning && _NetTongjiInfoSW.Elapsed.TotalSeconds >= SocketConnectConfig.NetTongjiInterval)
        {
            LogNetDebugInfo(info: false, "");
            LogNetDebugInfoAll(info: false);
            _NetTongjiInfoSW.Restart();
        }
    }

    private void SendHeartbeat()
    {
        BufferFromPool data;
        // Id and time change together, or a reply could be measured against the time of another
        // heartbeat. The time is taken before queueing, so waiting behind other frames counts as
        // part of the round trip.
        lock (_HBSyncObj)
        {
            data = NetWriter.BuildHearbeatPackage(_SocketOpts.DevFlagToServer, out _LastHeartBeatMsgId);
            lastHeartbeat = Stopwatch.GetTimestamp();
        }
        using (data)
            Post(data, _SocketOpts.NoActionTimeOut ? OneDay : _Context.HeartBeatTimeoutMS, null);
    }

    /// <summary>An older one says nothing of how fast the server answers.</summary>
    private void TakeHeartbeat(int msgId)
    {
        lock (_HBSyncObj)
            if (msgId == _LastHeartBeatMsgId)
                traffic.RoundTrip((int)Stopwatch.GetElapsedTime(lastHeartbeat).TotalMilliseconds);
    }
}
