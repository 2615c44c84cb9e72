/*
 * Carries a link from its socket to its last log line. Run opens a UDP socket, starts the engine
 * with the handshake and then loops: it sleeps until the inbox has something or a deadline comes,
 * drains the inbox in Step and lets the engine update. Receive runs beside it and hands datagrams
 * over through the inbox, so it leaves engine and status to the loop. Deeper code can end the link
 * by throwing LinkEndedException, which Run turns into a final status through End; the cleanup
 * after that serves normal and failed ends alike.
 */
using System.Buffers;
using System.Globalization;
using System.Net;
using System.Net.Sockets;
using System.Security.Cryptography;
using System.Text.Json;

namespace KXFrameWork.Net;

// What only the link's own task does, but for receiving.
partial class KCPClient
{
    private static int running, created, lastInstance = -1;

    private readonly int instance = Interlocked.Increment(ref lastInstance);
    private readonly Random random = new();
    private readonly CancellationTokenSource ended = new();
    private KCPLib? engine;
    private KXUDPPingHelper? probe;
    private Socket? socket;
    private Func<byte[], int, int, bool>? validator;
    private byte localSession;
    private ushort remoteSession;
    /// <summary>
    /// Readings of the engine's clock in milliseconds. Ages are taken as unsigned differences,
    /// which stay right when the clock passes its largest value: 5 - 4294967291 gives 10.
    /// </summary>
    private uint lastHeard, closedAt, sleptAt, wokeAt;
    private int loop;
    private uint nextUpdate;

    private async Task Run(
        string serverEndPoint, byte localSessionId, byte[] handShakeData, Func<byte[], int, int, bool>? hv)
    {
        Interlocked.Increment(ref running);
        Interlocked.Increment(ref created);
        (localSession, validator) = (localSessionId, hv);
        ApplicationEventHub.OnExit += Leave;
        try
        {
            await Open(serverEndPoint);
            Start(handShakeData);
            while (Status.IsDownAlive())
            {
                sleptAt = engine!.IClock;
                await inbox.Wait(TimeToWait());
                wokeAt = engine.IClock;
                loop++;
                Step();
            }
        }
        catch (LinkEndedException e)
        {
            End(e.Status, e.Message);
        }
        catch (Exception e)
        {
            var message = Status == PlayerLinkStatus.NULL ? "KCPClientSyncImpl.UpdateThread出现异常。" : "UpdateThread_MT 出现异常";
            logger.Error(e, message);
            End(PlayerLinkStatus.InnerException, message);
        }
        ApplicationEventHub.OnExit -= Leave;
        // Cancelling stops a probe that still searches. Closing the inbox before the engine goes
        // makes later posts fail and disposes the buffers still waiting; Receive leaves on its
        // next post, or when the socket goes.
        await ended.CancelAsync();
        inbox.Close();
        CloseSocket();
        engine?.Dispose();
        DebugInfo.ExitTime = DateTime.UtcNow;
        Interlocked.Decrement(ref running);
        LogEnd();
        this.SafeCreateKCPRunReportAndUpload(KCPSumUploadHost);
    }

    /// <summary>An editor lives on when the play ends, and the room should know. Otherwise there is no time for it.</summary>
    private void Leave()
    {
        if (PlatformAware.IsRunningInEnginePlayer)
            CloseForcefully("游戏退出");
        else if (PlatformAware.EngineContext)
            CloseGracefully();
    }

    private void LogEnd()
    {
        const string Line = "▼ {0} KCPC{1} #{2} 结束运行：[{3}] {4} {8} [当前{5}/累计{6}]\n{7}";
        object?[] facts =
            ["异步", DisplayName, instance, Status, ExitMessage, running, created, VerboseStatus, RemoteEndPointDisplayOnly];
        if (Status == PlayerLinkStatus.Disconnected)
            logger.Debug(Line, facts);
        else
            logger.Warn(Line, facts);
    }

