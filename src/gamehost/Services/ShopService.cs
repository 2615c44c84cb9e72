namespace GameHost.Services;

/// <summary>Shops. Each purchase has a number that pays once, however often it is sent.</summary>
[KXService("GameHost")]
public sealed class ShopService : PlayerService
{
    [KXSMethod]
    public List<ShopItem> GetShopList(string name) => Host.Content.Shop(name);

    [KXSMethod]
    public ShopItem? GetShopItem(string shopName, string id) => Host.Content.ShopItem(shopName, id);

    [KXSMethod]
    public List<ShopHistory> GetShopHistory(string shopName) =>
    [
        .. Host.Records.All<ShopHistory>(Uid).Where(entry => entry.ShopName == shopName
            && Host.Content.Shop(shopName).Any(item => item.GetShopPK() == entry.ItemPK && Period(item) == entry.Tag)),
    ];

    /// <summary>A player buys one thing after the other, so the number before it is used up.</summary>
    [KXSMethod]
    public string CreateTransactionId(string shopName, string id)
    {
        if (Host.Content.ShopItem(shopName, id) is null)
            return "";
        var key = Guid.NewGuid().ToString("N");
        Host.Records.RemoveAll<Transaction>(Uid);
        Host.Records.Put(Uid, key, new Transaction { Shop = shopName, Item = id });
        return key;
    }

    [KXSMethod]
    public BuyShopItemResult BuyShopItem(string shopName, string id, int count, string transactionId)
    {
        if (Host.Records.Get<Transaction>(Uid, transactionId ?? "") is not { } transaction || (transaction.Shop, transaction.Item) != (shopName, id))
            return Result(ShopRetCode.Other);
        // Bought already: the goods are there, only the answer was lost.
        if (transaction.Bonus is { } bought)
            return Result(ShopRetCode.Success, bought);
        if (Host.Content.ShopItem(shopName, id) is not { } item || count < 1)
            return Result(ShopRetCode.Other);
        var history = History(shopName, item);
        if (item.IsLimit() && history.Count + count > item.LimitValue)
            return Result(ShopRetCode.OverMaxCount);
        if (Data.Have(item.Currency!) < (long)item.Price * count)
            return Result(ShopRetCode.NotEnoughCurrency);
        if (Sell(item, count) is not { } goods)
            return Result(ShopRetCode.Other);
        transaction.Bonus = goods;
        history.Count += count;
        Host.Records.Put(Uid, history.Id, history);
        Host.Records.Put(Uid, transactionId!, transaction);
        return Result(ShopRetCode.Success, transaction.Bonus);
    }

    /// <summary>Ten prayers' worth in one order.</summary>
    [KXSMethod]
    public int BuyTenZhuzi(string key)
    {
        if (Host.Content.ShopItem(HostContent.MainShop, key) is not { } item)
            return ShopRetCode.Fail;
        const int count = 10;
        var history = History(HostContent.MainShop, item);
        if (item.IsLimit() && history.Count + count > item.LimitValue)
            return ShopRetCode.OverMaxCount;
        if (Data.Have(item.Currency!) < (long)item.Price * count)
            return ShopRetCode.NotEnoughCurrency;
        if (Sell(item, count) is null)
            return ShopRetCode.Fail;
        history.Count += count;
        Host.Records.Put(Uid, history.Id, history);
        return ShopRetCode.Success;
    }

    /// <summary>Nobody pays for what isn't there: null when nothing could be given.</summary>
    private List<BonusDTO>? Sell(ShopItem item, int count)
    {
        var goods = Grants.Give(Data, item.BonusDeliver, count);
        return goods.Count > 0 && Data.TryPay(item.Currency!, (long)item.Price * count) ? goods : null;
    }

    private ShopHistory History(string shop, ShopItem item)
    {
        var period = Period(item);
        return Host.Records.All<ShopHistory>(Uid).Find(entry => (entry.ShopName, entry.ItemPK, entry.Tag) == (shop, item.GetShopPK(), period))
            ?? new() { Id = Host.Records.NextId<ShopHistory>(), Uid = Uid, ShopName = shop, ItemPK = item.GetShopPK(), Tag = period };
    }

    /// <summary>The days over which an item's limit counts.</summary>
    private string Period(ShopItem item)
    {
        var day = DateTime.UnixEpoch.AddDays(Data.LastRefreshDay);
        return item.RefreshType switch
        {
            "日" => day.ToString("yyyy-MM-dd", CultureInfo.InvariantCulture),
            // Weeks begin on Monday.
            "周" => day.AddDays(-((int)day.DayOfWeek + 6) % 7).ToString("yyyy-MM-dd", CultureInfo.InvariantCulture) + "周",
            "月" => day.ToString("yyyy-MM", CultureInfo.InvariantCulture),
            _ => "",
        };
    }

    /// <param name="code">Never 0: an answer with nothing in it would arrive as none.</param>
    private static BuyShopItemResult Result(int code, List<BonusDTO>? bonus = null) => new() { RetCode = code, Bonus = bonus ?? [] };
}

/// <summary>One purchase, from the question to the goods.</summary>
public sealed class Transaction
{
    public string? Shop { get; set; }
    public string? Item { get; set; }

    /// <summary>What was bought; null until it is paid.</summary>
    public List<BonusDTO>? Bonus { get; set; }
}
