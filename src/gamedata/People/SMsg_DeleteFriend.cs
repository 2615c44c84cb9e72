namespace RV58.Server.Shared;

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public struct SMsg_DeleteFriend
{
    public DeleteFriendsRetCode Code { get; set; }
    public string? Msg { get; set; }
}
