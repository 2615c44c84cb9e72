/*
 * A game room and the requests that create, find, list and refresh it. Both ways of creating one
 * share CreateRoomBasic and end in a CreateRoomResponse. GetRoom and GetRoomFromId bring a single
 * Room, GetRoomList a GetRoomListResponse with many. Afterwards RoomHeartBeat reports the state of
 * the room by its PK.
 */
using System.Runtime.Serialization;
using KXFrameWork.RoomService;
using KXProtoBuf;

namespace KXFrameWork.Basalt.Support.GameService;

/// <summary>
/// AllPublic takes the public members without explicit numbers, so adding or renaming one changes
/// the contract for both ends.
/// </summary>
[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public sealed class Room
{
    public string? PK { get; set; }

    /// <summary>The kind of game.</summary>
    public string? RoomLogicPK { get; set; }

    public string? RoomName { get; set; }
    public string? Creator { get; set; }
    public string? CreatorNickName { get; set; }
    public RoomEndPoint? RoomEndPoint { get; set; }

    /// <summary>What the game tells those who play it, as JSON.</summary>
    public string? ClientLogicSetupShared { get; set; }

    public int MaxUserCount { get; set; }
    public int ExpireMS { get; set; }
    public string? Status { get; set; }
    public List<string>? Users { get; set; }

    /// <summary>
    /// Never stored: two names in Users give 2, and a null list gives 0.
    /// </summary>
    [IgnoreDataMember] public int UserCount => Users?.Count ?? 0;
}

[ProtoContract]
[PlatformRoute("/Room/Create", SignedIn = true)]
public sealed class CreateRoom : CreateRoomBasic, IReturn<CreateRoomResponse>;

/// <summary>
/// The one request here that goes without a token, which is why it brings a name for the creator.
/// </summary>
[ProtoContract]
[PlatformRoute("/Room/CreateAsGuest")]
public sealed class CreateRoomAsGuest : CreateRoomBasic, IReturn<CreateRoomResponse>
{
    [ProtoMember(1)] public string? GuestName { get; set; }
}

/// <summary>
/// Read Success first, since RoomInfo and ErrorMsg can each be null.
/// </summary>
[ProtoContract]
public sealed class CreateRoomResponse
{
    [ProtoMember(1)] public Room? RoomInfo { get; set; }
    [ProtoMember(2)] public bool Success { get; set; }
    [ProtoMember(3)] public string? ErrorMsg { get; set; }

    /// <summary>The caller's, as the platform sees it.</summary>
    [ProtoMember(4)] public string? ClientIP { get; set; }

    [ProtoMember(5)] public int CurrentRoomCount { get; set; }
}

/// <summary>
/// Both members travel together: the name is looked for along with a kind of game.
/// </summary>
[ProtoContract]
[PlatformRoute("/Room/GetRoom", SignedIn = true)]
public sealed class GetRoom : IReturn<Room>
{
    [ProtoMember(1)] public string? RoomLogicPK { get; set; }
    [ProtoMember(2)] public string? Name { get; set; }
}

/// <summary>
/// Like GetRoom, but with a number in place of the name.
/// </summary>
[ProtoContract]
[PlatformRoute("/Room/GetRoomFromId", SignedIn = true)]
public sealed class GetRoomFromId : IReturn<Room>
{
    [ProtoMember(1)] public string? RoomLogicPK { get; set; }
    [ProtoMember(2)] public int id { get; set; }
}

[ProtoContract]
[PlatformRoute("/Room/GetAll", SignedIn = true)]
public sealed class GetRoomList : IReturn<GetRoomListResponse>
{
    [ProtoMember(1)] public string? RoomLogicPK { get; set; }
}

/// <summary>
/// Rooms can be null as well as empty, so test for both.
/// </summary>
[ProtoContract]
public sealed class GetRoomListResponse
{
    [ProtoMember(1)] public List<Room>? Rooms { get; set; }

    /// <summary>The caller's, as the platform sees it.</summary>
    [ProtoMember(2)] public string? ClientIP { get; set; }
}

/// <summary>The room is still there.</summary>
[PlatformRoute("/Room/HeartBeat/{Id}", SignedIn = true)]
public sealed class RoomHeartBeat : IReturnVoid
{
    public string? PK { get; set; }
    public string? Status { get; set; }
    public List<string>? Users { get; set; }
}
