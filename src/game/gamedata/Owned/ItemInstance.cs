namespace RV58.Server.Shared;

/// <summary>Items of one kind.</summary>
public sealed partial class ItemInstance(SPojoDomain domain) : SaveablePojo(domain)
{
    /// <summary>Shown in place of one whose row is gone.</summary>
    private const string Broken = "已损坏物品";

    private Item? row;

    /// <summary>A new one of this kind.</summary>
    public ItemInstance(SPojoDomain domain, Item row) : this(domain)
    {
        this.row = row;
        Key = row.key!;
        Count = 1;
    }

    public string Key { get => Get(nameof(Key), ""); set => Save(nameof(Key), value); }
    public int Count { get => Get(nameof(Count), 0); set => Save(nameof(Count), value); }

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
