/*
 * Finds the server's addresses and connects to the first one that accepts. Run awaits Open, which
 * tries the resolved addresses in order through Connect, each with its own time limit unless
 * ConnectLegency is set. Explain puts a failed attempt into words; when the last address fails, a
 * LinkException carries its text to Run, and the owner's Update closes with it. A close during the
 * attempts cancels them through ended.
 */
using System.Diagnostics;
using System.Net;
using System.Net.Sockets;

namespace KXFrameWork.Scut;

// The way to the server: one address after the other.
public sealed partial class SocketConnect
{
    private async Task<Socket> Open()
    {
        if (!_Context.InternetReachable)
        {
            Complain("无法连接服务器，当前没有网络连接..ම..S#{0} [{1}]ඉ", SeqId, RemoteHostPort);
            throw new LinkException(ErrorCode.ConnectError, "连接出错:当前没有网络连接");
        }
        _Logger.Info("Resolving [{1}] S#{0}", SeqId, _Host);
        var started = Stopwatch.GetTimestamp();
        List<(IPAddress, string)> addresses = [];
        // The loop needs no end condition, as it either returns a socket or throws. With three
        // addresses, failures at i = 0 and 1 go on to the next, and one at i = 2 throws.
        for (var i = 0; ; i++)
        {
            var (ip, source, attempted) = ("NA", "NA", Stopwatch.GetTimestamp());
            try
            {
                // Resolved inside the try, so that a lookup error, or an empty list at the index
                // below, also ends as ConnectError.
                if (i == 0)
                    addresses = KXDNSCache.ResolveOrCached(_Host);
                var (address, from) = addresses[i];
                (ip, source) = (address.ToString(), from);
                var socket = await Connect(address, source).ConfigureAwait(false);
                _Logger.Info("▲ 服务器连接成功 [{3}/{4}/{0}:{1}] 耗时[{5:n3}/{6:n3}] SB[{7}] NoDelay[{8}] NoSendTimeout[{9}] Linger({10}, {11})  S#{2}",
                    ip, _RemotePort, SeqId, _Host, source, Seconds(attempted), Seconds(started), socket.SendBufferSize,
                    socket.NoDelay ? "√" : "×", SocketConnectConfig.NoSendTimeout, socket.LingerState!.Enabled, socket.LingerState.LingerTime);
                return socket;
            }
            catch (Exception e) when (!ended.IsCancellationRequested)
            {
                // Not reached after a close: the filter then lets the exception through to Run,
                // which swallows it, and no further address is tried.
                var (report, text) = Explain(e, ip, source, Seconds(attempted), Seconds(started));
                if (i + 1 < addresses.Count)
                {
                    _Logger.Warn("{0}", report);
                    continue;
                }
                Complain("{0}", report);
                if (SocketConnectConfig.ProbeUrl != "")
                    Solo<INetStatusChecker>.One?.Do("{0}/{1}|{2}:{3}连接不上".f(_Host, source, ip, _RemotePort), _Logger, SocketConnectConfig.ProbeUrl);
                throw new LinkException(ErrorCode.ConnectError, text);
            }
        }
    }

    private async Task<Socket> Connect(IPAddress address, string source)
    {
        using var patience = CancellationTokenSource.CreateLinkedTokenSource(ended.Token);
        if (SocketConnectConfig.ConnectLegency)
            _Logger.Info("Connecting [{3}/{4}/{0}:{1}] S#{2}", address, _RemotePort, SeqId, _Host, source);
        else
        {
            _Logger.Info("Connecting [{3}/{4}/{0}:{1}] 限期{5}MS S#{2}", address, _RemotePort, SeqId, _Host, source, SocketConnectConfig.ConnectTimeout);
            patience.CancelAfter(SocketConnectConfig.ConnectTimeout);
        }
        var socket = new Socket(address.AddressFamily, SocketType.Stream, ProtocolType.Tcp) { NoDelay = SocketConnectConfig.EnableNoDelay };
        try
        {
            // Lingering for zero seconds makes a close drop unsent data and reset the connection
            // instead of ending it in order.
            if (SocketConnectConfig.Linger10)
                socket.LingerState = new(true, 0);
            await socket.ConnectAsync(address, _RemotePort, patience.Token).ConfigureAwait(false);
            // The local port is read once the connection stands; log lines written before show 0.
            _LocalPort = ((IPEndPoint)socket.LocalEndPoint!).Port;
            return socket;
        }
        catch (Exception e)
        {
            // On failure the caller gets no socket, so it is released here.
            socket.Dispose();
            // A cancellation without ended means that the time limit has run out. As a
            // TimeoutException it counts as an ordinary failure, and Open goes on to the next
            // address.
            if (e is OperationCanceledException && !ended.IsCancellationRequested)
                throw new TimeoutException("连接超时主动断开");
            throw;
        }
    }

    /// <returns>A line for the log, and what the program hears.</returns>
    private (string Report, string Text) Explain(Exception trouble, string ip, string source, double attempt, double total) => trouble switch
    {
        SocketException { SocketErrorCode: SocketError.ConnectionRefused } => (
            "连接服务器被拒绝，服务器可能没开或者很忙[{3}/{6}|{1}:{2}]..ම..S#{0} 耗时[{4:n3}/{5:n3}]ඉ".f(SeqId, ip, _RemotePort, _Host, attempt, total, source),
            "连接出错:被拒绝"),
        SocketException e => (
            "连接服务器失败[{5}/{8}|{3}:{4}]. {0} [{1}] ..ම..S#{2} 耗时[{6:n3}/{7:n3}]ඉ".f(
                e.SocketErrorCode, e.Message.Trim(), SeqId, ip, _RemotePort, _Host, attempt, total, source),
            "连接出错:" + e.Message.Trim()),
        _ => (
            "连接服务器异常。{3} [{4}/{7}|{1}:{2}]..ම..S#{0} 耗时[{5:n3}/{6:n3}]ඉ".f(SeqId, ip, _RemotePort, trouble.Message, _Host, attempt, total, source),
            "连接出错: " + trouble.Message),
    };

    private static double Seconds(long since) => Stopwatch.GetElapsedTime(since).TotalSeconds;

    /// <summary>
    /// LogNetErrorAsError decides between warning and error level.
    /// </summary>
    private static void Complain(string format, params object?[] args) => _Logger.WarnOrError(!SocketConnectConfig.LogNetErrorAsError, format, args);
}
