namespace RV58.Server.Shared;

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class ShopItem
{
    public string? Id { get; set; }
    public string? ItemKey { get; set; }
    public string? BonusDeliver { get; set; }
    public string? Currency { get; set; }
    public int Price { get; set; }
    public string? RefreshType { get; set; }
    public int LimitValue { get; set; }
    public string? Tag { get; set; }

    /// <summary>Purchases are remembered by it.</summary>
    public string GetShopPK() => Id + "_" + ItemKey;

    public bool IsLimit() => LimitValue > 0;
}
