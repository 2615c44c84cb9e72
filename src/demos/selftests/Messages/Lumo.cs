/*
 * Defines what the room and its players send each other, and the rules that both follow.
 * GameMessage lists its subclasses with ProtoInclude, so bytes read as the base yield the right
 * subclass. Subclasses other than GamePlayerMessage set their own stateCode when made; that one
 * gets it from the caller, as it serves several codes. HasUser casts by stateCode, so code and
 * class have to agree. GamePlayer and BulletInstance are both the room's live state and the
 * content of messages, which is why they can be cloned.
 */
using System.Runtime.Serialization;

namespace KXFrameWork.Demo.Lumo.SharedData;

/// <summary>Players send one at a time, the room sends lists.</summary>
[ProtoContract]
[ProtoInclude(4, typeof(GamePlayerMessage))]
[ProtoInclude(5, typeof(HitMessage))]
[ProtoInclude(6, typeof(MoveAndFireMessage))]
[ProtoInclude(7, typeof(SyncMessage))]
[ProtoInclude(8, typeof(TimeMessage))]
[ProtoInclude(9, typeof(DieMessage))]
[ProtoInclude(10, typeof(ClientJoinMessage))]
[ProtoInclude(11, typeof(ClientMoveMessage))]
[ProtoInclude(12, typeof(MethodMessage))]
public class GameMessage
{
    /// <summary>
    /// Has no ProtoMember, so it stays out of the bytes that it caches.
    /// </summary>
    private byte[]? bytes;

    /// <summary>One of <see cref="MsgCode"/>.</summary>
    [ProtoMember(1)] public int stateCode;
    [ProtoMember(2)] public string? content;

    /// <summary>The message as it is when they are first asked for: it isn't changed afterwards.</summary>
    [IgnoreDataMember]
    public byte[] ProtoBuf => bytes ??= DirectProtoBufTools.Serialize(this);
}

public static class MsgCode
{
    // From the room.
    public const int USER_JOIN = 1;
    /// <summary>
    /// Shares the class GamePlayerMessage with USER_JOIN and USER_QUIT.
    /// </summary>
    public const int USER_STATE_UPDATE = 2;
    public const int USER_QUIT = 3;
    public const int HIT = 5;
    public const int DIE = 6;
    public const int SYNC = 7;
    /// <summary>
    /// Has no class of its own: the room sends a bare GameMessage with this code, followed by a
    /// SyncMessage with the fresh state.
    /// </summary>
    public const int NEW_ROUND = 9;

    // Inside it.
    public const int MOVE_AND_FIRE = 4;
    public const int SYNC_TIME = 8;

    // To the room.
    public const int CLIENT_JOIN = 100;
    public const int CLIENT_MOVE = 101;
    /// <summary>
    /// Has no class of its own either; the room looks at the code alone.
    /// </summary>
    public const int CLIENT_QUIT = 102;

    /// <summary>A packed call, either way.</summary>
    public const int Method = 103;
}

public static class GameMessageExtention
{
    /// <summary>The message is about this player.</summary>
    public static bool HasUser(this GameMessage message, string user)
    {
        // The code picks the cast, so a message whose code and class disagree throws an
        // InvalidCastException. Codes that name no player, such as NEW_ROUND, give false.
        return message.stateCode switch
        {
            MsgCode.USER_JOIN or MsgCode.USER_STATE_UPDATE or MsgCode.USER_QUIT => Is(((GamePlayerMessage)message).player),
            MsgCode.MOVE_AND_FIRE => Is(((MoveAndFireMessage)message).player),
            MsgCode.HIT => Is(((HitMessage)message).target),
            MsgCode.DIE => Is(((DieMessage)message).killer) || Is(((DieMessage)message).player),
            MsgCode.SYNC => ((SyncMessage)message).players?.Exists(Is) ?? false,
            _ => false,
        };

        // A missing player, such as the killer in a DieMessage without one, matches nobody.
        bool Is(GamePlayer? player) => player?.Name == user;
    }
}

[ProtoContract]
public sealed class ClientJoinMessage : GameMessage
{
    /// <summary>
    /// The name the player wants; the room takes it as GamePlayer.Name if it isn't empty or in use.
    /// </summary>
    [ProtoMember(1)] public string? id;

    public ClientJoinMessage() => stateCode = MsgCode.CLIENT_JOIN;
}

