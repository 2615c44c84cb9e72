using KXFrameWork.RoomService;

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
