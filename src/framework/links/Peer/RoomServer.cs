using System.Net;
using System.Net.Sockets;
using System.Security.Cryptography;

namespace RoomPeer;

/// <summary>A room on this machine that clients reach over their battle links.</summary>
public sealed class RoomServer : IDisposable
{
    private static readonly TimeSpan tick = TimeSpan.FromMilliseconds(5);

    internal static readonly IKXLogger Logger = KXLogManager.GetLogger("RoomServer");

    private readonly Dictionary<(IPEndPoint Address, byte Session), RoomPlayer> players = [];
    private readonly Socket socket = new(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp);
    private readonly Random random = new();
    private readonly Thread thread;
    private ushort lastSession;
    private volatile bool stopped;

    /// <param name="port">0: any that is free.</param>
    public RoomServer(IRoom room, int port = 0)
    {
        Room = room;
        KCPGlobalOptions.Fail(nameof(KCPGlobalOptions.SimuUDPCreateExceptionServer));
        (socket.ReceiveBufferSize, socket.SendBufferSize) = (KCPGlobalOptions.ServerUDPBufferSize, KCPGlobalOptions.ServerUDPBufferSize);
        socket.Bind(new IPEndPoint(IPAddress.Loopback, port));
        EndPoint = (IPEndPoint)socket.LocalEndPoint!;
        thread = new(Run) { IsBackground = true, Name = "Room" };
        thread.Start();
    }

    public IPEndPoint EndPoint { get; }

    /// <summary>Sees each datagram before it leaves or comes in; false loses it.</summary>
    public Func<bool>? Passes { get; set; }

    internal IRoom Room { get; }
    internal Lock Gate { get; } = new();

    public void Dispose()
    {
        stopped = true;
        thread.Join();
        lock (Gate)
            foreach (var player in players.Values)
                player.Dispose();
        socket.Dispose();
    }

    internal void Send(ReadOnlySpan<byte> datagram, IPEndPoint to)
    {
        if (Passes?.Invoke() == false || KCPGlobalOptions.Happens(nameof(KCPGlobalOptions.SimuUdpSendExceptionServer)))
            return;
        try
        {
            socket.SendTo(datagram, to);
        }
        catch (SocketException e)
        {
            // It counts as lost and is sent again.
            Note(e);
        }
    }

    private void Run()
    {
        var datagram = new byte[2048];
        var lastStatus = Environment.TickCount64;
        while (!stopped)
        {
            var any = socket.Poll(tick, SelectMode.SelectRead);
            lock (Gate)
            {
                if (any)
                    Receive(datagram);
                foreach (var (key, player) in players)
                    if (Environment.TickCount64 - player.LastHeard < player.Patience)
                        DropIfFails(key, player.Update);
                    else
                        Drop(key);
            }
            if (Environment.TickCount64 - lastStatus < StatusInterval)
                continue;
            lastStatus = Environment.TickCount64;
            Logger.Debug("{0} 玩家{1}, KCPLib{2}, {3}", EndPoint, players.Count, KCPRunningInfoGlobal.Instance.KCPLibCount, KCPSS.SegPoolStatus());
        }
    }

    private static long StatusInterval => 1000L * Math.Clamp(
        KCPGlobalOptions.KCPServer_StatusLogInterval_Configed, KCPGlobalOptions.MinStatusLogInterval, KCPGlobalOptions.MaxStatusLogInterval);

    private void Receive(byte[] datagram)
    {
        EndPoint from = new IPEndPoint(IPAddress.Any, 0);
        try
        {
            var size = socket.ReceiveFrom(datagram, ref from);
            KCPGlobalOptions.Fail(nameof(KCPGlobalOptions.SimuUDPThreadExceptionServer));
            if (KCPGlobalOptions.SimuUdpTrashPacketServer)
                Dispatch(RandomNumberGenerator.GetBytes(size), size, (IPEndPoint)from);
            if (Passes?.Invoke() != false)
                Dispatch(datagram, size, (IPEndPoint)from);
        }
        catch (SocketException e)
        {
            Note(e);
        }
        catch (Exception e)
        {
            // One datagram is lost, and the clients send it again.
            Logger.Error(e, "处理{0}的数据出现异常", from);
        }
    }

    private void Dispatch(byte[] datagram, int size, IPEndPoint address)
    {
        if (!DataPackUtils.UnPackUDPData(datagram, size, out var type))
            return;
        if (type == UDPDataTypeTag.PING)
            AnswerPing(datagram, size);
        if (!DataPackUtils.UnPackDecryptedUDPData2KCPDownData(datagram.AsSpan(0, size), out _, out var session))
            return;

        var key = (address, session);
        if (!players.TryGetValue(key, out var player))
        {
            if (!IsGreeting(datagram.AsSpan(DataPackUtils.KCPDOWN_DATA_OFFSET, size - DataPackUtils.KCPDOWN_DATA_OFFSET)))
                return;
            KCPGlobalOptions.Fail(nameof(KCPGlobalOptions.SimuProcessNewSessionExceptionServer));
            players.Add(key, player = new(this, address, session, ++lastSession));
        }
        KCPGlobalOptions.Fail(nameof(KCPGlobalOptions.SimuDispatchThreadExceptionServer));
        DropIfFails(key, () => player.Take(datagram.AsSpan(0, size)));
    }

    /// <summary>Whether it is a greeting, or the first part of one: a player may bring more than a datagram holds.</summary>
    private static bool IsGreeting(ReadOnlySpan<byte> segments) => KCPPackUtils.IsFirstAppData(segments, out _)
        ? DataPackUtils.IsHandShake1Data(Logger, segments, out _)
        : KCPPackUtils.StartsWithFirstAppData(segments);

    /// <summary>Clients that are gone, for the most part.</summary>
    private static void Note(SocketException e)
    {
        if (KCPGlobalOptions.WarnEverySocketExceptionServer
            || e.SocketErrorCode == SocketError.MessageSize && !KCPGlobalOptions.IgnoreSocketMessageLenErrorInServer)
            Logger.Warn(e, "UDP异常");
    }

    private void AnswerPing(byte[] datagram, int size)
    {
        if (DataPackUtils.ConvertDecrypedPingUDP2Pong(datagram, size, random) is { } to)
            Send(datagram.AsSpan(0, size), to);
    }

    /// <summary>What goes wrong with one player is no trouble for the others.</summary>
    private void DropIfFails((IPEndPoint Address, byte Session) key, Action action)
    {
        try
        {
            action();
        }
        catch (Exception e)
        {
            Logger.WarnOrError(e is DataInvalidException or InvalidDataException, e, "与{0}的连接出现异常，断开。", Utils.GetFullLocalKey(key.Session, key.Address));
            Drop(key);
        }
    }

    private void Drop((IPEndPoint, byte) key)
    {
        if (players.Remove(key, out var player))
            player.Dispose();
    }
}

/// <summary>What happens in a room. The server calls it from its own thread, one call at a time.</summary>
public interface IRoom
{
    /// <summary>Somebody wants to come in.</summary>
    /// <param name="reply">What the client gets to know with the answer.</param>
    bool Accept(RoomPlayer player, HandShake1Data handShake, out byte[] reply);

    void Receive(RoomPlayer player, ReadOnlySpan<byte> message);

    /// <summary>The player left, or wasn't heard any more.</summary>
    void Left(RoomPlayer player);
}