    private async Task Open(string serverEndPoint)
    {
        var server = JsonSerializer.Deserialize<SimpleServerEndPoint>(serverEndPoint)!;
        var host = server.InternetIP ?? "";
        RemoteURI = $"{host}-{server.InternetPort}";
        if (!IPAddress.TryParse(host, out var address))
            address = (await Dns.GetHostAddressesAsync(host)).FirstOrDefault()
                ?? throw new Exception("无法解析DNS地址 {0}".f0(host));
        var remote = new IPEndPoint(address, server.InternetPort);
        // Must be set before Start, which puts it into the handshake; Probe parses it back into an
        // address.
        RemoteEndPointDisplayOnly = remote.ToString();

        socket = new(address.AddressFamily, SocketType.Dgram, ProtocolType.Udp)
        {
            ReceiveBufferSize = KCPGlobalOptions.ClientUDPBufferSize,
            SendBufferSize = KCPGlobalOptions.ClientUDPBufferSize,
        };
        // A datagram that a part of the way finds too long may be cut there. The newer protocol hasn't got the setting.
        if (address.AddressFamily == AddressFamily.InterNetwork)
            socket.DontFragment = false;
        await socket.ConnectAsync(remote);
    }

    /// <summary>
    /// Needs the socket and the address from Open. Close takes the same lock: it either sees
    /// started and posts to the inbox, or leaves the flag that is read here.
    /// </summary>
    private void Start(byte[] handShakeData)
    {
        // A close that came while the server's address was looked up counts, or a ghost would join the room.
        lock (startGate)
            started = !stoppedBeforeStarted;
        if (!started)
            throw new LinkEndedException(PlayerLinkStatus.StoppedBeforeStarted, "在没有启动连接前就被外界关闭了。");

        var birth = DebugInfo.ConnectTime = DateTime.UtcNow;
        engine = new(birth, clientSide: true, SendDatagram) { ACKFlushInterval = KCPGlobalOptions.ACKFlushIntervalClient, Logs = Logs };
        engine.NoDelay(true, 0, KCPGlobalOptions.FastResend, true);
        engine.WndSize(KCPGlobalOptions.SndWindow, KCPGlobalOptions.RecvWindow);
        engine.IncUDPPacketMTUTo(KCPGlobalOptions.ForcedUDPMTU);
        // Silence is counted from here, so the server has the whole LazyIntervalSeconds to answer
        // the handshake.
        lastHeard = engine.IClock;
        KVDict["LazySeconds"] = LazyIntervalSeconds.ToString(CultureInfo.InvariantCulture);
        if (KCPGlobalOptions.OverrideAckFlushIntervalSvrFromClient)
            KVDict["SvrAckFlush"] = KCPGlobalOptions.ACKFlushIntervalSvr.ToString(CultureInfo.InvariantCulture);

        // Not awaited, as it goes on beside the loop; it catches its own exceptions and reports
        // failures through the inbox. Enter comes before the handshake, so a handler that throws
        // ends the link with nothing sent.
        _ = Receive(socket!);
        Enter(PlayerLinkStatus.InConnect);
        SendOwn(DataPackUtils.ConvertAppData2KCPUpData(
            KCPUpDataTypeTag.HANDSHAKE1,
            DataPackUtils.PackHandShakeData(new(RemoteEndPointDisplayOnly, DisplayName, IsTraced, Logs.Segments.MemSize, Logs.Received.MemSize, birth, handShakeData)),
            tryZip: false, NextSequence()));
    }

