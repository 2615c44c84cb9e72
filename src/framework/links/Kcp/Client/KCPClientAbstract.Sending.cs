/*
 * Takes messages to the engine and the engine's output to the socket. Handshakes and the close go
 * through SendOwn_MT, messages from the queue come by way of DoSendInner_MT, and both end in
 * DoSend_Dispose. What the engine makes of them reaches KCPSendDataHandler_MT, which puts the
 * session ids and the number in front and sends one datagram.
 */
using System.Net.Sockets;

namespace KXFrameWork.Net;

partial class KCPClientAbstract
{
    private readonly Random random = new();
    private byte[] greeting = [];

    private void SendHandShake1_MT() => SendOwn_MT(
        DataPackUtils.ConvertAppData2KCPUpData(KCPUpDataTypeTag.HANDSHAKE1, greeting, tryZip: false, NextSequence()), "NK1CF");

    private void SendHandShake3_MT() => SendOwn_MT(DataPackUtils.GetHandShakeData3(this, NextSequence()), "NK3CF");

    private void SendClose_MT() => SendOwn_MT(DataPackUtils.GetCloseSB(NextSequence()), "CLOSE");

    private void SendOwn_MT(SmartBufferEx<KCPSBState> message, string title)
    {
        // Must come first, as DoSend_Dispose gives the buffer back.
        LogSend(message, title);
        DoSend_Dispose(message);
    }

    /// <summary>Gives a message to the engine.</summary>
    private void DoSend_Dispose(SmartBufferEx<KCPSBState> message)
    {
        try
        {
            var data = message.Data.AsSpan(0, message.Size);
            // The number was written into the head when the message was made. The size counts
            // without that head.
            var (seq, size) = (DataPackUtils.SequenceOf(data), data.Length - DataPackUtils.KCPUPDATA_PACK_ADDED_SIZE);
            DebugInfo.AppData.Send.LastSize = size;
            DebugInfoKCP.KCPUpHeader.Send.LastSize = DataPackUtils.KCPUPDATA_PACK_ADDED_SIZE;
            Logs.App.Add(new(AppDataDir.SEND, seq, Kcp!.IClock, size, LoopCount));
            Kcp.Send(data, seq);
        }
        finally
        {
            // The buffer goes back whether or not Send succeeds, so the caller must not use it
            // afterwards and the engine can't keep a reference to it.
            KCPSBPools.SmartReturn(message);
        }
    }

    /// <summary>Sends what the engine packed.</summary>
    private void KCPSendDataHandler_MT(uint sendSeq, ReadOnlySpan<byte> segments)
    {
        if (NeedTrace(KCPClientLoggers.Datagrams))
            DataPackUtils.TraceKCPDownBuffer(KCPClientLoggers.Datagrams, ">>", segments, "UDPCF", "C", DisplayName);
        var datagram = DataPackUtils.PackKCPDownData2UDPData(random, ServerSessionId, ClientSessionId, segments, sendSeq);
        // Noted before sending, so a datagram that the socket refuses is in the log as well.
        Logs.Sent.Add(new(sendSeq, Kcp!.IClock, (ushort)datagram.Size, (uint)LoopCount));
        DebugInfo.RAWSendBandwidth.LastSize = datagram.Size;
        DebugInfoKCP.UdpHeader.Send.LastSize = DataPackUtils.KCPDOWN_DATA_OFFSET;
        try
        {
            // Thrown inside the try, so it takes the same way as a real network failure: logged,
            // and the link goes on.
            if (KCPGlobalOptions.Happens(nameof(KCPGlobalOptions.SimuUdpSendExcetionClient)))
                throw new SocketException((int)SocketError.NetworkDown);
            // Once the link has given up its socket, nothing is sent and no error arises.
            socket?.Send(datagram.Data.AsSpan(0, datagram.Size));
        }
        catch (SocketException e)
        {
            // It counts as lost and is sent again.
            logger.WarnOrError(
                !KCPGlobalOptions.LogNetErrorAsError, "[{0}:{1}] {2} Udp发送异常", e.NativeErrorCode, e.SocketErrorCode, e.Message);
        }
        catch (Exception e)
        {
            logger.Error(e, "Udp发送异常");
            // Anything but a SocketException isn't treated as a loss and ends the link with
            // SendFail.
            throw new ExitException(PlayerLinkStatus.SendFail, "Udp发送异常", e);
        }
        finally
        {
            KCPSBPools.SmartReturn(datagram);
        }
    }
}
