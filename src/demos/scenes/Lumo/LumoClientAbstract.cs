using System.Text;
using KXFrameWork.RoomService;
using KXProtoBuf;

namespace KXFrameWork.Demo.Lumo.SharedData;

/// <summary>A player's link to the room. What comes from there comes on the link's own threads.</summary>
public abstract class LumoClientAbstract(string playerName)
{
    protected static readonly IKXLogger logger = KXLogManager.GetLogger("LumoClient");

    private volatile bool joinSent;

    public string PlayerName => playerName;
    public IPlayerLinkClientSync? PlayerLink { get; private set; }

    public LumoClientAbstract Connect(RoomEndPoint roomEndPoint, uint displayName)
    {
        PlayerLink = KCPClientFactory.CreateSync(displayName, this, (_, data, offset, size) =>
            OnRecieveMsg(DirectProtoBufTools.Deserialize<List<GameMessage>>(data, offset, size) ?? []));
        PlayerLink.UserName = playerName;
        PlayerLink.UsageDesc = ConstSettings.ROOM_LOGIC_KEY;
        PlayerLink.Event += OnStatus;
        PlayerLink.RefusedEvent += (_, data, offset, size) => OnRejected(Encoding.UTF8.GetString(data, offset, size));
        PlayerLink.Connect(
            roomEndPoint.KXNetServerEndPoint!, (byte)DateTime.UtcNow.Ticks, RoomClientHandShakeData.GetBytes(roomEndPoint.RoomKey, null), null, null);
        return this;
    }

    /// <summary>Asks the room for a step, and for a shot if it is time for one.</summary>
    public void MoveTo(float dx, float dy)
    {
        if (joinSent && PlayerLink?.Status == PlayerLinkStatus.Connected)
            SendPackedMethod(MethodPacker.Void.Serialize("this.MoveAndFire_MT", playerName, dx, dy, [], null, null));
    }

    public void SendPackedMethod(byte[] bytes) => Send(new MethodMessage { Data = bytes });

    public virtual void Quit()
    {
        Send(new() { stateCode = MsgCode.CLIENT_QUIT });
        PlayerLink?.CloseGracefully();
    }

    protected void Send(GameMessage message) => PlayerLink.Send(DirectProtoBufTools.Serialize(message), backGround: false);

    protected abstract void OnRecieveMsg(IEnumerable<GameMessage> messages);
    protected abstract void OnDisconnected();
    protected abstract void OnRejected(string reason);

    /// <summary>The room knows the player now.</summary>
    protected abstract void OnStartMove();

    private void OnStatus(IPlayerLink link, PlayerLinkStatus status)
    {
        if (status == PlayerLinkStatus.Connected)
        {
            Send(new ClientJoinMessage { id = playerName });
            joinSent = true;
            OnStartMove();
        }
        else if (status.IsDead())
            OnDisconnected();
    }
}

/// <summary>A player who walks at random, one step whenever he is told.</summary>
public abstract class LumoNPCClientAbstract(string id) : LumoClientAbstract(id)
{
    private readonly RandomMoveHelper helper = new();

    public void Next() => helper.Next(MoveTo);
}

/// <summary>Walks a while in one direction, in a slight curve, and then in another.</summary>
public sealed class RandomMoveHelper
{
    private readonly Random rnd = new();
    private int waitround;
    private Vector2 step, drift;

    /// <summary>One of eight directions, or none.</summary>
    public static Vector2 GetRandomSpeed(Random rnd)
    {
        const int Most = 3;
        var speed = new Vector2(rnd.Next(-Most, Most + 1), rnd.Next(-Most, Most + 1));
        return speed.Length > 1 ? speed.Normalized : speed;
    }

    public void Next(Action<float, float> moveTo)
    {
        if (waitround == 0)
        {
            waitround = rnd.Next(10, 41);
            step = GetRandomSpeed(rnd);
            drift = new(rnd.NextSingle() * 0.2f - 0.1f, rnd.NextSingle() * 0.2f - 0.1f);
        }
        waitround--;
        step += drift;
        moveTo(step.x, step.y);
    }
}
