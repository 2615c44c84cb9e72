/*
 * Runs one client's session on the server. RoomServer passes datagrams to Take, where the KCP
 * engine turns them into messages and TakeMessage acts on each by its type; the other way, Send
 * packs a message and the engine hands its segments to SendDatagram. The flags joined and closed
 * decide what is let through. They and the engine are guarded by server.Gate: the server holds it
 * around Take, Update and Dispose, while Send and Close take it themselves. An exception out of
 * Take or Update makes the server drop this player.
 */
using System.Buffers.Binary;
using System.Net;
using System.Text;

namespace RoomPeer;

/// <summary>The server's end of a link to one client. Any thread may use it.</summary>
public sealed class RoomPlayer : IHasUsageInfo, IHasLinkLogs
{
    private readonly RoomServer server;
    private readonly byte clientSession;
    /// <summary>
    /// The server's own number for the link, counted up by RoomServer; clientSession is the
    /// client's, and together with the address the key in the server's table.
    /// </summary>
    private readonly ushort session;
    private readonly KCPLibEx engine;
    private readonly Random random = new();
    private ushort sequence;
    /// <summary>
    /// Counts datagrams taken. Log entries carry it, so what was sent or received can be matched to
    /// the datagram that was handled last.
    /// </summary>
    private int round;
    /// <summary>
    /// joined holds from the room's acceptance until Left has been called; closed, once a CLOSE was
    /// sent or the player left. After Close both are true, and the client's messages still reach
    /// the room until its own CLOSE comes or it falls silent.
    /// </summary>
    private bool joined, closed;

    internal RoomPlayer(RoomServer server, IPEndPoint address, byte clientSession, ushort session)
    {
        (this.server, Address, this.clientSession, this.session) = (server, address, clientSession, session);
        engine = new(DateTime.UtcNow, client: false, SendDatagram) { Logs = Logs };
        engine.NoDelay(true, 0, 8, true);
        engine.WndSize(64, 1024);
        if (KCPGlobalOptions.ServerForcedMTUInTest is { } size)
            engine.IncUDPPacketMTUTo((int)size);
        // Counts as heard from now on: left at 0, the silence would be measured from the start of
        // the machine and could exceed Patience at once.
        LastHeard = Environment.TickCount64;
    }

    public IPEndPoint Address { get; }
    public string? RemoteURI { get; set; }
    public string? UserName { get; set; }
    public string? UsageDesc { get; set; }
    public string? KCPSumUploadHost { get; set; }
    public Dictionary<string, string> KVDict { get; } = [];

    /// <summary>This end of what <see cref="ComplexSegLogUtils"/> joins.</summary>
    public LinkLogs Logs { get; } = LinkLogs.Default();

    internal long LastHeard { get; private set; }

    /// <summary>How many milliseconds the player may be silent. His end says how long it waits itself.</summary>
    internal long Patience { get; private set; } = 10_000;

    /// <summary>
    /// Before the room has accepted the player, and after closing, the message is dropped without
    /// notice. This includes a Send from inside IRoom.Accept, as joined is set after that returns.
    /// 1024 bytes go uncompressed, 1025 ask for compression.
    /// </summary>
    public void Send(ReadOnlySpan<byte> message)
    {
        // The room's callbacks already run inside this lock. A thread may enter a Lock again, so a
        // room can call Send or Close from within them.
        lock (server.Gate)
            if (joined && !closed)
                Send(KCPUpDataTypeTag.APP, message, zip: message.Length > 1024);
    }

    /// <summary>
    /// Tells the client, but doesn't call IRoom.Left yet: that follows with the client's CLOSE, or
    /// when the server drops the player.
    /// </summary>
    public void Close()
    {
        lock (server.Gate)
            if (!closed)
                SendClose();
    }

    /// <param name="datagram">Unpacked.</param>
    internal void Take(ReadOnlySpan<byte> datagram)
    {
        LastHeard = Environment.TickCount64;
        engine.LoopNo = ++round;
        // It is taken as soon as it comes.
        var now = engine.IClock;
        Logs.Received.Add(DataPackUtils.UnpackUDPRecvRecord(datagram, engine, ticks: 1, now, now, now, round));
        engine.Input(datagram[DataPackUtils.KCPDOWN_DATA_OFFSET..], DataPackUtils.NumberOf(datagram));
        // A datagram may complete no message, one or several, since a late segment can release
        // those waiting behind it. A negative size means that none is complete.
        while (engine.PeekSize() is >= 0 and var size)
        {
            var message = new byte[size];
            engine.Recv(message);
            Note(AppDataDir.RECV, message);
            TakeMessage(message);
        }
        Update();
    }

    internal void Update() => engine.Update(out _);

    /// <summary>
    /// Leave goes first, because joined is still set while IRoom.Left runs: a message sent from
    /// there needs a living engine.
    /// </summary>
    internal void Dispose()
    {
        Leave();
        engine.Dispose();
    }

