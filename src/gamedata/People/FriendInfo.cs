namespace RV58.Server.Shared;

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class FriendInfo
{
    public int Uid { get; set; }
    public string? Name { get; set; }
    public string? Avata { get; set; }
    public int Score { get; set; }
    public bool IsOnline { get; set; }
    public int type { get; set; }
    public DateTime? LastLogin { get; set; }
}
