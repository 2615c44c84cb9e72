namespace RV58.Server.Shared;

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class Email
{
    public int Id { get; set; }
    public string? Title { get; set; }
    public string? Content { get; set; }
    public string? Bonus { get; set; }
    public int Uid { get; set; }
    public DateTime CreateAt { get; set; }
    public DateTime UpdateAt { get; set; }
    public DateTime? ExpireAt { get; set; }
    public DateTime? DeliverAt { get; set; }
    public int ReadFlag { get; set; }
    public int DeleteFlag { get; set; }
    public int DeliveryFlag { get; set; }
}
