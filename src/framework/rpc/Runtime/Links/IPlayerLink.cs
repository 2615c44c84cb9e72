using System.Text;

namespace KXFrameWork.Net;

/// <summary>
/// A reliable connection between a player and a room server that carries messages in order. Its events come on its own
/// threads, which handlers must not hold up; one that throws ends the link.
/// </summary>
public interface IPlayerLink
{
    /// <summary>Names it in logs.</summary>
    uint DisplayName { get; }

    string VerboseStatus { get; }
    PlayerLinkStatus Status { get; }

    /// <summary>Oldest first.</summary>
    IEnumerable<PlayerLinkStatus> StatusHistory { get; }

    /// <summary>A link that is closed before its start ends when it is started.</summary>
    void CloseGracefully();

    /// <inheritdoc cref="CloseGracefully"/>
    void CloseForcefully(string reason);

    /// <summary>While true, messages wait; then they leave together.</summary>
    bool SuspendFlush { set; }

    /// <returns>False when it isn't connected.</returns>
    bool Send(byte[] data, int offset, int size, bool backGround, bool zip);

    event RecvDataHandler? RecvData;

    /// <summary>With each new status.</summary>
    event Action<IPlayerLink, PlayerLinkStatus>? Event;

    /// <summary>Belongs to the link's owner.</summary>
    object? State { get; }

    /// <summary>The protocol's own state, for diagnostics.</summary>
    object? Secret { get; }

    PlayerLinkDebugInfo DebugInfo { get; }

    /// <summary>"address:port", empty while it isn't known.</summary>
    string RemoteEndPointDisplayOnly { get; }

    /// <summary>Bytes that wait to be sent.</summary>
    int SendingSize { get; }
}

public interface IPlayerLinkAsync : IPlayerLink
{
    /// <summary>Ends with the link.</summary>
    Task MainTask { get; }
}

public interface IPlayerLinkClient : IPlayerLink, IHasTrashCounter, IHasUsageInfo
{
    /// <summary>The server refused, with these bytes.</summary>
    event Action<IPlayerLinkClient, byte[], int, int>? RefusedEvent;
}

/// <summary>A link that runs on its own threads.</summary>
public interface IPlayerLinkClientSync : IPlayerLinkClient
{
    /// <param name="serverEndPoint">A <see cref="SimpleServerEndPoint"/> as JSON.</param>
    /// <param name="handShakeData">What the server decides on, see <see cref="RoomService.RoomClientHandShakeData"/>.</param>
    /// <param name="hv">Looks at the server's answer; false abandons the connection.</param>
    /// <param name="onThreadExit">Gets the last status.</param>
    void Connect(
        string serverEndPoint, byte localSessionId, byte[] handShakeData, Func<byte[], int, int, bool>? hv,
        Action<IPlayerLinkClient, PlayerLinkStatus>? onThreadExit);
}

public enum PlayerLinkStatus
{
    /// <summary>Not started.</summary>
    NULL = 0,
    StoppedBeforeStarted = 1,
    InConnect = 2,

    /// <summary>By the server.</summary>
    ConnectRefused = 3,

    /// <summary>By the client, which didn't like the server's answer.</summary>
    ConnectAbandoned = 4,
    Connected = 5,

    // Ended by trouble:

    SendFail = 6,
    ReceiveFail = 7,
    DataError = 8,
    TimedOut = 9,
    InnerException = 10,

    /// <summary>A handler of the link's user threw.</summary>
    CallbackException = 11,

    Closing1 = 12,
    Closing2 = 13,

    /// <summary>Closed in order.</summary>
    Disconnected = 14,
}

public static class PlayerLinkStatusExt
{
    public static bool IsClosable(this PlayerLinkStatus status) =>
        status is >= PlayerLinkStatus.InConnect and <= PlayerLinkStatus.Connected;

    /// <summary>Data may still come.</summary>
    public static bool IsDownAlive(this PlayerLinkStatus status) =>
        status.IsClosable() || status is PlayerLinkStatus.Closing1 or PlayerLinkStatus.Closing2;

    /// <summary>Data may be sent.</summary>
    public static bool IsUpAlive(this PlayerLinkStatus status) => status == PlayerLinkStatus.Connected;

    /// <summary>A link that never started isn't dead.</summary>
    public static bool IsDead(this PlayerLinkStatus status) => status != PlayerLinkStatus.NULL && !status.IsDownAlive();
}

public static class PlayerLinkExtention
{
    /// <summary>Longer messages are worth compressing.</summary>
    private const int ZipFrom = 1024;

