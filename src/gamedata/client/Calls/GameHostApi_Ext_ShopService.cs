using KXFrameWork.Scut.RPC;
using RV58.Server.Shared.RpgSystem;

namespace K7.ServerAPI;

/// <summary>Shops.</summary>
public static class GameHostApi_Ext_ShopService
{
    public static Task<BuyShopItemResult> BuyShopItem(this GameHostApi api, string shopName, string id, int count, string transactionId, params object[] members) =>
        api.RpcClient!.Expect<BuyShopItemResult>().CallAsync4(nameof(BuyShopItem), shopName, id, count, transactionId, CallDetail.Main, members: members);

    public static Task<string> CreateTransactionId(this GameHostApi api, string shopName, string id, params object[] members) =>
        api.RpcClient!.Expect<string>().CallAsync2(nameof(CreateTransactionId), shopName, id, CallDetail.Main, members: members);

    public static Task<List<ShopHistory>> GetShopHistory(this GameHostApi api, string shopName, params object[] members) =>
        api.RpcClient!.Expect<List<ShopHistory>>().CallAsync1(nameof(GetShopHistory), shopName, CallDetail.Main, members: members).OrEmpty();

    public static Task<ShopItem> GetShopItem(this GameHostApi api, string shopName, string id, params object[] members) =>
        api.RpcClient!.Expect<ShopItem>().CallAsync2(nameof(GetShopItem), shopName, id, CallDetail.Main, members: members);

    public static Task<List<ShopItem>> GetShopList(this GameHostApi api, string name, params object[] members) =>
        api.RpcClient!.Expect<List<ShopItem>>().CallAsync1(nameof(GetShopList), name, CallDetail.Main, members: members).OrEmpty();
}
