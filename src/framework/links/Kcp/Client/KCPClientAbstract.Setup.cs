/*
 * Brings a link up and takes it down again, in the context that runs it. The subclasses' run
 * methods call Setup first and CleanUp last, also when Setup threw, so CleanUp copes with a link
 * that got only halfway. Setup resolves the server, decides under startGate whether an early close
 * wins, then opens the socket, configures the engine and packs the greeting.
 */
using System.Globalization;
using System.Net;
using System.Net.Sockets;
using System.Text.Json;

namespace KXFrameWork.Net;

// How a link starts and ends.
partial class KCPClientAbstract
{
    /// <summary>
    /// Shared by all links of the process, hence the interlocked changes. CleanUp lowers running
    /// again, while created only grows.
    /// </summary>
    private static int running, created;

    private Func<byte[], int, int, bool>? validator;
    private Socket? socket;
    private int connects;

    protected KCPLibEx? Kcp { get; private set; }

    /// <summary>
    /// The count never goes back, so a link whose first attempt failed can't be connected again
    /// either.
    /// </summary>
    protected void ThrowIfConnectedBefore() =>
        Mini.ThrowIfFalse(Interlocked.Increment(ref connects) == 1, "KCPC{0} 只能连接一次".f0(DisplayName));

    protected void Setup(string serverEndPoint, byte localSessionId, byte[] handShakeData, Func<byte[], int, int, bool>? hv)
    {
        (ClientSessionId, validator) = (localSessionId, hv);
        // Counted before anything that can throw, because CleanUp takes one off after a failed
        // Setup too.
        Interlocked.Increment(ref running);
        Interlocked.Increment(ref created);
        ApplicationEventHub.OnExit += Leave;

        var server = JsonSerializer.Deserialize<SimpleServerEndPoint>(serverEndPoint)!;
        RemoteURI = $"{server.InternetIP}-{server.InternetPort}";
        logger.Debug(
            "▲ {0} KCPC{1} #{2} [{3} {4} {5}] 开始运行 [当前{6}/累计{7}]",
            TypeDisplay, DisplayName, InstanceSeq, RemoteURI, UserName, UsageDesc, running, created);
        // A host name may block here for a DNS query. Until the lock below is passed, Close only
        // sets stoppedBeforeStarted and queues no signal.
        var remote = new IPEndPoint(Resolve(server.InternetIP ?? ""), server.InternetPort);
        ServerEndPoint = remote.ToString();
        logger.Debug("{0} KCPC{1} 远端地址为[{2}]", TypeDisplay, DisplayName, ServerEndPoint);

        // A close that came while the server's address was looked up counts, or a ghost would join the room.
        lock (startGate)
            started = !stoppedBeforeStarted;
        // Thrown before a socket exists. The run method's catch hands it to ProcessException_MT,
        // which ends the link with this very status.
        if (!started)
            throw new ExitException(PlayerLinkStatus.StoppedBeforeStarted, "在没有启动连接前就被外界关闭了。");

        socket = Open(remote);
        // Must precede the engine and the greeting: both take BirthDay, which reads ConnectTime.
        DebugInfo.ConnectTime = DateTime.UtcNow;
        Kcp = new(BirthDay, client: true, KCPSendDataHandler_MT)
        {
            DisplayName = DisplayName,
            Logs = Logs,
            ACKFlushInterval = KCPGlobalOptions.ACKFlushIntervalClient,
            GetTraceLogger = () => NeedTrace(KCPClientLoggers.Segments) ? KCPClientLoggers.Segments : null,
        };
        Kcp.NoDelay(true, 0, KCPGlobalOptions.FastResend, true);
        Kcp.WndSize(KCPGlobalOptions.SndWindow, KCPGlobalOptions.RecvWindow);
        Kcp.IncUDPPacketMTUTo(KCPGlobalOptions.ForcedUDPMTU);
        KVDict["LazySeconds"] = LazyIntervalSeconds.ToString(CultureInfo.InvariantCulture);
        if (KCPGlobalOptions.OverrideAckFlushIntervalSvrFromClient)
            KVDict["SvrAckFlush"] = KCPGlobalOptions.ACKFlushIntervalSvr.ToString(CultureInfo.InvariantCulture);
        greeting = DataPackUtils.PackHandShakeData(new(
            ServerEndPoint, DisplayName, traceMe, Logs.Segments.MemSize, Logs.Received.MemSize, BirthDay, handShakeData));
    }

