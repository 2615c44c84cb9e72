/*
 * Saves a chest with a key of its own, the key of its item and the time from which it can be
 * opened. The time is kept as text, and the two DateTime properties convert it, differing only in
 * how they read a missing one. Rarity and price follow from the quality of the item row.
 */
using System.Globalization;

namespace RV58.Server.Shared;

/// <summary>A chest that opens by itself when its time has come.</summary>
public sealed class TimeBoxInstance(SPojoDomain domain) : SaveablePojo(domain)
{
    private const string TimeForm = "yyyy-MM-dd HH:mm:ss";
    /// <summary>
    /// The greatest DateTime, cut to whole seconds by the form.
    /// </summary>
    private static readonly string Never = DateTime.MaxValue.ToString(TimeForm, CultureInfo.InvariantCulture);

    private Item? chest;

    public TimeBoxInstance(SPojoDomain domain, Item chest) : this(domain)
    {
        this.chest = chest;
        ItemKey = chest.key!;
        // The clock at UTC+8, to the second, sets chests of the same item apart.
        Key = $"{ItemKey}_{DateTime.UtcNow.AddHours(8).ToString(CultureInfo.InvariantCulture)}";
    }

    public string ItemKey { get => Get(nameof(ItemKey), ""); set => Save(nameof(ItemKey), value); }
    public string Key { get => Get(nameof(Key), ""); set => Save(nameof(Key), value); }
    public string CanOpenTimeStr { get => Get(nameof(CanOpenTimeStr), Never); set => Save(nameof(CanOpenTimeStr), value); }

    [SPojoIgnore] public Item? Chest => chest ??= Item.GetItem(ItemKey);
    [SPojoIgnore] public string? ShowName => Chest?.showname;
    [SPojoIgnore] public string? Desc => Chest?.desc;
    [SPojoIgnore] public string Rare => Quality(Chest) switch { 1 => "R", 2 => "SR", _ => "SSR" };

    [SPojoIgnore]
    public DateTime CanOpenTime
    {
        get => DateTime.Parse(CanOpenTimeStr, CultureInfo.InvariantCulture);
        set => CanOpenTimeStr = value.ToString(TimeForm, CultureInfo.InvariantCulture);
    }

    /// <summary>As <see cref="CanOpenTime"/>, but a chest without a time is open.</summary>
    [SPojoIgnore]
    public DateTime CanOpenTimeTest
    {
        // Reads the store directly with a null default, so a missing time becomes MinValue here
        // but Never in CanOpenTime.
        get => Get(nameof(CanOpenTimeStr), null) is { } time ? DateTime.Parse(time, CultureInfo.InvariantCulture) : DateTime.MinValue;
        set => CanOpenTime = value;
    }

    /// <summary>What it costs not to wait.</summary>
    public int GetOpenGold() => Quality(Chest) switch { 1 => 20, 2 => 50, _ => 100 };

    /// <summary>
    /// Throws on a missing row or a quality outside 1 to 3, so the callers' default arm means 3.
    /// </summary>
    private static int Quality(Item? chest) =>
        chest?.quality is 1 or 2 or 3 ? chest.quality : throw new InvalidOperationException("错误的箱子质量！");
}
