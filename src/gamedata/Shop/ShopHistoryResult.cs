namespace RV58.Server.Shared;

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class ShopHistoryResult
{
    public List<ShopHistory>? History { get; set; }
}
