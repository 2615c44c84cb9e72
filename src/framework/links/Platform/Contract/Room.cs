/*
 * A game room as the platform lists it: what is played, who made it, where to connect and who is
 * in it.
 */
using System.Runtime.Serialization;
using KXFrameWork.RoomService;
using KXProtoBuf;

namespace KXFrameWork.Basalt.Support.GameService;

/// <summary>
/// The members have no numbers of their own, so the public members themselves are the contract;
/// change them at both ends together.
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
    /// Follows from Users, and a missing list counts as 0.
    /// </summary>
    [IgnoreDataMember] public int UserCount => Users?.Count ?? 0;
}
