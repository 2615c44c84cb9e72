namespace RV58.Server.Shared;

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public struct SMsg_AgreeFriend
{
    public AgreeFriendsRetCode Code { get; set; }
    public string? Msg { get; set; }
}
