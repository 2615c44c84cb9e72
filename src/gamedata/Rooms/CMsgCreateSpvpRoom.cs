namespace RV58.Server.Shared;

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class CMsgCreateSpvpRoom : ClientMsgBase
{
    public string? CreatorName { get; set; }
    public string? RoomName { get; set; }
    public string? RoomTag { get; set; }
}
