/*
 * Brings datagrams from the socket to the link's user. The receiving loop runs on system threads
 * and only queues buffers in SendQueue; the link's rounds take them out and pass them to
 * ProcessReceivedUDP_MT, which drops what isn't for this session. The engine joins the segments to
 * messages, and ProcessKCPUpData_MT delivers application data or acts on handshake and close. An
 * error there that must end the link is thrown as an ExitException with the link's last status.
 */
using System.Buffers.Binary;
using System.Net.Sockets;
using System.Text;

namespace KXFrameWork.Net;

// What the server sent: from the socket to the link's queue, and from there to its user.
partial class KCPClientAbstract
{
    protected const int LongestDatagram = 2048;

    private const string NotUnderstood = "KCP输出的数据格式不对，无法UnPackKCPUpDownData。";

    /// <summary>From now on datagrams come, until the socket is closed.</summary>
    protected virtual void BeginReceive(Socket from) => _ = ReceiveCallback_SYSThread(from);

    /// <summary>On whichever thread the system has for it.</summary>
    private async Task ReceiveCallback_SYSThread(Socket from)
    {
        for (var more = true; more;)
        {
            // A new buffer for each datagram, because the last one belongs to the queue once it is
            // posted.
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

    /// <summary>
    /// The object is new because the object pools belong to the ticking threads and this runs on
    /// others. The bytes still come from the shared byte pool.
    /// </summary>
    protected static SmartBufferEx<KCPSBState> NewDatagram() =>
        KCPSBPools.CreateFromPool(LongestDatagram, KCPDataDirection.RECEIVE, AllocateMode.NOPOOL);

    /// <returns>False when the link has ended.</returns>
    protected bool Post(SmartBufferEx<KCPSBState> datagram)
    {
        // Comes before the buffer is queued, so after an exception from here GoesOn can still
        // return it.
        KCPGlobalOptions.Fail(nameof(KCPGlobalOptions.SimuUdpReceiveExceptionClient));
        // Both clocks are read on arrival, so that the round can tell how long the datagram lay in
        // the queue.
        datagram.State = new(KCPDataDirection.RECEIVE, Kcp!.IClock, SharedG.TS, AllocateMode.NOPOOL);
        if (SendQueue.Enqueue(datagram, forceAsync: true))
            return true;
        // A closed queue doesn't take the buffer over, so it goes back here. Otherwise the round
        // returns it after use.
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
        // These don't end the link by themselves. If the server stays away, Round_MT ends it with
        // TimedOut once LazyIntervalSeconds have passed in silence.
        if (code is SocketError.ConnectionRefused or SocketError.ConnectionReset or SocketError.MessageSize or SocketError.TimedOut)
            return true;
        logger.Warn(e, "KCPC{0} UDP接收异常[{1}]", DisplayName, (int)(code ?? 0));
        // The status isn't touched from this thread. The signal makes the link's next round throw
        // the ExitException with ReceiveFail.
        DoSendToKCP_APPTHREAD(KCPSigals.ReceiveFailSignal);
        return false;
    }

    // What comes out of the queue.

    private void ProcessReceivedUDP_MT(byte[] data, int size, KCPSBState state)
    {
        var valid = DataPackUtils.UnPackUDPData(data, size, out var type);
        if (type == UDPDataTypeTag.PONG)
        {
            // A pong shows that a datagram of its size gets through. If the probe accepts it, the
            // engine may pack datagrams up to that size.
            if (probe?.OnPong(size) == true)
                Kcp!.IncUDPPacketMTUTo(size);
            // Returns before lastHeard is set, so pongs alone don't keep a link from timing out.
            return;
        }
        if (!valid
            || !DataPackUtils.UnPackDecryptedUDPData2KCPDownData(data.AsSpan(0, size), out var remoteSessionId, out var localSessionId)
            || localSessionId != ClientSessionId)
        {
            // Malformed datagrams and those for another session are counted and dropped. They
            // neither end the link nor count as a sign of life.
            TrashBW.LastSize = size;
            return;
        }
        DebugInfo.RAWRecvBandwidth.LastSize = size;
        DebugInfoKCP.UdpHeader.Recv.LastSize = DataPackUtils.KCPDOWN_DATA_OFFSET;
        // Restarts the time of silence. Round_MT checks it after the queue is empty, so a datagram
        // that was still waiting there counts in time.
        lastHeard = Kcp!.IClock;
        var datagram = data.AsSpan(0, size);
        Logs.Received.Add(DataPackUtils.UnpackUDPRecvRecord(
            datagram, Kcp, (uint)(SharedG.TS - state.UDPRawTS), state.TS, sleptAt, wokeAt, LoopCount));
        ProcessKCPDownData_MT(datagram[DataPackUtils.KCPDOWN_DATA_OFFSET..], DataPackUtils.NumberOf(datagram), remoteSessionId);
    }

    /// <summary>Segments become messages.</summary>
    private void ProcessKCPDownData_MT(ReadOnlySpan<byte> segments, uint udpSeq, ushort remoteSessionId)
    {
        if (NeedTrace(KCPClientLoggers.Datagrams))
            DataPackUtils.TraceKCPDownBuffer(KCPClientLoggers.Datagrams, "<<", segments, "UDPCR", "C", DisplayName);
        Kcp!.Input(segments, udpSeq);
        // One datagram may complete no message or several, so this reads on until PeekSize is
        // negative.
        while (Kcp.PeekSize() is >= 0 and var size)
        {
            var message = KCPLibEx.SharedBytePool.Rent(size);
            try
            {
                Kcp.Recv(message);
                ProcessKCPUpData_MT(message, size, remoteSessionId);
            }
            finally
            {
                // Goes back even when a handler throws, and right after it returns.
                KCPLibEx.SharedBytePool.Return(message);
            }
        }
    }

    private void ProcessKCPUpData_MT(byte[] message, int length, ushort remoteSessionId)
    {
        const int Start = DataPackUtils.APP_DATA_OFFSET;
        // A strange datagram is just dropped, but a message that the engine has already put
        // together and that can't be unpacked ends the link.
        if (KCPGlobalOptions.Happens(nameof(KCPGlobalOptions.SimuKCPUpDataFormatErrorClient))
            || !DataPackUtils.TryUnPackKCPUpData2AppData(message.AsSpan(0, length), out var type))
            throw new ExitException(PlayerLinkStatus.DataError, NotUnderstood);
        // MAX has no case below, so the default branch ends the link as for a type unknown here.
        if (KCPGlobalOptions.Happens(nameof(KCPGlobalOptions.SimuKCPUpDataTypeErrorClient)))
            type = KCPUpDataTypeTag.MAX;
        var size = length - Start;
        DebugInfo.AppData.Recv.LastSize = size;
        DebugInfoKCP.KCPUpHeader.Recv.LastSize = DataPackUtils.KCPUPDATA_PACK_ADDED_SIZE;
        switch (type)
        {
            case KCPUpDataTypeTag.APP:
                LogAppReceive("APPCR", message, size);
                Deliver(message, Start, size);
                break;
            case KCPUpDataTypeTag.APPZIPPED:
                LogAppReceive("APPCR", message, size, zipped: true);
                using (var data = DataPackUtils.UnzipAppData(message, Start, size)
                    ?? throw new ExitException(PlayerLinkStatus.DataError, "KCP输出的APPZIP数据解压错误"))
                    Deliver(data.Data!, data.Offset, data.Size);
                break;
            case KCPUpDataTypeTag.CLOSE:
                LogAppReceive("CLOSE", message, size);
                ProcessClose_MT();
                break;
            case KCPUpDataTypeTag.HANDSHAKE2:
                LogAppReceive("NK2CR", message, size);
                // Set before the answer is processed, so that datagrams packed from here on, with
                // handshake 3 or a close, carry the server's session.
                ServerSessionId = remoteSessionId;
                ProcessHandShake2Data_MT(message, Start, size);
                break;
            default:
                throw new ExitException(PlayerLinkStatus.DataError, "KCP输出的数据格式不对：kcpUpDataType不对。");
        }
    }

    /// <summary>
    /// The array is rented or unzipped only for this call, so the user must copy what he wants to
    /// keep. Data that comes before the link is connected, or once it is closing, is dropped.
    /// </summary>
    private void Deliver(byte[] data, int offset, int size)
    {
        if (Status != PlayerLinkStatus.Connected)
            return;
        try
        {
            RecvData?.Invoke(this, data, offset, size);
        }
        catch (Exception e)
        {
            throw HandlerFailed(e, "调用RecvData过程出现异常。RecvData实现者BUG。");
        }
    }

    private void ProcessClose_MT()
    {
        // Asked before InvokeEvent_MT changes the status. A close that the server began is
        // answered; in Closing1 our own is already out and this is the reply to it, so nothing
        // more is sent.
        var answers = Status.IsClosable();
        if (!answers && Status != PlayerLinkStatus.Closing1)
            return;
        InvokeEvent_MT(PlayerLinkStatus.Closing2);
        if (answers)
            SendClose_MT();
    }

    /// <summary>Whether the server accepts; the client's address, with its length; what the room says.</summary>
    private void ProcessHandShake2Data_MT(byte[] data, int offset, int size)
    {
        const int Fixed = 1 + sizeof(int);
        if (Status != PlayerLinkStatus.InConnect)
        {
            if (NeedTrace(logger))
                logger.Trace("KCPC{0} HANDSHAKE RET, omitted. Status=[{1}]", DisplayName, Status);
            return;
        }
        // The size is checked first, as the length can't be read from fewer than 5 bytes. The
        // length is compared unsigned with what is left, so a huge one is refused too and the
        // casts to int below can't overflow.
        if (size < Fixed
            || BinaryPrimitives.ReadUInt32LittleEndian(data.AsSpan(offset + 1)) is var address && address > size - Fixed)
            throw new ExitException(PlayerLinkStatus.DataError, NotUnderstood);
        var accepted = data[offset] != 0;
        ClientEndPoint = Encoding.ASCII.GetString(data, offset + Fixed, (int)address);
        offset += Fixed + (int)address;
        size -= Fixed + (int)address;
        if (accepted)
            ProcessHandShakeAccepted_MT(data, offset, size);
        else
            ProcessHandShakeRejected_MT(data, offset, size);
    }

    private void ProcessHandShakeRejected_MT(byte[] data, int offset, int size)
    {
        if (NeedTrace(logger))
            logger.Trace("KCPC{0} HANDSHAKE Refused, PlayerLinkStatus.ConnectRefused.", DisplayName);
        InvokeEvent_MT(PlayerLinkStatus.ConnectRefused);
        try
        {
            RefusedEvent?.Invoke(this, data, offset, size);
        }
        catch (Exception e)
        {
            throw HandlerFailed(e, "调用RefusedEvent出现异常，退出Link。");
        }
        // The link isn't over with the refusal: it goes to Closing1 and stays until the server's
        // close arrives or silence ends it.
        ClosePolitely_MT();
    }

    private void ProcessHandShakeAccepted_MT(byte[] data, int offset, int size)
    {
        bool agreed;
        try
        {
            // Without a validator each accepted handshake counts as agreed.
            agreed = validator?.Invoke(data, offset, size) ?? true;
        }
        catch (Exception e)
        {
            throw HandlerFailed(e, "调用 HandShakeValidator 出现异常。");
        }
        if (!agreed)
        {
            if (NeedTrace(logger))
                logger.Debug("KCPC{0} HANDSHAKE RET OK, But PlayerLinkStatus.ConnectAbandoned.", DisplayName);
            InvokeEvent_MT(PlayerLinkStatus.ConnectAbandoned);
            // The server has accepted already, so it must be told by a close that the client
            // doesn't want the link.
            ClosePolitely_MT();
            return;
        }
        if (NeedTrace(logger))
            logger.Debug("KCPC{0} HANDSHAKE RET OK, 连接成功 本机[{1}].", DisplayName, ClientEndPoint);
        // Reaches the engine before Connected is announced, so nothing that a handler sends then
        // can get ahead of it.
        SendHandShake3_MT();
        DebugInfo.ConnectedTime = DateTime.UtcNow;
        InvokeEvent_MT(PlayerLinkStatus.Connected);
        if (!KCPGlobalOptions.EnableMTUPing)
            return;
        // Starts only now because it needs the client's address as the server sees it, which came
        // with handshake 2.
        probe = new(ServerEndPoint!, ClientEndPoint!);
        probe.DoWork();
    }

    /// <summary>
    /// Returns the exception for the caller to throw, so the compiler sees that the path ends
    /// there.
    /// </summary>
    private static ExitException HandlerFailed(Exception e, string message)
    {
        logger.Error(e, message);
        return new(PlayerLinkStatus.CallbackException, message, e);
    }
}
