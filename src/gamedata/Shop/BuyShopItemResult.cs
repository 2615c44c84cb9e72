namespace RV58.Server.Shared;

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class BuyShopItemResult
{
    public int RetCode { get; set; }
    public List<BonusDTO>? Bonus { get; set; }
}
