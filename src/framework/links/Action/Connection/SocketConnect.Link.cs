/*
 * Runs the socket apart from the owner's thread. The first Post starts Run, which opens the socket
 * and then runs a Send loop, fed by outgoing, and a Receive loop, which cuts the stream into
 * frames and fills received. Whichever loop ends first ends Run; an error becomes failure, which
 * the owner's next Update turns into a close. CloseLink cancels ended, and after that both loops
 * take errors as a normal end.
 */
using System.Buffers.Binary;
using System.Collections.Concurrent;
using System.Net.Sockets;
using System.Threading.Channels;

namespace KXFrameWork.Scut;

// What happens on the wire, on threads of its own. Only these cross over: frames to be sent, replies, and the reason of the end.
public sealed partial class SocketConnect
{
    private const string Receiving = "SCUTSocket接收";
    private const string PeerLeft = "服务端断开Socket";

    /// <summary>Traces show of longer pieces only both ends, with half as many bytes each.</summary>
    private const int MostTraced = 64;

    private static readonly IKXLogger _BufferLogger = KXLogManager.GetLogger("GSOCKB"), _SysLogger = KXLogManager.GetLogger("GSOCKR");
    private static int receivers;

    /// <summary>
    /// Frames wait here while the socket is being opened. The Send loop is the single reader, while
    /// Post may write for the owner or for a keep-alive callback.
    /// </summary>
    private readonly Channel<Frame> outgoing = Channel.CreateUnbounded<Frame>(new() { SingleReader = true });
    private readonly ConcurrentQueue<NetReader> received = [];
    private readonly CancellationTokenSource ended = new();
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
            // ended is not cancelled, so the loops see an error instead of a normal end, and the
            // next Update that finds failure fails the requests.
            socket.Dispose();
        }
    }

    private void Post(in BufferFromPool data, int timeoutMS, ActionExecInfo? info)
    {
        // Once CloseLink has completed the channel, TryWrite returns false and the frame is
        // dropped.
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
        ended.Cancel();
        _Socket?.Dispose();
    }

    private async Task Run()
    {
        try
        {
            // Either the check below or CloseLink disposes the socket: here _Socket is set first
            // and ended read afterwards, while CloseLink cancels first and reads _Socket
            // afterwards.
            var socket = _Socket = await Open().ConfigureAwait(false);
            // It may have been closed meanwhile.
            if (ended.IsCancellationRequested)
                socket.Dispose();
            _HeartbeatSW.Restart();
            _NetTongjiInfoSW.Restart();
            // WhenAny yields the loop that ended first, and the second await rethrows its
            // exception. The other loop goes on until CloseLink.
            await await Task.WhenAny(Receive(socket), Send(socket)).ConfigureAwait(false);
        }
        catch (Exception) when (ended.IsCancellationRequested) { }
        catch (LinkException e)
        {
            failure = new(e.Code, e.Message);
        }
        catch (Exception e)
        {
            // Whatever it is: requests wait for their answer until there is a failure.
            _Logger.Error(e, "S#{0}:{1} [{2}]", SeqId, _LocalPort, RemoteHostPort);
            failure = new(ErrorCode.ClientException, e.Message);
        }
    }

    private async Task Send(Socket socket)
    {
        try
        {
            await foreach (var (data, timeout, info) in outgoing.Reader.ReadAllAsync(ended.Token).ConfigureAwait(false))
            {
                if (_SysLogger.IsTraceEnabled)
                    _SysLogger.Trace("S#{0}:{1} > ({2})", SeqId, _LocalPort, data.Length);
                await Send(socket, data, timeout).ConfigureAwait(false);
                traffic.Send(data.Length);
                // Set only now, so the time spent connecting and queueing does not count against
                // the action's timeout in HasTimedOut.
                info?.SendTimeUTC = DateTime.UtcNow;
            }
        }
        catch (Exception) when (ended.IsCancellationRequested) { }
        catch (Exception e)
        {
            throw new LinkException(ErrorCode.SendError, "发送出错:" + ExplainSend(e));
        }
    }

    private async Task Send(Socket socket, byte[] data, int timeout)
    {
        using var patience = CancellationTokenSource.CreateLinkedTokenSource(ended.Token);
        // One limit for the whole frame, not for each piece of it.
        if (!SocketConnectConfig.NoSendTimeout)
            patience.CancelAfter(timeout);
        try
        {
            // SendAsync may take fewer bytes than offered: of 1000 it may take 600, and the next
            // turn offers the other 400.
            for (var sent = 0; sent < data.Length;)
                sent += await socket.SendAsync(data.AsMemory(sent), patience.Token).ConfigureAwait(false);
        }
        catch (OperationCanceledException) when (!ended.IsCancellationRequested)
        {
            // Makes an expired limit look like a socket error, so that ExplainSend reports it with
            // code and message.
            throw new SocketException((int)SocketError.TimedOut);
        }
    }

    /// <summary>
    /// Logs the error and returns the text that the failure carries; ObjectDisposedException gets a
    /// fixed text, and a blank message a default one.
    /// </summary>
    private string ExplainSend(Exception trouble)
    {
        const string Useless = "Socket失效";
        switch (trouble)
        {
            case SocketException e:
                Complain("数据发送错误 {0} {1} [{2}]..ම..S#{3}ඉ", e.NativeErrorCode, e.SocketErrorCode, e.Message, SeqId);
                break;
            case ObjectDisposedException:
                Complain("数据发送错误 [Socket失效] ..ම..S#{0}ඉ", SeqId);
                return Useless;
            default:
                Complain("数据发送异常 [{0}]..ම..S#{1}ඉ", trouble, SeqId);
                break;
        }
        return trouble.Message.NullIfInvisiable() ?? "无错误描述";
    }

    private async Task Receive(Socket socket)
    {
        Interlocked.Increment(ref receivers);
        var (started, counted) = (SharedG.TS, KXThreadCounter.ThreadEnter(Receiving));
        try
        {
            // Only an exception leaves this loop, be it an error, the peer's leaving or a
            // cancellation.
            while (true)
                await ReceiveFrame(socket).ConfigureAwait(false);
        }
        catch (Exception e)
        {
            var left = Interlocked.Decrement(ref receivers);
            if (!ended.IsCancellationRequested)
                throw new LinkException(ErrorCode.RecvError, "接收出错:" + ExplainReceive(e, left));
            _Logger.Info("接收线程正常退出。还有 [{0}]个. S#{1}:{2}", left, SeqId, _LocalPort);
        }
        finally
        {
            if (counted)
                KXThreadCounter.ThreadExit(Receiving, SharedG.SinceS(started));
            DefaultLogger.Perf.Info("接收线程退出[{0}] {1} {2}", app?.AppPauseFocusInfo,
                KXThreadCounter.DumpRunningThread("后台线程", ",", "NA"), KXThreadCounter.DumpTimer("后台Timer", ",", "NA"));
        }
    }

    private string ExplainReceive(Exception trouble, int left)
    {
        switch (trouble)
        {
            // Recognized by the PeerLeft text that ReadExactly throws, so both places must use the
            // same constant.
            case EndOfStreamException { Message: PeerLeft }:
                _Logger.Info("接收线程退出。[{0}] 还有 [{1}]个. S#{2}:{3} ", PeerLeft, left, SeqId, _LocalPort);
                break;
            case SocketException { SocketErrorCode: SocketError.ConnectionReset }:
                _Logger.Warn("接收线程出现错误，退出。[服务器关闭连接]  还有 [{0}]个. S#{1}:{2} ", left, SeqId, _LocalPort);
                return "服务器关闭连接";
            case SocketException e:
                _Logger.Warn("接收线程出现错误，退出。{0} [{1}] 还有 [{2}]个. S#{3}:{4} ", e.SocketErrorCode, e.Message, left, SeqId, _LocalPort);
                break;
            default:
                _Logger.Warn(trouble, "接收线程出现异常，退出。还有 [{0}]个. S#{1}:{2} ", left, SeqId, _LocalPort);
                break;
        }
        return trouble.Message;
    }

    private async Task ReceiveFrame(Socket socket)
    {
        // A frame is a four-byte little-endian length, which does not count itself, and then the
        // body: 16, 0, 0, 0 announces 16 more bytes.
        var head = new byte[sizeof(int)];
        await ReadExactly(socket, head).ConfigureAwait(false);
        var size = BinaryPrimitives.ReadInt32LittleEndian(head);
        // Checked before renting, so that a bad length cannot ask for a negative or huge buffer.
        // It ends the connection, since the start of the next frame can no longer be found.
        if (size <= 0 || size > SocketConnectConfig.MaxFrameSize)
            throw new InvalidDataException("数据长度无效 [{0}]".f(size));
        var body = BufferFromPool.Rent(nameof(NetReader), size, sizeSet: true);
        try
        {
            await ReadExactly(socket, body.Data.AsMemory(body.Index, size)).ConfigureAwait(false);
        }
        catch
        {
            // No NetReader holds the body yet, so it has to go back here.
            body.Return();
            throw;
        }
        traffic.Receive();
        Take(new(ref body, Crypter));
    }

    private async Task ReadExactly(Socket socket, Memory<byte> into)
    {
        for (var left = into; !left.IsEmpty;)
        {
            var count = await socket.ReceiveAsync(left, ended.Token).ConfigureAwait(false);
            // On a stream socket, zero bytes mean that the peer has closed its side.
            if (count == 0)
                throw new EndOfStreamException(PeerLeft);
            traffic.ReceiveBytes(count);
            // A body of 16 bytes may come as 10 and 6; left then shrinks to 6 and to 0, which ends
            // the loop.
            left = left[count..];
        }
        if (!_BufferLogger.IsTraceEnabled)
            return;
        var data = into.Span;
        // Of 200 bytes the trace shows the first 32 and the last 32; at exactly 64 the two halves
        // are the whole.
        if (data.Length < MostTraced)
            _BufferLogger.Trace("S#{0}:{1} < [{3}]:{2} ", SeqId, _LocalPort, Convert.ToHexString(data), data.Length);
        else
            _BufferLogger.Trace("S#{0}:{1} < [{4}]:{2}....{3}", SeqId, _LocalPort,
                Convert.ToHexString(data[..(MostTraced / 2)]), Convert.ToHexString(data[^(MostTraced / 2)..]), data.Length);
    }

    /// <summary>
    /// Heartbeats end here on the receive side, so their round trip does not include the wait for
    /// the owner's next Update; the other frames go to Match through received.
    /// </summary>
    private void Take(NetReader reader)
    {
        var heartbeat = reader.ActionId == Heartbeat;
        Log(reader, heartbeat ? _HeartBeatLogger : _Logger, heartbeat);
        if (heartbeat)
        {
            TakeHeartbeat(reader.ClientMsgId);
            reader.Dispose();
        }
        else
            received.Enqueue(reader);
    }

    private void Log(NetReader reader, IKXLogger logger, bool heartbeat)
    {
        // The formats below pick from this array by position, so its order must not change without
        // them.
        object?[] facts =
        [
            SeqId, _LocalPort, reader.ClientMsgId, reader.ActionId, GetActionName(reader.ActionId), reader.DataLen, reader.NetLen, reader.StrTime,
            "[{0}]-[{1}]".f(reader.Description, reader.StatusCode),
        ];
        const string Line = "M{2:D3} < {4} S{0}:{1} Data [{5:n0}], Net [{6:n0}], Svr {7} MS, Success";
        if (!reader.Success)
            logger.Warn("{8} < [{4}] Data [{5:n0}], Net [{6:n0}], Svr {7} MS. S#{0}:{1} M{2}", facts);
        else if (heartbeat)
            logger.Trace(Line, facts);
        else
            logger.Debug(Line, facts);
    }

    private readonly record struct Frame(byte[] Data, int TimeoutMS, ActionExecInfo? Info);

    private sealed record Failure(ErrorCode Code, string Text);

    /// <summary>
    /// Carries the error code from Open or a loop up to Run, which stores code and text as failure.
    /// </summary>
    private sealed class LinkException(ErrorCode code, string text) : Exception(text)
    {
        public ErrorCode Code => code;
    }
}