    /// <summary>
    /// Damaged messages throw, which costs the player his link. Sound ones that don't fit the
    /// state, such as APP before the handshake, match no case and are ignored.
    /// </summary>
    private void TakeMessage(byte[] message)
    {
        const int Start = DataPackUtils.APP_DATA_OFFSET;
        if (KCPGlobalOptions.Happens(nameof(KCPGlobalOptions.SimuKCPUpDataFormatErrorServer))
            || !DataPackUtils.TryUnPackKCPUpData2AppData(message, out var type)
            || KCPGlobalOptions.Happens(nameof(KCPGlobalOptions.SimuKCPUpDataTypeErrorServer)))
            throw new InvalidDataException("A message of no known type");
        switch (type)
        {
            case KCPUpDataTypeTag.HANDSHAKE1 when !joined && !closed:
                Answer(DataPackUtils.TryUnpackHandShakeData(message.AsMemory(Start))
                    ?? throw new InvalidDataException("A damaged handshake"));
                break;
            case KCPUpDataTypeTag.HANDSHAKE3 when joined:
                DataPackUtils.TryUnpackHandShake3Data(message, Start, message.Length - Start, this);
                // Without a readable number the 10 seconds stay. Otherwise 1 becomes 2000 ms, 30
                // becomes 30,000 and 600 becomes 180,000.
                if (uint.TryParse(KVDict.GetValueOrDefault("LazySeconds"), out var seconds))
                    Patience = Math.Clamp(seconds, 2, 180) * 1000;
                if (uint.TryParse(KVDict.GetValueOrDefault("SvrAckFlush"), out var milliseconds))
                    engine.ACKFlushInterval = Math.Clamp(milliseconds, KCPGlobalOptions.MinAckFlushInterval, KCPGlobalOptions.MaxAckFlushInterval);
                break;
            case KCPUpDataTypeTag.APP when joined:
                server.Room.Receive(this, message.AsSpan(Start));
                break;
            case KCPUpDataTypeTag.APPZIPPED when joined:
                // The buffer can be longer than its content, hence the cut to Size. It is released
                // when Receive returns, so a room must copy what it wants to keep.
                using (var data = DataPackUtils.UnzipAppData(message, Start, message.Length - Start)
                    ?? throw new InvalidDataException("Damaged compressed data"))
                    server.Room.Receive(this, data.Data.AsSpan(0, data.Size));
                break;
            // The client closes first: it gets a CLOSE in return. In the next case this end has
            // already sent one, and a further one would be too many.
            case KCPUpDataTypeTag.CLOSE when !closed:
                SendClose();
                Leave();
                break;
            case KCPUpDataTypeTag.CLOSE:
                Leave();
                break;
        }
    }

    private void Answer(HandShake1Data handShake)
    {
        engine.DisplayName = handShake.DisplayName;
        if (handShake.TraceMe)
            engine.GetTraceLogger = static () => RoomServer.Logger.IsTraceEnabled ? RoomServer.Logger : null;
        joined = server.Room.Accept(this, handShake, out var reply);
        var address = Encoding.ASCII.GetBytes(Address.ToString());
        var answer = new byte[1 + sizeof(int) + address.Length + reply.Length];
        answer[0] = joined ? (byte)1 : (byte)0;
        BinaryPrimitives.WriteInt32LittleEndian(answer.AsSpan(1), address.Length);
        address.CopyTo(answer, 1 + sizeof(int));
        reply.CopyTo(answer, 1 + sizeof(int) + address.Length);
        Send(KCPUpDataTypeTag.HANDSHAKE2, answer, zip: false);
    }

    private void SendClose()
    {
        closed = true;
        Send(KCPUpDataTypeTag.CLOSE, DataPackUtils.DummyBuff, zip: false);
    }

    /// <summary>
    /// Clearing joined keeps IRoom.Left to one call, though both a CLOSE and the later Dispose come
    /// here. Setting closed shuts out a new handshake on this link.
    /// </summary>
    private void Leave()
    {
        if (joined)
            server.Room.Left(this);
        (joined, closed) = (false, true);
    }

    private void Send(KCPUpDataTypeTag type, ReadOnlySpan<byte> data, bool zip)
    {
        // The header and the engine must get the same sequence number, so it moves on only in the
        // call to the engine.
        using var message = DataPackUtils.ConvertAppData2KCPUpData(type, data, zip, sequence);
        Note(AppDataDir.SEND, message.Data.AsSpan(0, message.Size));
        engine.Send(message.Data.AsSpan(0, message.Size), sequence++);
        Update();
    }

    /// <summary>
    /// The size leaves out the header, and for compressed messages it is the compressed size.
    /// </summary>
    private void Note(AppDataDir direction, ReadOnlySpan<byte> message) => Logs.App.Add(
        new(direction, DataPackUtils.SequenceOf(message), engine.IClock, message.Length - DataPackUtils.APP_DATA_OFFSET, round));

    /// <summary>
    /// The engine calls it for each datagram. It is logged before the server gets it, so the log
    /// also shows those lost in RoomServer.Send.
    /// </summary>
    private void SendDatagram(uint number, ReadOnlySpan<byte> segments)
    {
        using var datagram = DataPackUtils.PackKCPDownData2UDPData(random, session, clientSession, segments, number);
        Logs.Sent.Add(new(number, engine.IClock, (ushort)datagram.Size, (uint)round));
        server.Send(datagram.Data.AsSpan(0, datagram.Size), Address);
    }
}