    public static bool IsDisconnectedGracefully(this IPlayerLink link) => link.Status == PlayerLinkStatus.Disconnected;

    /// <summary>Notes an orderly end, unless the link does so itself, as it does with any other.</summary>
    public static void SafeLogEndStatus(this IPlayerLink link, IKXLogger logger)
    {
        if (link.IsDisconnectedGracefully() && !KCPClientLoggers.MainCtrl.IsDebugEnabled)
            logger.Info(link.VerboseStatus);
    }

    public static BasicPlayerLinkSendRecvInfo GetBasicSendRecv(this IPlayerLink link)
    {
        var info = link.DebugInfo;
        return new()
        {
            RawSentCount = info.RAWSendBandwidth.CountAll,
            RawRecvCount = info.RAWRecvBandwidth.CountAll,
            RawSentSize = info.RAWSendBandwidth.SizeAll,
            RawRecvSize = info.RAWRecvBandwidth.SizeAll,
            AppSentCount = info.AppData.Send.Count,
            AppRecvCount = info.AppData.Recv.Count,
            AppSentSize = info.AppData.Send.Size,
            AppRecvSize = info.AppData.Recv.Size,
        };
    }

    /// <summary>Sends a text as UTF-8.</summary>
    public static bool Send(this IPlayerLink client, string s, bool backGround)
    {
        using var bytes = BufferFromPool.Rent(nameof(PlayerLinkExtention), Encoding.UTF8.GetMaxByteCount(s.Length));
        var size = Encoding.UTF8.GetBytes(s, bytes.Data);
        return client.Send(bytes.Data!, 0, size, backGround, zip: false);
    }

    /// <returns>False when there is nothing to send, or nobody to send it.</returns>
    public static bool Send(this IPlayerLink? client, byte[]? data, bool backGround) =>
        client is not null && data is { Length: > 0 } && client.Send(data, 0, data.Length, backGround, zip: false);

    public static bool SendForgroundAutoZip(this IPlayerLink client, byte[] data) =>
        client.Send(data, 0, data.Length, backGround: false, zip: data.Length > ZipFrom);

    public static string? RemoteIP(this IPlayerLink? client, string? defaultValue) =>
        client?.RemoteEndPointDisplayOnly is { } remote && remote.LeftPart(':') is { } ip && ip.Visible() ? ip : defaultValue;
}

/// <summary>Gets one whole message. Its bytes belong to the link and are valid only during the call.</summary>
public delegate void RecvDataHandler(IPlayerLink playerLink, byte[] data, int offset, int size);

/// <summary>A link that runs as a task.</summary>
public interface IKXNetClientASync : IPlayerLinkClient, IPlayerLinkAsync
{
    /// <inheritdoc cref="IPlayerLinkClientSync.Connect"/>
    /// <returns>The main task.</returns>
    Task RunAsync(string serverEndPoint, byte localSessionId, byte[] handShakeData, Func<byte[], int, int, bool>? hv);
}

public interface INotifier : ISimpleRunStop
{
    string Name { get; }
    string Desc { get; }
    string Version { get; }
    bool MonitorDisabled { get; set; }
    bool IsDummy { get; }
    string Status { get; }
}

public interface ISimpleRunStop
{
    Task MainTask { get; }
    Task RunAsync();
    void SignalStop();
}

public interface IAsyncStopable
{
    Task Stop();
}

/// <summary>Where a server is. It travels as JSON.</summary>
public sealed class SimpleServerEndPoint
{
    public SimpleServerEndPoint() { }

    public SimpleServerEndPoint(string ip, ushort port) => (InternetIP, InternetPort) = (ip, port);

    /// <summary>An address or the name of a host.</summary>
    public string? InternetIP { get; set; }
    public ushort InternetPort { get; set; }
}

public static class KCPClientLoggers
{
    public static readonly IKXLogger MainCtrl = KXLogManager.GetLogger("KCPCL0");

    /// <summary>A line for each message, of the links that <c>KCPClientFactory.NeedTraceFunc</c> chooses.</summary>
    public static readonly IKXLogger Messages = KXLogManager.GetLogger("KCPCL1");

    /// <summary>A line for each datagram of these links.</summary>
    public static readonly IKXLogger Datagrams = KXLogManager.GetLogger("KCPCL2");

    /// <summary>A line for each round: why the link woke up, and how its engine stands.</summary>
    public static readonly IKXLogger Rounds = KXLogManager.GetLogger("KCPCL3");

    /// <summary>A line for each segment.</summary>
    public static readonly IKXLogger Segments = KXLogManager.GetLogger("KCPCLX");
}
