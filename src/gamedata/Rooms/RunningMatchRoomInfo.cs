namespace RV58.Server.Shared;

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class RunningMatchRoomInfo
{
    public int Id { get; set; }
    public string? RoomName { get; set; }
    public int CreatorUid { get; set; }
    public string? CreatorName { get; set; }
    public int PlayerCount { get; set; }
}
