namespace RV58.Server.Shared;

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class Friendship
{
    public int Id { get; set; }
    public int UidA { get; set; }
    public int UidB { get; set; }
    public int Status { get; set; }
    public DateTime CreateAt { get; set; }
    public DateTime UpdateAt { get; set; }
}
