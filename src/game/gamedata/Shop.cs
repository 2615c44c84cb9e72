/*
 * Describes what a shop sells, the outcome of a purchase and the stored count of purchases, and
 * reads what a player can pay with. ShopItem and the result classes are plain data for protobuf,
 * while ShopHistory is also a database record. ShopHelper resolves an item's Currency, which is
 * either one of two fixed names or the key of an item.
 */
using System.ComponentModel.DataAnnotations.Schema;
using System.ComponentModel.DataAnnotations;

namespace RV58.Server.Shared;

/// <summary>
/// AllPublic numbers the members by the alphabetical order of their names, so adding or renaming
/// one can shift the numbers of others, and both ends must then change together.
/// </summary>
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

    /// <summary>
    /// A LimitValue of 0 or less means no limit.
    /// </summary>
    public bool IsLimit() => LimitValue > 0;
}

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class BuyShopItemResult
{
    public int RetCode { get; set; }
    public List<BonusDTO>? Bonus { get; set; }
}

/// <summary>How a purchase ended.</summary>
public static class ShopRetCode
{
    public const int Fail = 0;
    public const int Success = 1;
    public const int Other = 2;
    public const int OverMaxCount = 3;
    public const int NotEnoughCurrency = 4;
}

/// <summary>How many of an item were bought in one period.</summary>
[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
[Index(nameof(Uid), nameof(ShopName), nameof(ItemPK), nameof(Tag))]
public class ShopHistory : IStoredRecord
{
    /// <summary>
    /// The database assigns it on insert.
    /// </summary>
    [Key, DatabaseGenerated(DatabaseGeneratedOption.Identity)]
    public int Id { get; set; }

    [Index]
    public int Uid { get; set; }

    [Index, MaxLength(255)]
    public string? ShopName { get; set; }

    [Index, MaxLength(255)]
    public string? ItemPK { get; set; }

    [Index, MaxLength(255)]
    public string? Tag { get; set; }

    [Index, ColumnDefault(0)]
    public int Count { get; set; }

    [ColumnDefault(IStoredRecord.Now), Column(TypeName = IStoredRecord.Created)]
    public DateTime CreateAt { get; set; }

    [ColumnDefault(IStoredRecord.Now), Column(TypeName = IStoredRecord.Updated)]
    public DateTime UpdateAt { get; set; }
}

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class ShopHistoryResult
{
    public List<ShopHistory>? History { get; set; }
}

public static class ShopHelper
{
    /// <summary>
    /// These two are compared with the text in Currency, so they must match the shop's data
    /// exactly; any other text is taken as an item key.
    /// </summary>
    private const string Gold = "元宝";
    private const string Money = "金钱";

    /// <summary>How much the player has of what the item costs.</summary>
    public static int GetGamedataCurrency(ShopItem item, GameData gameData) => item.Currency switch
    {
        Gold => gameData.Gold,
        Money => gameData.Money,
        var key => gameData.GetItemCount(key!),
    };

    /// <summary>
    /// Falls back from the item's showname to the raw key, then to an empty text.
    /// </summary>
    public static string GetCurrencyShowName(ShopItem item) =>
        item.Currency is Gold or Money ? item.Currency : ConfigTable.Get<Item>(item.Currency!)?.showname ?? item.Currency ?? "";
}
