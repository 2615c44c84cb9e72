namespace K7.ServerAPI;

/// <summary>Shops.</summary>
public static partial class GameHostApi_Ext_ShopService
{
    public static partial Task<BuyShopItemResult> BuyShopItem(this GameHostApi api, string shopName, string id, int count, string transactionId, params object[] members);
    public static partial Task<string> CreateTransactionId(this GameHostApi api, string shopName, string id, params object[] members);
    public static partial Task<List<ShopHistory>> GetShopHistory(this GameHostApi api, string shopName, params object[] members);
    public static partial Task<ShopItem> GetShopItem(this GameHostApi api, string shopName, string id, params object[] members);
    public static partial Task<List<ShopItem>> GetShopList(this GameHostApi api, string name, params object[] members);
}