[ProtoContract]
public sealed class ClientMoveMessage : GameMessage
{
    /// <summary>
    /// The step wished for, not a position; the room limits it to 3 for each axis.
    /// </summary>
    [ProtoMember(1)] public float dx;
    [ProtoMember(2)] public float dy;

    public ClientMoveMessage() => stateCode = MsgCode.CLIENT_MOVE;
}

/// <summary>A packed call.</summary>
[ProtoContract]
public sealed class MethodMessage : GameMessage
{
    /// <summary>
    /// Made by MethodPacker and run by PackedMethodExecutor: the method's name with its arguments.
    /// </summary>
    [ProtoMember(1)] public byte[]? Data { get; set; }

    public MethodMessage() => stateCode = MsgCode.Method;
}

[ProtoContract]
public sealed class GamePlayerMessage : GameMessage
{
    [ProtoMember(1)] public GamePlayer? player;

    /// <summary>
    /// Written out because the other constructor takes away the implicit one, and a deserializer
    /// makes the object before it has the values. The code is 0 until it is read.
    /// </summary>
    public GamePlayerMessage()
    {
    }

    /// <summary>
    /// Keeps the player himself, not a copy, so the bytes show him as he is when they are made.
    /// </summary>
    public GamePlayerMessage(int code, GamePlayer player) => (stateCode, this.player) = (code, player);
}

[ProtoContract]
public sealed class MoveAndFireMessage : GameMessage
{
    [ProtoMember(1)] public GamePlayer? player;
    [ProtoMember(2)] public BulletInstance? bullet;

    public MoveAndFireMessage() => stateCode = MsgCode.MOVE_AND_FIRE;
}

[ProtoContract]
public sealed class HitMessage : GameMessage
{
    /// <summary>
    /// The room fills in a copy taken after the damage.
    /// </summary>
    [ProtoMember(1)] public GamePlayer? target;
    [ProtoMember(2)] public BulletInstance? bullet;

    public HitMessage() => stateCode = MsgCode.HIT;
}

/// <summary>Nobody may be the killer.</summary>
[ProtoContract]
public sealed class DieMessage : GameMessage
{
    /// <summary>
    /// The room fills in a copy taken after the restart: full health and a new place, with this
    /// death counted.
    /// </summary>
    [ProtoMember(1)] public GamePlayer? player;
    [ProtoMember(2)] public GamePlayer? killer;
    [ProtoMember(3)] public BulletInstance? bullet;

    public DieMessage() => stateCode = MsgCode.DIE;
}

/// <summary>All that there is; the time left is in milliseconds.</summary>
[ProtoContract]
public sealed class SyncMessage : GameMessage
{
    /// <summary>
    /// Null if the sender had none, as an empty list leaves nothing in the bytes; HasUser allows
    /// for that.
    /// </summary>
    [ProtoMember(1)] public List<GamePlayer>? players;
    [ProtoMember(2)] public List<BulletInstance>? bullets;
    [ProtoMember(3)] public int timeleft;

    public SyncMessage() => stateCode = MsgCode.SYNC;
}

[ProtoContract]
public sealed class TimeMessage : GameMessage
{
    [ProtoMember(1)] public int timeleft;

    public TimeMessage() => stateCode = MsgCode.SYNC_TIME;
}

[ProtoContract]
public sealed class GamePlayer
{
    /// <summary>Nobody else in the room has it.</summary>
    [ProtoMember(1)] public string? Name;
    [ProtoMember(2)] public int hp = ConstSettings.DefaultHp;
    [ProtoMember(3)] public float x;
    [ProtoMember(4)] public float y;
    /// <summary>
    /// The last step taken; its direction is also where the player fires.
    /// </summary>
    [ProtoMember(5)] public float dx;
    [ProtoMember(6)] public float dy;
    [ProtoMember(7)] public float r;
    [ProtoMember(8)] public float g;
    [ProtoMember(9)] public float b;

    /// <summary>In this round.</summary>
    [ProtoMember(10)] public int killed;
    [ProtoMember(11)] public int dead;

    /// <summary>
    /// A shallow copy is enough: the fields are numbers and a string, which can't change.
    /// </summary>
    public GamePlayer Clone() => (GamePlayer)MemberwiseClone();
}

[ProtoContract]
public sealed class BulletInstance
{
    /// <summary>
    /// Shared by the whole process, so ids don't start again with a new room or round.
    /// </summary>
    private static int made;

