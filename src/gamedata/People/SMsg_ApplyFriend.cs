namespace RV58.Server.Shared;

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public struct SMsg_ApplyFriend
{
    public ApplyFriendsRetCode Code { get; set; }
    public string? Msg { get; set; }
}