    private void Step()
    {
        DebugInfo.LastWakeupTime = DateTime.UtcNow;
        while (inbox.TryTake(out var kind, out var buffer, out var arrived))
            using (buffer)
                Take(kind, buffer, arrived);
        // Exactly the limit still passes: with 10 seconds, 10000 ms of silence go on and 10001 end
        // the link.
        if (engine!.IClock - lastHeard > LazyIntervalSeconds * 1000)
        {
            End(PlayerLinkStatus.TimedOut, "超时");
            return;
        }
        engine.Update(out nextUpdate);
        // Both are needed: the wait after closing must be over and the engine idle. Otherwise the
        // loop goes round again.
        if (Status == PlayerLinkStatus.Closing2 && TimeSinceClose >= KCPGlobalOptions.ExitWaitAfterClosing2 && engine.Idle())
            End(PlayerLinkStatus.Disconnected, "正常退出");
    }

    private uint TimeSinceClose => engine!.IClock - closedAt;

    /// <summary>
    /// Gives the nearest of up to three deadlines in milliseconds. With lastHeard 5000, a limit of
    /// 10 seconds and now 6000, silence allows 9001; a nextUpdate of 6020 cuts that to 20, and one
    /// of 5990 gives -10, which becomes 0.
    /// </summary>
    private int TimeToWait()
    {
        var now = engine!.IClock;
        // One more, as it ends when the time is over and not when it is reached.
        var wait = (long)lastHeard + LazyIntervalSeconds * 1000 + 1 - now;
        if (nextUpdate != KCPLib.Never)
            wait = Math.Min(wait, (long)nextUpdate - now);
        if (Status == PlayerLinkStatus.Closing2 && TimeSinceClose < KCPGlobalOptions.ExitWaitAfterClosing2)
            wait = Math.Min(wait, KCPGlobalOptions.ExitWaitAfterClosing2 - TimeSinceClose);
        // WaitAsync takes -1 as waiting without end and throws on less, so an overdue deadline
        // must become 0.
        return (int)Math.Max(0, wait);
    }

    /// <summary>
    /// Step disposes the buffer afterwards. A Close that comes when the status isn't closable
    /// matches no case and is dropped. The throws reach Run, which sets the status.
    /// </summary>
    private void Take(LinkItemKind kind, SmartBuffer? buffer, long arrived)
    {
        switch (kind)
        {
            case LinkItemKind.Message:
                // Takes back what Post added; SendingSize then relies on the engine's own count.
                // SendOwn skips the inbox, so its messages must not pass here.
                Interlocked.Add(ref queuedSize, -buffer!.Size);
                SendMessage(buffer);
                break;
            case LinkItemKind.Datagram:
                if (KCPGlobalOptions.SimuUdpTrashPacketClient)
                    TakeDatagram(RandomNumberGenerator.GetBytes(buffer!.Size), buffer.Size, arrived);
                TakeDatagram(buffer!.Data!, buffer.Size, arrived);
                break;
            case LinkItemKind.Close when Status.IsClosable():
                CloseInOrder();
                break;
            case LinkItemKind.CloseForcefully:
                throw new LinkEndedException(PlayerLinkStatus.Disconnected, "被强制终止");
            case LinkItemKind.ReceiveFailed:
                throw new LinkEndedException(PlayerLinkStatus.ReceiveFail, "接收异常");
        }
    }

    /// <summary>
    /// Expects a packed message, with its header of APP_DATA_OFFSET bytes in front; the sequence is
    /// read back from that message. The caller disposes the buffer.
    /// </summary>
    private void SendMessage(SmartBuffer message)
    {
        var data = message.Data.AsSpan(0, message.Size);
        DebugInfo.AppData.Send.LastSize = data.Length - DataPackUtils.APP_DATA_OFFSET;
        DebugInfo.KCPUpHeader.Send.LastSize = DataPackUtils.APP_DATA_OFFSET;
        Note(AppDataDir.SEND, data);
        engine!.Send(data, DataPackUtils.SequenceOf(data));
    }

    /// <summary>
    /// For messages made on the link's own task. They skip the inbox, so Suspended can't hold them
    /// back and queuedSize doesn't count them.
    /// </summary>
    private void SendOwn(SmartBuffer message)
    {
        using (message)
            SendMessage(message);
    }

