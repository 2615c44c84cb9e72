namespace QinglanValley;

/// <summary>The way to buy something with what is earned in the game.</summary>
public static class TransactionHelper
{
    /// <summary>True when it was bought and the player has seen what he got; false when he declined or was refused.</summary>
    public static async Task<bool> Buy(ShopItem item, string shopName, int count)
    {
        var api = GameHostApiCtrl.Current!;
        var transaction = await api.CreateTransactionId(shopName, item.Id!);
        if (!await UITools.ShowAsyncMessageBox(
            $"确认订单信息\n商品名称:{Item.GetItem(item.ItemKey)?.showname}\n购买数量:{count}\n商品总价:{ShopHelper.GetCurrencyShowName(item)}×{(long)item.Price * count}"))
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
}
