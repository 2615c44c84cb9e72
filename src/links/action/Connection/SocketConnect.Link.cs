/*
 * Runs the TCP connection: it connects, sends queued frames and splits what arrives into replies.
 * The first Post starts Run in the background, which tries the host's addresses in turn and then
 * lets Send and Receive work side by side until one of them ends. Frames come in through a
 * channel, and replies go out through a queue. An error is left in failure for the rest of the
 * class to find, while CloseLink cancels the shared token, so that the exceptions it causes count
 * as an orderly end.
 */
using System.Buffers.Binary;
using System.Collections.Concurrent;
using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using System.Threading.Channels;

namespace KXFrameWork.Scut;

// What happens on the wire, on threads of its own. Only these cross over: frames to be sent, replies, and the reason of the end.
public sealed partial class SocketConnect
{
    /// <summary>
    /// Unbounded, so that posting never waits. Send is the single reader, which keeps frames in the
    /// order they were posted.
    /// </summary>
    private readonly Channel<Frame> outgoing = Channel.CreateUnbounded<Frame>(new() { SingleReader = true });
    private readonly ConcurrentQueue<NetReader> received = [];
    /// <summary>
    /// Cancelled by CloseLink. The exception filters below ask it whether an error is a real one or
    /// only follows from closing.
    /// </summary>
    private readonly CancellationTokenSource ended = new();
    /// <summary>
    /// Set once, when Run ends by an error. It stays null after an orderly close.
    /// </summary>
    private volatile Failure? failure;
    private volatile Socket? _Socket;
    private volatile int _LocalPort;
    private bool opened;

    /// <summary>Closes the socket below, as if the net had gone. For developers.</summary>
    public void SimuRecvError()
    {
        if (Closed)
            _Logger.Error("SocketConnect已经关闭，无法模拟接收错误。");
        else if (_Socket is not { } socket)
            _Logger.Error("SocketConnect尚未进行任何发送，没有建立Socket，因此无法模拟接收错误。");
        else
        {
            _Logger.Warn("通过关闭Socket来模拟接收错误。S#{0}:{1} ", SeqId, _LocalPort);
            // The token isn't cancelled here, so the broken receive is treated as a real error and
            // ends up in failure.
            socket.Dispose();
        }
    }

    private void Post(in BufferFromPool data, int timeoutMS, ActionExecInfo? info)
    {
        // The frame is queued before the link is opened, so the first one waits in the channel
        // while Run connects. After CloseLink the channel takes no more, and the frame is dropped.
        outgoing.Writer.TryWrite(new(data.ToArray, timeoutMS, info));
        if (opened)
            return;
        opened = true;
        life.Start();
        _ = Task.Run(Run);
    }

    private void CloseLink()
    {
        outgoing.Writer.TryComplete();
        // Cancelled before the socket is disposed. The other way round, the error from the
        // disposed socket could be taken for a failure.
        ended.Cancel();
        _Socket?.Dispose();
    }

    private async Task Run()
    {
        try
        {
            var socket = _Socket = await Connect().ConfigureAwait(false);
            // It may have been closed meanwhile.
            if (ended.IsCancellationRequested)
                socket.Dispose();
            // Heartbeats and statistics look at whether these watches run, so neither starts
            // before the connection stands.
            _HeartbeatSW.Restart();
            _NetTongjiInfoSW.Restart();
            // The inner await gives the task that ended first, and the outer one throws that
            // task's exception, which would otherwise go unnoticed.
            await await Task.WhenAny(Receive(socket), Send(socket)).ConfigureAwait(false);
        }
        catch (Exception) when (ended.IsCancellationRequested)
        {
            _Logger.Info("接收线程正常退出。S#{0}:{1}", SeqId, _LocalPort);
        }
        catch (Exception e)
        {
            // Whatever it is: requests wait for their answer until there is a failure.
            failure = e is LinkException known ? new(known.Code, e.Message) : new(ErrorCode.ConnectError, "连接出错:" + e.Message.Trim());
            _Logger.WarnOrError(!SocketConnectConfig.LogNetErrorAsError, "{0}..ම..S#{1}:{2} [{3}]ඉ", failure.Text, SeqId, _LocalPort, RemoteHostPort);
        }
    }

