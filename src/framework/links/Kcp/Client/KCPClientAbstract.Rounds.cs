using System.Security.Cryptography;

namespace KXFrameWork.Net;

// The link's life between its start and its end: round after round, each when something happened or is due.
partial class KCPClientAbstract
{
    private KXUDPPingHelper? probe;
    private uint lastHeard, sleptAt, wokeAt, nextUpdate;
    private long wokeTicks;

    /// <summary>For tests of what happens then: the next message can't be sent.</summary>
    internal bool SimuSendInnerException { get; set; }

    /// <summary>How a link that hears nothing any more says so.</summary>
    protected virtual string SilenceMessage => "超时";

    protected void Start_MT()
    {
        lastHeard = Kcp!.IClock;
        InvokeEvent_MT(PlayerLinkStatus.InConnect);
        BeginReceive(socket!);
        SendHandShake1_MT();
    }

    /// <summary>How long to wait for something to happen, in milliseconds.</summary>
    protected int CalcUpdateTimeout()
    {
        var now = sleptAt = Kcp!.IClock;
        // One more, as it ends when the time is over and not when it is reached.
        var patience = LazyIntervalSeconds * 1000 + 1 - (long)(now - lastHeard);
        var wait = Utils.CalcTimeOut(nextUpdate, now, 0, (int)Math.Max(0, patience), Status);
        if (NeedTrace(KCPClientLoggers.Rounds))
            TraceSleep(wait);
        return wait;
    }

    /// <param name="woken">By something in the queue. Otherwise the time was up.</param>
    protected void Round_MT(bool woken)
    {
        (wokeAt, wokeTicks) = (Kcp!.IClock, SharedG.TS);
        Kcp.LoopNo = ++LoopCount;
        DebugInfo.LastWakeupTime = DateTime.UtcNow;
        if (NeedTrace(KCPClientLoggers.Rounds))
            TraceWakeUp(woken);
        // The other end may not know yet that it is over, so the link stays until nothing comes any more.
        if (!woken && Status == PlayerLinkStatus.Closing2 && Kcp.Idle())
        {
            if (NeedTrace(KCPClientLoggers.Rounds))
                TraceEnd("KCPC{0} Loop{1} Disconnected {2}MS");
            InvokeExitEvent_MT(PlayerLinkStatus.Disconnected, "正常退出");
            return;
        }
        ProcessSendRecvQueue_MT();
        if (Kcp.IClock - lastHeard > LazyIntervalSeconds * 1000)
        {
            if (NeedTrace(KCPClientLoggers.Rounds))
                TraceEnd("KCPC{0} Loop{1} ▼▼C▼▼ TimedOut");
            InvokeExitEvent_MT(PlayerLinkStatus.TimedOut, SilenceMessage);
        }
        else
            SafeUpdata_MT();
    }

    private void ProcessSendRecvQueue_MT()
    {
        SendQueue.Switch();
        counts = (SendQueue.Empty() ? 1 : 0, 0, 0, 0);
        while (!SendQueue.Empty())
            switch (SendQueue.Dequeue())
            {
                case { State.Direction: KCPDataDirection.SIGNAL } signal:
                    counts.Signals++;
                    TryProcessSignal_MT(signal);
                    break;
                case { State.Direction: KCPDataDirection.RECEIVE } datagram:
                    counts.Received++;
                    try
                    {
                        if (KCPGlobalOptions.SimuUdpTrashPacketClient)
                            ProcessReceivedUDP_MT(RandomNumberGenerator.GetBytes(datagram.Size), datagram.Size, datagram.State);
                        ProcessReceivedUDP_MT(datagram.Data!, datagram.Size, datagram.State);
                    }
                    finally
                    {
                        KCPSBPools.SmartReturn(datagram);
                    }
                    break;
                case var message:
                    counts.Sent++;
                    DoSendInner_MT(message);
                    break;
            }
    }

    private void DoSendInner_MT(SmartBufferEx<KCPSBState> message)
    {
        Interlocked.Add(ref queuedHereSize, -message.Size);
        try
        {
            if (SimuSendInnerException)
                throw new InvalidOperationException("模拟错误");
            DoSend_Dispose(message);
        }
        catch (Exception e)
        {
            const string Message = "DoSendToKCP_SENDTHREAD 出现异常";
            KCPSBPools.SmartReturn(message);
            logger.Error(e, Message);
            throw new ExitException(PlayerLinkStatus.InnerException, Message, e);
        }
    }

    private void TryProcessSignal_MT(SmartBufferEx<KCPSBState> signal)
    {
        if (signal == KCPSigals.ReceiveFailSignal)
            throw new ExitException(PlayerLinkStatus.ReceiveFail, "接收异常");
        if (signal == KCPSigals.RuteCloseSignal)
        {
            logger.Debug("KCPC{0} CloseForcefully", DisplayName);
            throw new ExitException(PlayerLinkStatus.Disconnected, "被强制终止");
        }
        Mini.ThrowIfFalse(signal == KCPSigals.PoliteCloseSignal, "Merrow程序编写错误。TryProcessSignal");
        if (!Status.IsClosable())
            return;
        logger.Debug("KCPC{0} Do CloseGracefully", DisplayName);
        ClosePolitely_MT();
    }

    private void ClosePolitely_MT()
    {
        InvokeEvent_MT(PlayerLinkStatus.Closing1);
        SendClose_MT();
    }

    private void SafeUpdata_MT()
    {
        var flushed = Kcp!.Update(out var next);
        if (NeedTrace(KCPClientLoggers.Rounds))
            TraceRound(flushed ? "Flushed" : next == nextUpdate ? "Skipped" : "Updated", next);
        nextUpdate = next;
        sentBefore = Kcp.SentDataSize;
        Kcp.ResetSegSndRcvCount();
    }
}
