namespace RV58.Server.Shared;

public static class ShopHelper
{
    private const string Gold = "元宝";
    private const string Money = "金钱";

    /// <summary>How much the player has of what the item costs.</summary>
    public static int GetGamedataCurrency(ShopItem item, GameData gameData) => item.Currency switch
    {
        Gold => gameData.Gold,
        Money => gameData.Money,
        var key => gameData.GetItemCount(key!),
    };

    public static string GetCurrencyShowName(ShopItem item) =>
        item.Currency is Gold or Money ? item.Currency : ConfigTable.Get<Item>(item.Currency!)?.showname ?? item.Currency ?? "";
}
