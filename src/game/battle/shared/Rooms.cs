/*
 * Defines what battle rooms and players send each other, and the queue through which requests
 * reach a battle. Messages derive from GameMessage, whose ProtoInclude numbers let protobuf-net
 * restore the right subclass, while StateCode tells the receiver what the message is about. Apart
 * from these, BattleMessageSender packs single requests into DataPackage values and queues them
 * for whoever takes the queue from GetMessageQueue.
 */
namespace K7.BattleSystem.ServerShared;

/// <summary>A message between a battle room and its players.</summary>
[ProtoContract(ImplicitFields = ImplicitFields.AllFields)]
[ProtoInclude(10, typeof(ClientJoinMessage))]
[ProtoInclude(11, typeof(TestMessage))]
[ProtoInclude(12, typeof(GamePlayerMessage))]
[ProtoInclude(13, typeof(BattleInitMessage))]
[ProtoInclude(14, typeof(BattleReadyMessage))]
[ProtoInclude(15, typeof(BattleOverMessage))]
[ProtoInclude(16, typeof(BattleSyncMessage))]
[ProtoInclude(17, typeof(HeartBeatMessage))]
public class GameMessage
{
    /// <summary>One of <see cref="MsgCode"/>.</summary>
    public int StateCode;
    public DataPackage Data;

    /// <summary>
    /// Subclasses inherit this, so a log line shows the code and the package but none of their own
    /// fields.
    /// </summary>
    public override string ToString() => $"code:{StateCode}, data:{Data}";
}

/// <summary>What a <see cref="GameMessage"/> is about.</summary>
public static class MsgCode
{
    public const int USER_JOIN = 1;
    public const int USER_STATE_UPDATE = 2;
    public const int USER_QUIT = 3;
    public const int BATTLE_INIT = 10;
    public const int BATTLE_READY = 11;
    public const int BATTLE_SYNC = 12;
    public const int BATTLE_OVER = 13;
    public const int OPERATION = 50;
    public const int CLIENT_JOIN = 100;
    public const int CLIENT_MOVE = 101;
    public const int CLIENT_QUIT = 102;
    public const int TEST = 1000;
}

[ProtoContract(ImplicitFields = ImplicitFields.AllFields)]
public sealed class GamePlayerMessage : GameMessage
{
    public string Player = "";
    public string[]? PlayerNames;

    /// <summary>
    /// Deserializing needs a constructor without parameters; the join code set here is only a
    /// starting value.
    /// </summary>
    public GamePlayerMessage() : this(MsgCode.USER_JOIN, "") { }

    /// <summary>
    /// The caller picks the code, since the same fields can serve several kinds of player news.
    /// </summary>
    public GamePlayerMessage(int code, string player) => (StateCode, Player) = (code, player);
}

/// <summary>How a battle room is set up.</summary>
public sealed class K7LogicSetupType
{
    public int MaxUserCount { get; set; }
    public string? HeartBeatURL { get; set; }
    public string? Token { get; set; }
    public string? KCPSummarySendURL { get; set; }

    /// <summary>A room without players ends after so many milliseconds.</summary>
    public int NoUserExpiredMS { get; set; }
}

/// <summary>
/// With AllFields, protobuf-net numbers the fields by alphabetical order of their names:
/// BattleFieldKey is 1, BattleType 2, EnemyInfo 3, Id 4. Adding or renaming a field can shift the
/// others, so both ends of the connection must change together, and data stored earlier no longer
/// fits.
/// </summary>
[ProtoContract(ImplicitFields = ImplicitFields.AllFields)]
public sealed class ClientJoinMessage : GameMessage
{
    public string? Id;
    public string[]? PlayerNames;
    public string? BattleFieldKey;
    public ClientTeamInfo? TeamInfo;
    public ClientTeamInfo? EnemyInfo;
    public int BattleType;

    /// <summary>
    /// Setting the code here spares each sender from doing so and keeps it in step with the type.
    /// </summary>
    public ClientJoinMessage() => StateCode = MsgCode.CLIENT_JOIN;
}

[ProtoContract(ImplicitFields = ImplicitFields.AllFields)]
public sealed class BattleInitMessage : GameMessage
{
    public string[]? TeamInfos;
    public string? BattleFieldKey;

    public BattleInitMessage() => StateCode = MsgCode.BATTLE_INIT;
}

[ProtoContract(ImplicitFields = ImplicitFields.AllFields)]
public sealed class BattleReadyMessage : GameMessage
{
    public int Id;

    public BattleReadyMessage() => StateCode = MsgCode.BATTLE_READY;
}

[ProtoContract(ImplicitFields = ImplicitFields.AllFields)]
public sealed class BattleSyncMessage : GameMessage
{
    public FieldInfo? FieldInfoInfo;
    public TeamInfo[]? TeamInfos;
    public RoleInfo[]? RoleInfos;
    public CardInfo[]? CardInfos;

    public BattleSyncMessage() => StateCode = MsgCode.BATTLE_SYNC;
}

[ProtoContract(ImplicitFields = ImplicitFields.AllFields)]
public sealed class BattleOverMessage : GameMessage
{
    public int WinTeam;

    public BattleOverMessage() => StateCode = MsgCode.BATTLE_OVER;
}

[ProtoContract(ImplicitFields = ImplicitFields.AllFields)]
public sealed class HeartBeatMessage : GameMessage
{
    public int count;
}

[ProtoContract(ImplicitFields = ImplicitFields.AllFields)]
public sealed class TestMessage : GameMessage
{
    public int Index;

    public TestMessage() => StateCode = MsgCode.TEST;
}

/// <summary>One thing asked of a battle.</summary>
[ProtoContract(ImplicitFields = ImplicitFields.AllFields)]
public struct DataPackage
{
    public short action;
    public int tid;
    public int uid;
    public string? data;

    public override readonly string ToString() => $"action:{action}, tid:{tid}, uid:{uid}, data:{data}";
}

/// <summary>What is asked of a battle, from any thread.</summary>
public sealed class BattleMessageSender
{
    /// <summary>
    /// Not readonly, because Init replaces the whole queue instead of emptying it.
    /// </summary>
    private SwitchQueue<DataPackage> packages = new();

    /// <summary>Begins with nothing asked.</summary>
    public void Init() => packages = new();

    /// <summary>
    /// The action is narrowed to a short, so it has to lie between -32768 and 32767; the codes in
    /// MsgCode all do.
    /// </summary>
    public void SendMessage(int action, int tid, int uid, string? data) =>
        packages.Enqueue(new() { action = (short)action, tid = tid, uid = uid, data = data }, false);

    /// <summary>
    /// Hands out the live queue, not a copy. Whoever holds on to it across a call to Init keeps the
    /// old one and misses what is sent afterwards, so fetch it again.
    /// </summary>
    public SwitchQueue<DataPackage> GetMessageQueue() => packages;

    /// <summary>
    /// Disposes the queue but leaves it in the field; Init is what puts a new one there.
    /// </summary>
    public void Clear() => packages.Dispose();
}

/// <summary>What players and battle rooms have agreed on.</summary>
public static class ConstSettings
{
    public const string ROOM_LOGIC_KEY = "K7-V0.0.1";
    public const int HeartBeatIntervalSeconds = 10;

    /// <summary>In milliseconds.</summary>
    public const int RoundTime = 600000;
    public const int DropIfNotAliveTime = 300;
}
