/*
 * Serves a battle room over UDP on the loopback address. One background thread does the work in
 * rounds: it waits briefly for a datagram, hands it to the player it belongs to, then updates
 * every player and drops those silent for too long. A player comes into being with the first
 * datagram that opens a session. The players are touched under Gate, and Dispose stops the thread
 * before it frees them and the socket.
 */
using System.Net;
using System.Net.Sockets;

namespace RoomPeer;

/// <summary>A room on this machine that clients reach over their battle links.</summary>
public sealed class RoomServer : IDisposable
{
    /// <summary>
    /// The longest wait for a datagram, 5 ms, so players are updated about 200 times a second even
    /// when nothing arrives.
    /// </summary>
    private const int TickMicroseconds = 5_000;

    private static readonly IKXLogger logger = KXLogManager.GetLogger("RoomServer");

    /// <summary>
    /// The session is part of the key, so one address can have several players at once.
    /// </summary>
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
        // With port 0 the system picks one, and EndPoint below tells which.
        socket.Bind(new IPEndPoint(IPAddress.Loopback, port));
        EndPoint = (IPEndPoint)socket.LocalEndPoint!;
        thread = new(Run) { IsBackground = true, Name = "Room" };
        // Started last, because Run uses the fields set above.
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
        // The thread uses the socket and the players, so it has to end before either is disposed.
        thread.Join();
        lock (Gate)
            foreach (var player in players.Values)
                player.Dispose();
        socket.Dispose();
    }

    internal void Send(ReadOnlySpan<byte> datagram, IPEndPoint to)
    {
        // Without a Passes function everything goes out; only a plain false loses the datagram.
        if (Passes?.Invoke() != false)
            socket.SendTo(datagram, to);
    }

    private void Run()
    {
        var datagram = new byte[2048];
        while (!stopped)
        {
            // The wait is outside the lock, so others can get at Gate meanwhile.
            var any = socket.Poll(TickMicroseconds, SelectMode.SelectRead);
            lock (Gate)
            {
                if (any)
                    Receive(datagram);
                // Drop removes entries during this loop. A Dictionary allows Remove while it is
                // enumerated, but not Add, which is why new players are added only in Receive,
                // before the loop.
                foreach (var (key, player) in players)
                    if (Environment.TickCount64 - player.LastHeard < player.Patience)
                        DropIfFails(key, player.Update);
                    else
                        Drop(key);
            }
        }
    }

    private void Receive(byte[] datagram)
    {
        EndPoint from = new IPEndPoint(IPAddress.Any, 0);
        int size;
        try
        {
            size = socket.ReceiveFrom(datagram, ref from);
        }
        catch (SocketException)
        {
            // A client that is gone.
            return;
        }
        var address = (IPEndPoint)from;
        if (Passes?.Invoke() == false || !DataPackUtils.UnPackUDPData(datagram, size, out var type))
            return;
        if (type == UDPDataTypeTag.PING)
            AnswerPing(datagram, size);
        if (!DataPackUtils.UnPackDecryptedUDPData2KCPDownData(datagram.AsSpan(0, size), out _, out var session))
            return;

        var key = (address, session);
        if (!players.TryGetValue(key, out var player))
        {
            // An unknown key gets a player only with the first data of a session. Late datagrams
            // of a dropped player don't bring it back.
            if (!KCPPackUtils.StartsWithFirstAppData(datagram.AsSpan(DataPackUtils.KCPDOWN_DATA_OFFSET, size - DataPackUtils.KCPDOWN_DATA_OFFSET)))
                return;
            players.Add(key, player = new(this, address, session, ++lastSession));
        }
        DropIfFails(key, () => player.Take(datagram.AsSpan(0, size)));
    }

    /// <summary>Only to clients that are here: others could have the answers sent to anybody.</summary>
    private void AnswerPing(byte[] datagram, int size)
    {
        // The ping is turned into its answer within the same buffer. Only the address is compared,
        // so any session from there will do.
        if (DataPackUtils.ConvertDecrypedPingUDP2Pong(datagram, size, random) is { } to
            && players.Keys.Any(one => one.Address.Equals(to)))
            Send(datagram.AsSpan(0, size), to);
    }

    /// <summary>What goes wrong with one player is no trouble for the others.</summary>
    private void DropIfFails((IPEndPoint Address, byte) key, Action action)
    {
        try
        {
            action();
        }
        catch (Exception e)
        {
            logger.WarnOrError(e is DataInvalidException or InvalidDataException, e, "与{0}的连接出现异常，断开。", key.Address);
            Drop(key);
        }
    }

    private void Drop((IPEndPoint, byte) key)
    {
        // Does nothing for a key that is already gone, so a player is disposed once.
        if (players.Remove(key, out var player))
            player.Dispose();
    }
}