    /// <summary>
    /// Increment returns the new count, so minus one makes the first id 0. It is atomic, as rooms
    /// with locks of their own may make bullets at once.
    /// </summary>
    [ProtoMember(1)] public int id = Interlocked.Increment(ref made) - 1;
    [ProtoMember(2)] public string? ownerName;
    [ProtoMember(3)] public float dx;
    [ProtoMember(4)] public float dy;
    [ProtoMember(5)] public float x;
    [ProtoMember(6)] public float y;

    /// <summary>
    /// Copies memory without running the initializer, so the copy keeps the id and uses up no new
    /// one.
    /// </summary>
    public BulletInstance Clone() => (BulletInstance)MemberwiseClone();

    /// <summary>
    /// One step for each tick of the room: 10 units every 20 ms, about 500 a second.
    /// </summary>
    public void Update()
    {
        x += dx;
        y += dy;
    }

    /// <summary>
    /// The border itself still belongs to the map: a bullet at x = 1000 flies on, one at 1000.5 is
    /// out.
    /// </summary>
    public bool IsOutOfMap() =>
        x < ConstSettings.MinX || x > ConstSettings.MaxX || y < ConstSettings.MinY || y > ConstSettings.MaxY;

    /// <summary>Nobody hits himself.</summary>
    public bool IsHit(GamePlayer player) =>
        ownerName != player.Name && float.Hypot(x - player.x, y - player.y) < ConstSettings.HitDetectRange;
}

/// <summary>The rules that the room and its players share.</summary>
public static class ConstSettings
{
    public const string ROOM_LOGIC_KEY = "Lumo-V0.0.1";
    public const string DefaultName = "Player";

    /// <summary>Milliseconds.</summary>
    public const int MinFireInterval = 50;
    /// <summary>
    /// The room adds it to Environment.TickCount64 to get the end of a round: one minute.
    /// </summary>
    public const int RoundTime = 60000;
    public const int DelaySimulate = 0;

    /// <summary>Seconds.</summary>
    public const int HeartBeatIntervalSeconds = 10;
    public const int DropIfNotAliveTime = 3;
    public const float DataSubmitTime = 0.02f;

    /// <summary>
    /// The four borders hold players back, while bullets that cross them are removed.
    /// </summary>
    public const float MaxX = 1000;
    public const float MaxY = 1000;
    public const float MinX = -1000;
    public const float MinY = -1000;
    /// <summary>
    /// The length of a bullet's step for each tick, not for each second.
    /// </summary>
    public const int BulletSpeed = 10;
    /// <summary>
    /// Larger than a bullet's step of 10, so a bullet aimed at a player's middle can't jump over
    /// him between two ticks.
    /// </summary>
    public const int HitDetectRange = 45;
    /// <summary>
    /// The room lets a single step be up to twice this on each axis.
    /// </summary>
    public const float MoveSpeed = 1.5f;
    public const int DefaultHp = 100;

    public const bool DisableConsolePanelInRuntime = false;
    public const int InfoMaxLines = 6;
}

/// <summary>A message on its way into the room.</summary>
public sealed class ClientMessageCarrior
{
    public string? id;
    public GameMessage? message;
}

public static class GameServerReturnCode
{
    public const int OK = 0;
    public const int DUPLICATE_USERNAME = 1000;
    public const int USER_NOT_EXIST = 1001;
    public const int CAN_NOT_FIRE_WHILE_NOT_MOVING = 1002;
    public const int PLAYER_POSITION_HIT = 1003;
}

/// <summary>What a room is made with.</summary>
public sealed class LumoLogicSetupType
{
    /// <summary>Where the room tells how its links did.</summary>
    public string? KCPSummarySendURL { get; set; }

    /// <summary>The player's.</summary>
    public string? Token { get; set; }

    /// <summary>How long an empty room lives.</summary>
    public int NoUserExpiredMS { get; set; }
}

/// <summary>What a room tells those who look for one.</summary>
[ProtoContract]
public sealed class Lumo_ClientLogicSetupShared
{
    [ProtoMember(1)] public int CurrentUserCount;
    [ProtoMember(2)] public List<string>? Users;
}

/// <summary>A message on its way out of the room.</summary>
public sealed class ServerMessageCarrior
{
    /// <summary>Null for all.</summary>
    public string? sendto;
    public string? except;
    public GameMessage? message;
}