    /// <summary>
    /// The engine gets this as its output. The log entry is made before the send, so a datagram
    /// that fails to go out is in Logs.Sent too.
    /// </summary>
    private void SendDatagram(uint number, ReadOnlySpan<byte> segments)
    {
        TraceDatagram(">>", segments);
        using var datagram = DataPackUtils.PackKCPDownData2UDPData(random, remoteSession, localSession, segments, number);
        Logs.Sent.Add(new(number, engine!.IClock, (ushort)datagram.Size, (uint)loop));
        DebugInfo.RAWSendBandwidth.LastSize = datagram.Size;
        DebugInfo.UdpHeader.Send.LastSize = DataPackUtils.KCPDOWN_DATA_OFFSET;
        try
        {
            if (KCPGlobalOptions.FailsToSend)
                throw new SocketException((int)SocketError.NetworkDown);
            socket?.Send(datagram.Data.AsSpan(0, datagram.Size));
        }
        catch (SocketException e)
        {
            // It counts as lost and is sent again.
            logger.WarnOrError(
                !KCPGlobalOptions.LogNetErrorAsError, "[{0}:{1}] {2} Udp发送异常", e.NativeErrorCode, e.SocketErrorCode, e.Message);
        }
    }

    private async Task Receive(Socket from)
    {
        while (true)
        {
            // A fresh buffer for each datagram, because Post hands it to the inbox, which disposes
            // it even when it refuses.
            var datagram = new SmartBufferEx<LinkItemKind>(ArrayPool<byte>.Shared, 2048, LinkItemKind.Datagram);
            try
            {
                datagram.Size = await from.ReceiveAsync(datagram.Data.AsMemory(0, datagram.Size));
                if (KCPGlobalOptions.FailsToReceive)
                    throw new IOException("模拟错误");
                if (!inbox.Post(LinkItemKind.Datagram, datagram))
                    return;
            }
            // The server may not be there yet, or a datagram isn't one of its own.
            catch (SocketException e) when (e.SocketErrorCode is
                SocketError.ConnectionRefused or SocketError.ConnectionReset or SocketError.MessageSize or SocketError.TimedOut)
            {
                datagram.Dispose();
            }
            catch (Exception e)
            {
                datagram.Dispose();
                // CloseSocket clears the field before it disposes the socket, so an error with the
                // field null is the normal end. Other errors go through the inbox, so that the
                // link's task changes the status.
                if (socket is null)
                    return;
                logger.Warn(e, "KCPC{0} UDP接收异常", DisplayName);
                inbox.Post(LinkItemKind.ReceiveFailed);
                return;
            }
        }
    }

    private void Enter(PlayerLinkStatus status)
    {
        Status = status;
        lock (history)
            history.Add(status);
        try
        {
            Event?.Invoke(this, status);
        }
        catch (Exception e)
        {
            // Without this, entering the next status would call the failing handler again. While
            // the link lives, the throw lets Run end it. A dead one is past that, so
            // CallbackException is entered here: a handler that fails on TimedOut leaves both
            // statuses in history and the old exit message inside the new one.
            Event = null;
            logger.Error(e, "调用Event [{0}] 回调出现异常，终止连接。", status);
            if (!status.IsDead())
                throw new LinkEndedException(PlayerLinkStatus.CallbackException, "调用Event回调出现异常。", e);
            ExitMessage = "调用Event [{0}] 回调出现异常。原始退出消息：[{1}]".f0(status, ExitMessage);
            Enter(PlayerLinkStatus.CallbackException);
        }
    }

    /// <summary>The first reason counts.</summary>
    private void End(PlayerLinkStatus status, string message)
    {
        if (Status.IsDead())
            return;
        ExitMessage = message;
        CloseSocket();
        Enter(status);
    }

    /// <summary>
    /// Exchange lets End and Run both call this, and clears the field first, as Receive relies on.
    /// </summary>
    private void CloseSocket() => Interlocked.Exchange(ref socket, null)?.Dispose();
}
