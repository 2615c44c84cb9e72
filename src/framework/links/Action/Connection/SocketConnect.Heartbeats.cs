/*
 * Sends heartbeats in two ways: Update calls UpdateHeartbeat, and KeepAlive starts a chain of
 * scheduled callbacks that needs no frames. Both go through SendHeartbeat, which queues the
 * package with Post. The receive loop hands replies to TakeHeartbeat, which turns them into
 * round-trip samples. As these may run on different threads, _HBSyncObj guards the last id and its
 * time.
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
    /// Identity of the running chain; a callback that finds another object or null here ends
    /// itself.
    /// </summary>
    private volatile object? keepAliveSession;
    private int _KeepAliveSeq, _KeepAliveTaskCount;

    /// <summary>Sends heartbeats also when nobody calls <see cref="Update"/>, but not for ever.</summary>
    public void KeepAlive(bool keep)
    {
        // _KeepAlive stays true after a chain has expired, so a new one needs KeepAlive(false)
        // first.
        if (keep == _KeepAlive)
            return;
        _KeepAlive = keep;
        keepAliveSession = null;
        if (!keep || _SocketOpts.NoHeartBeat || Closed || failure is not null)
            return;
        var session = keepAliveSession = new();
        var seq = _KeepAliveSeq++;
        _HeartBeatLogger.Info("开启后台KeepAlive任务 #{0} 总{1}", seq, Interlocked.Increment(ref _KeepAliveTaskCount));
        KeepAliveLater(session, seq, Stopwatch.GetTimestamp());
    }

    private void KeepAliveLater(object session, int seq, long began) => KXSharedPoolFiber.TheOne.Schedule(() =>
    {
        // Checked only when a callback fires, so a chain can outlive its limit by about one
        // interval: with a beat each 30 s and a limit of 100 s, it ends at 120 s.
        var reason = Closed ? "关闭"
            : failure is not null ? "接收错误"
            : keepAliveSession != session ? "失效"
            : Stopwatch.GetElapsedTime(began).TotalSeconds >= SocketConnectConfig.KeepAliveMaxSeconds ? "到期" : null;
        if (reason is not null)
        {
            _Logger.Info("后台KeepAlive任务结束 #{0} {1} 总{2}", seq, reason, Interlocked.Decrement(ref _KeepAliveTaskCount));
            return;
        }
        // Without a socket, Post might open the connection from here, so the chain skips this beat
        // and only schedules the next.
        if (_Socket is not null)
            SendHeartbeat();
        KeepAliveLater(session, seq, began);
    }, _Context.HeartBeatIntervalMS);

    /// <summary>
    /// Run starts both stopwatches once the socket is connected, so nothing is sent or logged here
    /// before that.
    /// </summary>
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
        var (data, timeout) = BuildHeartBeatPackage();
        using (data)
            Post(data, timeout, null);
    }

    private (BufferFromPool Data, int TimeoutMS) BuildHeartBeatPackage()
    {
        lock (_HBSyncObj)
        {
            // The id and its time change together under the lock, or a reply could be measured
            // against the wrong heartbeat.
            var data = NetWriter.BuildHearbeatPackage(_SocketOpts.DevFlagToServer, out _LastHeartBeatMsgId);
            lastHeartbeat = Stopwatch.GetTimestamp();
            var timeout = CalcTimeout(_Context.HeartBeatTimeoutMS);
            if (_LogUpperSend)
                _HeartBeatLogger.Trace("M{2:D3} > 心跳包 S{0}:{1} {3}. [{4}]", SeqId, _LocalPort, _LastHeartBeatMsgId, data.Size, GetSimpleTimeoutString(timeout));
            return (data, timeout);
        }
    }

    private int CalcTimeout(int orgTimeoutMS) => _SocketOpts.NoActionTimeOut ? OneDay : orgTimeoutMS;

    /// <summary>An older one says nothing of how fast the server answers.</summary>
    private void TakeHeartbeat(int msgId)
    {
        // If id 8 was built at 0 ms and its reply comes at 80 ms, the sample is 80; time spent
        // waiting in outgoing is included.
        lock (_HBSyncObj)
            if (msgId == _LastHeartBeatMsgId)
                traffic.RoundTrip((int)Stopwatch.GetElapsedTime(lastHeartbeat).TotalMilliseconds);
    }
}
