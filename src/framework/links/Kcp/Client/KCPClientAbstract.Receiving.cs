using System.Net.Sockets;

namespace KXFrameWork.Net;

// From the socket to the link's queue.
partial class KCPClientAbstract
{
    protected const int LongestDatagram = 2048;

    /// <summary>From now on datagrams come, until the socket is closed.</summary>
    protected virtual void BeginReceive(Socket from) => _ = ReceiveCallback_SYSThread(from);

    /// <summary>On whichever thread the system has for it.</summary>
    private async Task ReceiveCallback_SYSThread(Socket from)
    {
        for (var more = true; more;)
        {
            var datagram = NewDatagram();
            try
            {
                datagram.Size = await from.ReceiveAsync(datagram.Data.AsMemory(0, LongestDatagram)).ConfigureAwait(false);
                more = Post(datagram);
            }
            catch (Exception e)
            {
                more = GoesOn(datagram, e);
            }
        }
    }

    protected static SmartBufferEx<KCPSBState> NewDatagram() =>
        KCPSBPools.CreateFromPool(LongestDatagram, KCPDataDirection.RECEIVE, AllocateMode.NOPOOL);

    /// <returns>False when the link has ended.</returns>
    protected bool Post(SmartBufferEx<KCPSBState> datagram)
    {
        KCPGlobalOptions.Fail(nameof(KCPGlobalOptions.SimuUdpReceiveExceptionClient));
        datagram.State = new(KCPDataDirection.RECEIVE, Kcp!.IClock, SharedG.TS, AllocateMode.NOPOOL);
        if (SendQueue.Enqueue(datagram, forceAsync: true))
            return true;
        KCPSBPools.SmartReturn(datagram);
        return false;
    }

    /// <returns>False when nothing more will come.</returns>
    protected bool GoesOn(SmartBufferEx<KCPSBState> datagram, Exception e)
    {
        KCPSBPools.SmartReturn(datagram);
        // The link closed it.
        if (socket is null)
            return false;
        // The server may not be there yet, or a datagram isn't one of its own.
        var code = (e as SocketException)?.SocketErrorCode;
        if (code is SocketError.ConnectionRefused or SocketError.ConnectionReset or SocketError.MessageSize or SocketError.TimedOut)
            return true;
        logger.Warn(e, "KCPC{0} UDP接收异常[{1}]", DisplayName, (int)(code ?? 0));
        DoSendToKCP_APPTHREAD(KCPSigals.ReceiveFailSignal);
        return false;
    }
}