    private async Task<Socket> Connect()
    {
        if (!_Context.InternetReachable)
            throw new LinkException(ErrorCode.ConnectError, "连接出错:当前没有网络连接");
        _Logger.Info("Resolving [{1}] S#{0}", SeqId, _Host);
        // The addresses are tried one after another, each with its own time limit, and the first
        // that connects is used.
        var addresses = KXDNSCache.ResolveOrCached(_Host);
        var started = Stopwatch.GetTimestamp();
        for (var i = 0; ; i++)
        {
            var ((address, source), attempted) = (addresses[i], Stopwatch.GetTimestamp());
            _Logger.Info("Connecting [{3}/{4}/{0}:{1}] 限期{5}MS S#{2}", address, _RemotePort, SeqId, _Host, source, SocketConnectConfig.ConnectTimeout);
            var trouble = await TryConnect(address).ConfigureAwait(false);
            var where = "[{0}/{1}|{2}:{3}] 耗时[{4:n3}/{5:n3}]".f(_Host, source, address, _RemotePort,
                Stopwatch.GetElapsedTime(attempted).TotalSeconds, Stopwatch.GetElapsedTime(started).TotalSeconds);
            if (trouble is null)
            {
                _Logger.Info("▲ 服务器连接成功 {0} S#{1}:{2}", where, SeqId, _LocalPort);
                // TryConnect has put the connected socket there.
                return _Socket!;
            }
            // The first text is for the log, the second goes into the failure if this was the last
            // address.
            var (report, text) = trouble switch
            {
                SocketException { SocketErrorCode: SocketError.ConnectionRefused } => ("连接服务器被拒绝，服务器可能没开或者很忙", "连接出错:被拒绝"),
                SocketException e => ("连接服务器失败。{0} [{1}]".f(e.SocketErrorCode, e.Message.Trim()), "连接出错:" + e.Message.Trim()),
                _ => ("连接服务器异常。" + trouble.Message, "连接出错: " + trouble.Message),
            };
            _Logger.Warn("{0} {1}..ම..S#{2}ඉ", report, where, SeqId);
            // With two addresses, a failure at i = 0 goes on, since 1 < 2. At i = 1 there is none
            // left, and the last address's error is the one reported.
            if (i + 1 < addresses.Count)
                continue;
            if (SocketConnectConfig.ProbeUrl != "")
                Solo<INetStatusChecker>.One?.Do("{0}/{1}|{2}:{3}连接不上".f(_Host, source, address, _RemotePort), _Logger, SocketConnectConfig.ProbeUrl);
            throw new LinkException(ErrorCode.ConnectError, text);
        }
    }

    /// <returns>What went wrong.</returns>
    private async Task<Exception?> TryConnect(IPAddress address)
    {
        Socket? socket = null;
        // Ends at whichever comes first, the closing of the link or the time limit.
        using var patience = CancellationTokenSource.CreateLinkedTokenSource(ended.Token);
        patience.CancelAfter(SocketConnectConfig.ConnectTimeout);
        try
        {
            // Not every machine has sockets for each kind of address.
            socket = new(address.AddressFamily, SocketType.Stream, ProtocolType.Tcp) { NoDelay = SocketConnectConfig.EnableNoDelay };
            // Lingering for zero seconds makes closing reset the connection at once and discard
            // data not yet sent.
            if (SocketConnectConfig.Linger10)
                socket.LingerState = new(true, 0);
            await socket.ConnectAsync(address, _RemotePort, patience.Token).ConfigureAwait(false);
            (_Socket, _LocalPort) = (socket, ((IPEndPoint)socket.LocalEndPoint!).Port);
            return null;
        }
        catch (Exception e) when (!ended.IsCancellationRequested)
        {
            socket?.Dispose();
            // The filter has ruled out closing, so a cancellation can only mean that the time was
            // up. When the link is closing, the exception passes on to Run instead.
            return e is OperationCanceledException ? new TimeoutException("连接超时主动断开") : e;
        }
    }

