/*
 * Defines what players and room servers exchange, how packed calls are run, and the stored row of
 * a battle's replay. RoomInfo describes a room and its players. The messages on a room's link
 * derive from RoomMsgBase, whose ProtoInclude numbers tell them apart, so a new kind needs an
 * unused number and the old numbers must stay. A MethodMessage holds a packed call: a RoomCalls is
 * built for one service type, and its Run checks each message and invokes it on the target.
 */
using System.ComponentModel.DataAnnotations.Schema;
using System.ComponentModel.DataAnnotations;
using KXFrameWork.RoomService;
using KXFrameWork.Rpc;

namespace RV58.Server.Shared;

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class RoomInfo
{
    public List<RoomPlayerInfo>? Players { get; set; }
    public int RoomId { get; set; }
    public string? RoomName { get; set; }
    public string? RoomLogicPk { get; set; }
    public int CreatorUid { get; set; }
    public string? CreatorName { get; set; }
    public string? RoomTag { get; set; }
    public int Host { get; set; }
    public int RoomCapacity { get; set; }
    public int PlayerCount { get; set; }
    public int ObCount { get; set; }
    public RoomEndPoint? EndPoint { get; set; }
    public bool IsHostFirst { get; set; }
    public ExtraRoomInfo? Extra { get; set; }
}

