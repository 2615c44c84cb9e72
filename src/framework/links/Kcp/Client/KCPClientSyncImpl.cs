using System.Net.Sockets;

namespace KXFrameWork.Net;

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
