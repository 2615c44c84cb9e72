using System.Net.Sockets;

namespace KXFrameWork.Net;

/// <summary>Makes links to room servers. Each link connects once.</summary>
public static class KCPClientFactory
{
    /// <summary>Which links are traced, see <see cref="KCPClientLoggers"/>. Any thread may ask.</summary>
    public static Func<IPlayerLink, bool>? NeedTraceFunc { get; set; }

    /// <summary>A link with a thread of its own.</summary>
    /// <param name="displayName">Names the link in logs, here and on the server.</param>
    /// <param name="state">The caller's, see <see cref="IPlayerLink.State"/>.</param>
    public static IPlayerLinkClientSync CreateSync(uint displayName, object? state, RecvDataHandler? recvData) =>
        CreateSync(displayName, traceMe: false, 0, 0, 0, state, recvData);

    /// <inheritdoc cref="CreateSync(uint, object?, RecvDataHandler?)"/>
    /// <param name="traceMe">Traces this link, here and on the server.</param>
    /// <param name="appSRLogMaxSize">Notes so many messages, or what all links note at least; see <see cref="LinkLogs"/>.</param>
    /// <param name="segLogMaxSize">The same for segments, in bytes.</param>
    /// <param name="udpRecvRecordMemSize">The same for datagrams, in bytes.</param>
    public static IPlayerLinkClientSync CreateSync(
        uint displayName, bool traceMe, int appSRLogMaxSize, int segLogMaxSize, int udpRecvRecordMemSize, object? state, RecvDataHandler? recvData) =>
        new KCPClientSyncImpl(displayName, traceMe, LinkLogs.Default(appSRLogMaxSize, segLogMaxSize, udpRecvRecordMemSize), state, recvData);

    /// <summary>A link that runs as a task, and takes no thread while it waits.</summary>
    /// <inheritdoc cref="CreateSync(uint, object?, RecvDataHandler?)"/>
    public static IKXNetClientASync CreateASync(uint displayName, object? state, RecvDataHandler? recvData) =>
        CreateASync(wrapper: false, displayName, state, recvData);

    /// <inheritdoc cref="CreateASync(uint, object?, RecvDataHandler?)"/>
    public static IKXNetClientASync CreateASync(
        uint displayName, bool traceMe, int appSRLogMaxSize, int segLogMaxSize, int udpRecvRecordMemSize, object? state, RecvDataHandler? recvData) =>
        CreateASync(wrapper: false, displayName, traceMe, appSRLogMaxSize, segLogMaxSize, udpRecvRecordMemSize, state, recvData);

    /// <param name="wrapper">It has a thread of its own all the same.</param>
    /// <inheritdoc cref="CreateASync(uint, object?, RecvDataHandler?)"/>
    public static IKXNetClientASync CreateASync(bool wrapper, uint displayName, object? state, RecvDataHandler? recvData) =>
        CreateASync(wrapper, displayName, traceMe: false, 0, 0, 0, state, recvData);

    /// <inheritdoc cref="CreateASync(bool, uint, object?, RecvDataHandler?)"/>
    public static IKXNetClientASync CreateASync(
        bool wrapper, uint displayName, bool traceMe, int appSRLogMaxSize, int segLogMaxSize, int udpRecvRecordMemSize, object? state,
        RecvDataHandler? recvData)
    {
        var logs = LinkLogs.Default(appSRLogMaxSize, segLogMaxSize, udpRecvRecordMemSize);
        return wrapper
            ? new KCPClientASyncWrapper(displayName, traceMe, logs, state, recvData)
            : new KCPClientASyncImpl(displayName, traceMe, logs, state, recvData);
    }
}

