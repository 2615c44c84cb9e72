namespace RV58.Server.Shared;

/// <summary>How many of an item were bought in one period.</summary>
[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class ShopHistory
{
    public int Id { get; set; }
    public int Uid { get; set; }
    public string? ShopName { get; set; }
    public string? ItemPK { get; set; }
    public string? Tag { get; set; }
    public int Count { get; set; }
    public DateTime CreateAt { get; set; }
    public DateTime UpdateAt { get; set; }
}
