using System.Buffers.Binary;
using System.Security.Cryptography;
using System.Text.Json;
using KXFrameWork.Net;
using KXFrameWork.RoomService;
using RoomPeer;

namespace GameHost.Rooms;

/// <summary>
/// A room for one player of this machine against the computer, at a port of its own. Whoever knows its key and is that player may
/// come in, and come back after his link broke.
/// </summary>
/// <param name="calls">What players can ask of the room.</param>
internal abstract class Room(int uid, RoomCalls calls) : IRoom, IDisposable
{
    protected static readonly IKXLogger logger = KXLogManager.GetLogger("Room");

    private readonly uint key = BitConverter.ToUInt32(RandomNumberGenerator.GetBytes(sizeof(uint)));
    private RoomServer? server;
    private volatile RoomPlayer? player;

    /// <summary>Opens the door.</summary>
    public RoomEndPoint Open()
    {
        server = new(this);
        return new(key, JsonSerializer.Serialize(new SimpleServerEndPoint(server.EndPoint.Address.ToString(), (ushort)server.EndPoint.Port)));
    }

    public bool Accept(RoomPlayer player, HandShake1Data handShake, out byte[] reply)
    {
        reply = [];
        var said = handShake.AppData.Span;
        if (said.Length < sizeof(uint) || BinaryPrimitives.ReadUInt32BigEndian(said) != key || Read<RoomPlayerInfo>(said[sizeof(uint)..])?.Uid != uid)
            return false;
        var before = this.player;
        this.player = player;
        before?.Close();
        Come();
        return true;
    }

    public void Receive(RoomPlayer player, ReadOnlySpan<byte> message)
    {
        if (player == this.player && Read<RoomMsgBase>(message) is MethodMessage { Data: not null } call)
            calls.Run(call, Agent, logger);
    }

    public void Left(RoomPlayer player)
    {
        if (player != this.player)
            return;
        this.player = null;
        Leave();
    }

    /// <summary>Ends when the room has served its purpose.</summary>
    public abstract Task Run();

    public virtual void Dispose() => server?.Dispose();

    /// <summary>Does what the player asks.</summary>
    protected abstract object Agent { get; }

    /// <summary>The player came, or came back. He hears what is told from now on.</summary>
    protected virtual void Come() { }

    protected virtual void Leave() { }

    /// <summary>Nobody may hold a lock that <see cref="Agent"/> needs.</summary>
    protected void Tell(byte[] call) => player?.Send(DirectProtoBufTools.Serialize(new MethodMessage { Data = call }));

    private static T? Read<T>(ReadOnlySpan<byte> message) where T : class
    {
        try
        {
            return DirectProtoBufTools.Deserialize<T>(message.ToArray());
        }
        catch (Exception e)
        {
            throw new InvalidDataException("A message that no player sends", e);
        }
    }
}