    private async Task Send(Socket socket)
    {
        await foreach (var (data, timeout, info) in outgoing.Reader.ReadAllAsync(ended.Token).ConfigureAwait(false))
        {
            using var patience = CancellationTokenSource.CreateLinkedTokenSource(ended.Token);
            // The limit covers the whole frame, however many sends it takes, and begins when the
            // frame's turn comes.
            if (!SocketConnectConfig.NoSendTimeout)
                patience.CancelAfter(timeout);
            try
            {
                // A send may take only a part. If 600 of 1000 bytes went out, the next one starts
                // at 600.
                for (var sent = 0; sent < data.Length;)
                    sent += await socket.SendAsync(data.AsMemory(sent), patience.Token).ConfigureAwait(false);
            }
            catch (Exception e) when (!ended.IsCancellationRequested)
            {
                throw new LinkException(ErrorCode.SendError, "发送出错:" + e.Message);
            }
            traffic.Send(data.Length);
            // Set once the whole frame has been handed to the socket. Heartbeats carry no info.
            info?.SendTimeUTC = DateTime.UtcNow;
        }
    }

    /// <summary>
    /// Reads frames until an error or the closing of the link. Each is a length of four bytes,
    /// lowest first, followed by that many bytes: 0A 01 00 00 announces 266.
    /// </summary>
    private async Task Receive(Socket socket)
    {
        var head = new byte[sizeof(int)];
        while (true)
        {
            try
            {
                await ReadExactly(socket, head).ConfigureAwait(false);
                var size = BinaryPrimitives.ReadInt32LittleEndian(head);
                // Checked before renting, so that a damaged length can't ask for a huge buffer.
                if (size <= 0 || size > SocketConnectConfig.MaxFrameSize)
                    throw new InvalidDataException("数据长度无效 [{0}]".f(size));
                var body = BufferFromPool.Rent(nameof(NetReader), size, sizeSet: true);
                try
                {
                    await ReadExactly(socket, body.Data.AsMemory(body.Index, size)).ConfigureAwait(false);
                }
                catch
                {
                    // No reader holds the buffer yet, so a failed read has to give it back here.
                    body.Return();
                    throw;
                }
                traffic.Receive();
                Take(new(ref body, Crypter));
            }
            catch (Exception e) when (!ended.IsCancellationRequested)
            {
                throw new LinkException(ErrorCode.RecvError, "接收出错:" + (e is SocketException { SocketErrorCode: SocketError.ConnectionReset } ? "服务器关闭连接" : e.Message));
            }
        }
    }

    /// <summary>
    /// Fills the whole memory, since one receive may bring less than was asked for.
    /// </summary>
    private async Task ReadExactly(Socket socket, Memory<byte> into)
    {
        while (!into.IsEmpty)
        {
            var count = await socket.ReceiveAsync(into, ended.Token).ConfigureAwait(false);
            // Zero bytes mean that the server has closed its side. That is an error even between
            // two frames.
            if (count == 0)
                throw new EndOfStreamException("服务端断开Socket");
            traffic.ReceiveBytes(count);
            into = into[count..];
        }
    }

    private void Take(NetReader reader)
    {
        if (!reader.Success)
            _Logger.Warn("[{0}]-[{1}] < [{2}] Net [{3:n0}], Svr {4} MS. S#{5}:{6} M{7}",
                reader.Description, reader.StatusCode, GetActionName(reader.ActionId), reader.NetLen, reader.StrTime, SeqId, _LocalPort, reader.ClientMsgId);
        // Heartbeat replies are used up and disposed here. The others are queued undisposed for
        // whoever takes them out.
        if (reader.ActionId == Heartbeat)
        {
            TakeHeartbeat(reader.ClientMsgId);
            reader.Dispose();
        }
        else
            received.Enqueue(reader);
    }

    private readonly record struct Frame(byte[] Data, int TimeoutMS, ActionExecInfo? Info);

    private sealed record Failure(ErrorCode Code, string Text);

    /// <summary>
    /// Carries the error code from the failing step up to Run, which makes the failure from it.
    /// </summary>
    private sealed class LinkException(ErrorCode code, string text) : Exception(text)
    {
        public ErrorCode Code => code;
    }
}
