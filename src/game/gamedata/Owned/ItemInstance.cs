/*
 * Saves what a player holds as items and chests, each tied by key to a static Item row. An
 * ItemInstance is a stack with a count and falls back to a Broken row. A TimeBoxInstance is a
 * single chest with a key of its own and an opening time stored as text. Its rarity and its price
 * both go through Quality, which throws if the chest row is missing or has an unexpected quality.
 */
using System.Globalization;

namespace RV58.Server.Shared;

/// <summary>Items of one kind.</summary>
public sealed class ItemInstance(SPojoDomain domain) : SaveablePojo(domain)
{
    /// <summary>Shown in place of one whose row is gone.</summary>
    private const string Broken = "已损坏物品";

    private Item? row;

    /// <summary>A new one of this kind.</summary>
    public ItemInstance(SPojoDomain domain, Item row) : this(domain)
    {
        this.row = row;
        Key = row.key!;
        // Generate overwrites this with its own count once the constructor is done.
        Count = 1;
    }

    public string Key { get => Get(nameof(Key), ""); set => Save(nameof(Key), value); }
    public int Count { get => Get(nameof(Count), 0); set => Save(nameof(Count), value); }

    /// <summary>
    /// The first read also fills the field that Type looks at, so read this before Type on a record
    /// that was made without a row.
    /// </summary>
    [SPojoIgnore] public Item? Item => row ??= RV58.Bean.Item.GetItem(Key) ?? RV58.Bean.Item.GetItem(Broken);

    [SPojoIgnore] public string? showname => Item?.showname;
    [SPojoIgnore] public string? desc => Item?.desc;
    [SPojoIgnore] public int level => Item?.level ?? 0;
    [SPojoIgnore] public int stacknumber => Item?.stacknumber ?? 0;
    [SPojoIgnore] public string? icon => Item?.icon;
    [SPojoIgnore] public string? vfx => Item?.vfx;
    [SPojoIgnore] public string? goodsid => Item?.goodsid;
    [SPojoIgnore] public string? tags => Item?.tags;

    /// <summary>Error until the row was looked up.</summary>
    [SPojoIgnore] public ItemType Type => row is null ? ItemType.Error : (ItemType)row.type;
}

/// <summary>
/// The key is checked before anything is built, so an unknown one never becomes a Broken stack
/// here.
/// </summary>
public static class ItemInstanceFactory
{
    /// <summary>Null when there is no such row.</summary>
    public static ItemInstance? Generate(SPojoDomain domain, string key, int count) =>
        Item.GetItem(key) is { } row ? new(domain, row) { Count = count } : null;
}

/// <summary>A chest that opens by itself when its time has come.</summary>
public sealed class TimeBoxInstance(SPojoDomain domain) : SaveablePojo(domain)
{
    private const string TimeForm = "yyyy-MM-dd HH:mm:ss";
    /// <summary>
    /// The form has no fractions, so this is the last whole second that DateTime can hold.
    /// </summary>
    private static readonly string Never = DateTime.MaxValue.ToString(TimeForm, CultureInfo.InvariantCulture);

    private Item? chest;

    public TimeBoxInstance(SPojoDomain domain, Item chest) : this(domain)
    {
        this.chest = chest;
        ItemKey = chest.key!;
        // Joins the item key and the present time at UTC+8, to the second, to tell chests of one
        // kind apart. At 12:00:00 UTC the time part reads 20:00:00.
        Key = $"{ItemKey}_{DateTime.UtcNow.AddHours(8).ToString(CultureInfo.InvariantCulture)}";
    }

    public string ItemKey { get => Get(nameof(ItemKey), ""); set => Save(nameof(ItemKey), value); }
    public string Key { get => Get(nameof(Key), ""); set => Save(nameof(Key), value); }
    /// <summary>
    /// Without a saved time this gives Never, so CanOpenTime lies in the far future.
    /// </summary>
    public string CanOpenTimeStr { get => Get(nameof(CanOpenTimeStr), Never); set => Save(nameof(CanOpenTimeStr), value); }

    /// <summary>
    /// Has no Broken row to fall back on: an unknown ItemKey gives null, and then Rare and
    /// GetOpenGold throw.
    /// </summary>
    [SPojoIgnore] public Item? Chest => chest ??= Item.GetItem(ItemKey);
    [SPojoIgnore] public string? ShowName => Chest?.showname;
    [SPojoIgnore] public string? Desc => Chest?.desc;
    [SPojoIgnore] public string Rare => Quality(Chest) switch { 1 => "R", 2 => "SR", _ => "SSR" };

    [SPojoIgnore]
    public DateTime CanOpenTime
    {
        // Text is written and read with the invariant culture, so a save does not depend on the
        // machine's language. Fractions of a second are lost in the setter.
        get => DateTime.Parse(CanOpenTimeStr, CultureInfo.InvariantCulture);
        set => CanOpenTimeStr = value.ToString(TimeForm, CultureInfo.InvariantCulture);
    }

    /// <summary>As <see cref="CanOpenTime"/>, but a chest without a time is open.</summary>
    [SPojoIgnore]
    public DateTime CanOpenTimeTest
    {
        // Asks for the stored text with null as default, since CanOpenTimeStr would hide a missing
        // time behind Never.
        get => Get(nameof(CanOpenTimeStr), null) is { } time ? DateTime.Parse(time, CultureInfo.InvariantCulture) : DateTime.MinValue;
        set => CanOpenTime = value;
    }

    /// <summary>What it costs not to wait.</summary>
    public int GetOpenGold() => Quality(Chest) switch { 1 => 20, 2 => 50, _ => 100 };

    /// <summary>
    /// Lets only 1, 2 and 3 through, so the last arm of each switch that uses it stands for 3:
    /// "SSR" and 100 gold.
    /// </summary>
    private static int Quality(Item? chest) =>
        chest?.quality is 1 or 2 or 3 ? chest.quality : throw new InvalidOperationException("错误的箱子质量！");
}