/// <summary>A link with a thread of its own: however busy the program is, it answers in time.</summary>
internal class KCPClientSyncImpl(uint displayName, bool traceMe, LinkLogs logs, object? state, RecvDataHandler? recvData)
    : KCPClientAbstract(displayName, traceMe, logs, state, recvData, new(128, useEvent: true, forceUseOldEvent: true)), IPlayerLinkClientSync
{
    private static readonly IKXLogger _ArrayPoolLogger = KXLogManager.GetLogger("ArrayPool");

    protected override string TypeDisplay => "同步";

    public void Connect(
        string serverEndPoint, byte localSessionId, byte[] handShakeData, Func<byte[], int, int, bool>? hv,
        Action<IPlayerLinkClient, PlayerLinkStatus>? onThreadExit)
    {
        ThrowIfConnectedBefore();
        // A program that has nothing else to do may end.
        new KXThread("KCP主线程", background: true, () =>
        {
            UpdateThread_MT(serverEndPoint, localSessionId, handShakeData, hv);
            if (_ArrayPoolLogger.IsDebugEnabled)
                _ArrayPoolLogger.Debug(KCPLibEx.SharedBytePoolDebugString);
            onThreadExit?.Invoke(this, Status);
            this.SafeCreateKCPRunReportAndUpload(KCPSumUploadHost);
        }).Start();
    }

    protected override void BeginReceive(Socket from)
    {
        if (KCPGlobalOptions.UDPClientSyncUDPAsync)
            base.BeginReceive(from);
        else
            new KXThread("KCP接收线程", background: true, () => ReceiveThread(from)).Start();
    }

    private void UpdateThread_MT(string serverEndPoint, byte localSessionId, byte[] handShakeData, Func<byte[], int, int, bool>? hv)
    {
        if (NeedTrace(logger))
            logger.Trace("▲ C{0} updated thread started. ", DisplayName);
        try
        {
            Setup(serverEndPoint, localSessionId, handShakeData, hv);
            Start_MT();
            while (Status.IsDownAlive())
                Round_MT(woken: CalcUpdateTimeout() is > 0 and var wait && SendQueue.EnqueueEventOld!.WaitOne(wait));
        }
        catch (Exception e)
        {
            ProcessException_MT(e, Status == PlayerLinkStatus.NULL ? "KCPClientSyncImpl.UpdateThread出现异常。" : "UpdateThread_MT 出现异常");
        }
        CleanUp();
        if (NeedTrace(logger))
            logger.Trace("▼ C{0} updated thread stopped. ", DisplayName);
    }

    private void ReceiveThread(Socket from)
    {
        for (var more = true; more;)
        {
            var datagram = NewDatagram();
            try
            {
                datagram.Size = from.Receive(datagram.Data.AsSpan(0, LongestDatagram));
                more = Post(datagram);
            }
            catch (Exception e)
            {
                more = GoesOn(datagram, e);
            }
        }
    }
}

/// <summary>A link that runs as a task: it takes a thread only while it has something to do.</summary>
internal sealed class KCPClientASyncImpl(uint displayName, bool traceMe, LinkLogs logs, object? state, RecvDataHandler? recvData)
    : KCPClientAbstract(displayName, traceMe, logs, state, recvData, new(16)), IKXNetClientASync
{
    public Task MainTask { get; private set; } = Task.CompletedTask;

    protected override string TypeDisplay => "异步";
    protected override string SilenceMessage => "超时(APP{0:0.000}S)".f(DebugInfo.FromLastAppSend);

    public Task RunAsync(string serverEndPoint, byte localSessionId, byte[] handShakeData, Func<byte[], int, int, bool>? hv)
    {
        ThrowIfConnectedBefore();
        return MainTask = Task.Run(() => RunAsyncInner(serverEndPoint, localSessionId, handShakeData, hv));
    }

    private async Task RunAsyncInner(string serverEndPoint, byte localSessionId, byte[] handShakeData, Func<byte[], int, int, bool>? hv)
    {
        try
        {
            Setup(serverEndPoint, localSessionId, handShakeData, hv);
            Start_MT();
            Task filled = SendQueue.EnqueueEvent!.WaitAsync();
            while (Status.IsDownAlive())
            {
                if (CalcUpdateTimeout() is > 0 and var wait)
                    await filled.WaitAsync(TimeSpan.FromMilliseconds(wait)).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
                var woken = filled.IsCompleted;
                if (woken)
                    filled = SendQueue.EnqueueEvent.WaitAsync();
                Round_MT(woken);
            }
        }
        catch (Exception e)
        {
            ProcessException_MT(e, "KCPClientASyncImpl 出现异常。", "KCPClientASyncImpl 运行出现异常");
        }
        CleanUp();
        this.SafeCreateKCPRunReportAndUpload(KCPSumUploadHost);
    }
}

/// <summary>A link with a thread of its own, for those who want to wait for its end.</summary>
internal sealed class KCPClientASyncWrapper(uint displayName, bool traceMe, LinkLogs logs, object? state, RecvDataHandler? recvData)
    : KCPClientSyncImpl(displayName, traceMe, logs, state, recvData), IKXNetClientASync
{
    private readonly TaskCompletionSource<bool> _MainTCS = new(TaskCreationOptions.RunContinuationsAsynchronously);

    public Task MainTask => _MainTCS.Task;

    public Task RunAsync(string serverEndPoint, byte localSessionId, byte[] handShakeData, Func<byte[], int, int, bool>? hv)
    {
        Connect(serverEndPoint, localSessionId, handShakeData, hv, (_, _) => _MainTCS.SetResult(true));
        return MainTask;
    }
}

public interface IHasLazyInterval
{
    /// <summary>The link ends when it hears nothing for so long. To be set before connecting.</summary>
    uint LazyIntervalSeconds { get; set; }
}

/// <summary>Ends a link from within, with its last status.</summary>
internal sealed class ExitException(PlayerLinkStatus status, string message, Exception? cause = null) : Exception(message, cause)
{
    public PlayerLinkStatus Status => status;
}
