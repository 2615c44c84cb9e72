using RV58;

namespace QinglanValley;

/// <summary>The way to buy something with what is earned in the game.</summary>
public static class TransactionHelper
{
    private const int LongestName = 20;

    /// <summary>True when it was bought and the player has seen what he got; false when he declined or was refused.</summary>
    public static async Task<bool> Buy(ShopItem item, string shopName, int count)
    {
        var api = GameHostApiCtrl.Current!;
        var transaction = await api.CreateTransactionId(shopName, item.Id!);
        if (!await UITools.ShowAsyncMessageBox(
            $"确认订单信息\n商品名称:{Plain(Item.GetItem(item.ItemKey)?.showname)}\n购买数量:{count}\n商品总价:{Plain(ShopHelper.GetCurrencyShowName(item))}×{(long)item.Price * count}"))
        {
            return false;
        }
        var reply = await api.BuyShopItem(shopName, item.Id!, count, transaction);
        if (reply.RetCode != ShopRetCode.Success)
        {
            UITools.DisplayPopInfo("购买失败", PopKind.Refusal);
            return false;
        }
        await UITools.ShowBonusPanelAsync(BonusHelper.ConvertToShowInfoList(reply.Bonus ?? []));
        return true;
    }

    /// <summary>Mods name things, too. No name hides the price with marks, or pushes it out of sight.</summary>
    private static string Plain(string? name) => string.Concat((name ?? "").Where(static letter => letter != '<' && !char.IsControl(letter)).Take(LongestName));
}