/// <summary>A player in a room, with the team that he brings.</summary>
[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class RoomPlayerInfo
{
    public int Uid { get; set; }
    public string? Name { get; set; }
    public string? Avata { get; set; }
    public int Index { get; set; }
    public bool IsReady { get; set; }
    /// <summary>
    /// The copy constructor passes on the same object, so a change to the team shows in both
    /// players.
    /// </summary>
    public ClientTeamInfo? Data { get; set; }
    /// <summary>
    /// By default protobuf-net leaves out a zero, so a 0 that is sent arrives as 1.
    /// </summary>
    public int RobotCardLevel { get; set; } = 1;

    /// <summary>
    /// protobuf-net creates players through this one; the compiler adds no empty constructor once
    /// the copying one exists.
    /// </summary>
    public RoomPlayerInfo() { }

    /// <summary>A copy of the player, with the same team.</summary>
    public RoomPlayerInfo(RoomPlayerInfo info) =>
        (Uid, Name, Avata, Index, IsReady, Data) = (info.Uid, info.Name, info.Avata, info.Index, info.IsReady, info.Data);

    public ClientTeamInfo? GetTeamInfo() => Data;
}

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class ExtraRoomInfo
{
    public bool IsFairMode { get; set; }
    /// <summary>
    /// Holds 11 even while IsFairMode is false, so the level alone doesn't tell that the mode is
    /// on.
    /// </summary>
    public int FairLevel { get; set; } = 11;
}

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class CMsgCreateSpvpRoom : ClientMsgBase
{
    public string? CreatorName { get; set; }
    public string? RoomName { get; set; }
    public string? RoomTag { get; set; }
}

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class SMsgCreateSpvpRoom
{
    public int Code { get; set; }
    public string Msg { get; set; } = "";
    public int RoomId { get; set; }
    /// <summary>
    /// Nullable, so an answer can come with a code and a message but no room.
    /// </summary>
    public RoomInfo? Info { get; set; }
}

/// <summary>
/// A shorter RoomInfo: it has the player count, but neither the players nor the end point.
/// </summary>
[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class RunningMatchRoomInfo
{
    public int Id { get; set; }
    public string? RoomName { get; set; }
    public int CreatorUid { get; set; }
    public string? CreatorName { get; set; }
    public int PlayerCount { get; set; }
}

/// <summary>What players and their room server send each other.</summary>
[ProtoContract]
[ProtoInclude(1, typeof(MethodMessage))]
[ProtoInclude(2, typeof(RoomHeartMsg))]
[ProtoInclude(3, typeof(RoomSyncMsg))]
[ProtoInclude(4, typeof(BattleRoomBeginMsg))]
[ProtoInclude(5, typeof(BattleRoomActionMsg))]
public class RoomMsgBase;

/// <summary>I am still here.</summary>
[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class RoomHeartMsg : RoomMsgBase;

/// <summary>
/// Number 4 of RoomMsgBase. That number lets a reader who asks for the base get this type back.
/// </summary>
[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class BattleRoomBeginMsg : RoomMsgBase
{
    public int TeamId { get; set; }
}

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class BattleRoomActionMsg : RoomMsgBase
{
    public DataPackage dataPackage { get; set; }
}

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class RoomSyncMsg : RoomMsgBase
{
    /// <summary>
    /// The state of the room as a whole, not a change to it.
    /// </summary>
    public RoomInfo? Info { get; set; }
}

/// <summary>A packed call.</summary>
[ProtoContract]
public class MethodMessage : RoomMsgBase
{
    /// <summary>
    /// This 1 doesn't clash with the 1 of ProtoInclude, since protobuf-net numbers the members of
    /// each class in a hierarchy separately.
    /// </summary>
    [ProtoMember(1)] public byte[]? Data { get; set; }
}

/// <summary>Runs the calls that came from the other end of a room's link. They reach this one class, whatever they name.</summary>
public sealed class RoomCalls
{
    private readonly TolvarContext context;
    private readonly string own;

    public RoomCalls(Type service)
    {
        // The service's name is part of the context's name, so services with different names get
        // contexts with different names.
        context = new("Room" + service.Name, link: false, cleanPluginMode: true, readyToServe: false);
        context.MContext.AddAssemblies("Room", typeof(RoomInfo).Assembly, typeof(ClientTeamInfo).Assembly);
        context.ScanType(service);
        // The dot closes the name: for a service Foo, Foo.Ready passes the check in Run, but
        // FooBar.Ready doesn't. Case counts, too.
        own = service.Name + ".";
    }

    /// <summary>A call that fails is logged; the next ones may still succeed.</summary>
    public void Run(MethodMessage message, object target, IKXLogger logger)
    {
        // A path such as "this.Friend.Call" would lead to other objects.
        if (MethodPacker.ReadMethod(message.Data) is not { } method || !method.StartsWith(own, StringComparison.Ordinal))
        {
            // A message whose method name reads as null ends here as well, before anything is
            // invoked.
            logger.Error("房间不能调用这个方法");
            return;
        }
        // The target should be an object of the service type that the context was built for.
        var answer = PackedMethodExecutor.Invoke(message.Data, target, oc: context);
        // Run reports only to the log, so its caller gets neither the failure nor a value. A
        // returned value is logged as an error, too, since these calls must be void; by then the
        // method has already run.
        if (answer.Code != ErrorCode.Success)
            logger.Error("房间收到的方法[{0}]调用失败 {1} {2}", answer.Runner, answer.Code, answer.Text);
        else if (answer.Result.HasValue)
            logger.Error("程序编写错误，方法[{0}]不是void", answer.Runner);
    }
}

/// <summary>
/// Keeps who fought, in which room, and two paths; the replay's content isn't in the row.
/// </summary>
[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class BattleReplay : IStoredRecord
{
    [Key, DatabaseGenerated(DatabaseGeneratedOption.Identity)]
    public int Id { get; set; }

    [Index]
    public int RoomId { get; set; }

    [Index, MaxLength(100)]
    public string? RoomLogicPk { get; set; }

    [Index, ColumnDefault(0)]
    public int UID_A { get; set; }

    [MaxLength(100)]
    public string? NameA { get; set; }

    [Index, ColumnDefault(0)]
    public int UID_B { get; set; }

    [MaxLength(100)]
    public string? NameB { get; set; }

    [ColumnDefault(0)]
    public int Winner { get; set; }

    [MaxLength(100)]
    public string? RoomName { get; set; }

    /// <summary>
    /// Like YamlPath, limited to 100 characters, folders included.
    /// </summary>
    [MaxLength(100)]
    public string? BinPath { get; set; }

    [MaxLength(100)]
    public string? YamlPath { get; set; }

    [Column(TypeName = IStoredRecord.Created)]
    public DateTime CreateAt { get; set; }

    [Column(TypeName = IStoredRecord.Updated)]
    public DateTime UpdateAt { get; set; }
}