    /// <summary>The end of a link, however it came.</summary>
    protected void CleanUp()
    {
        ApplicationEventHub.OnExit -= Leave;
        probe?.Stop();
        CloseUDP();
        Kcp?.Dispose();
        SendQueue.Dispose();
        // What was held back goes the same way.
        batch.BatchActive = false;
        // The queue has two halves and Dequeue drains one, so the second pass follows a Switch.
        // Release gives message buffers back to their pool and leaves the shared signals alone.
        for (var half = 0; half < 2; half++, SendQueue.Switch())
            while (!SendQueue.Empty())
                Release(SendQueue.Dequeue());
        DebugInfo.ExitTime = DateTime.UtcNow;
        Interlocked.Decrement(ref running);

        // Leaves before facts is built, since VerboseStatus makes and serializes a whole report.
        if (Status == PlayerLinkStatus.Disconnected && !logger.IsDebugEnabled)
            return;
        const string Line = "▼ {0} KCPC{1} #{2} 结束运行：[{3}] {4} {8} [当前{5}/累计{6}]\n{7}";
        // The order here gives the placeholder numbers: {8} is the remote address, though the line
        // prints it before {5}.
        object?[] facts = [TypeDisplay, DisplayName, InstanceSeq, Status, ExitMessage, running, created, VerboseStatus, RemoteEndPointDisplayOnly];
        if (Status == PlayerLinkStatus.Disconnected)
            logger.Debug(Line, facts);
        else
            logger.Warn(Line, facts);
    }

    private static Socket Open(IPEndPoint remote)
    {
        var socket = new Socket(remote.AddressFamily, SocketType.Dgram, ProtocolType.Udp)
        {
            ReceiveBufferSize = KCPGlobalOptions.ClientUDPBufferSize,
            SendBufferSize = KCPGlobalOptions.ClientUDPBufferSize,
        };
        // A datagram that a part of the way finds too long may be cut there. The newer protocol hasn't got the setting.
        if (remote.AddressFamily == AddressFamily.InterNetwork)
            socket.DontFragment = false;
        KCPGlobalOptions.DisableUDP_CONN_RESET(socket);
        // For UDP this sends nothing. It fixes the peer, so that datagrams from other addresses
        // aren't delivered.
        socket.Connect(remote);
        return socket;
    }

    /// <summary>
    /// Literal addresses skip DNS. Of several DNS answers the first is taken, and an empty answer
    /// throws.
    /// </summary>
    private IPAddress Resolve(string host)
    {
        if (IPAddress.TryParse(host, out var address))
            return address;
        logger.Debug("{0} KCPC{1} 解析地址 [{2}]", TypeDisplay, DisplayName, host);
        return Dns.GetHostAddresses(host) is [var first, ..] ? first : throw new Exception("无法解析DNS地址 {0}".f0(host));
    }

    /// <summary>
    /// The exchange lets one caller get the socket, so InvokeExitEvent_MT and CleanUp can both call
    /// this.
    /// </summary>
    private void CloseUDP() => Interlocked.Exchange(ref socket, null)?.Dispose();

    /// <summary>An editor lives on when the play ends, and the room should know. Otherwise there is no time for it.</summary>
    private void Leave()
    {
        if (PlatformAware.IsRunningInEnginePlayer)
            CloseForcefully("游戏退出");
        else if (PlatformAware.EngineContext)
        {
            logger.Debug("C{0} 底层主动关闭。[编辑器下游戏退出]", DisplayName);
            CloseGracefully();
        }
    }
}
