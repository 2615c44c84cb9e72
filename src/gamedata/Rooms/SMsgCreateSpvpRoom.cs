namespace RV58.Server.Shared;

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class SMsgCreateSpvpRoom
{
    public int Code { get; set; }
    public string Msg { get; set; } = "";
    public int RoomId { get; set; }
    public RoomInfo? Info { get; set; }
}
