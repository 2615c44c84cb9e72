/*
 * Saves a hero as a key, a level and up to three worn pieces, and reads the rest from his static
 * row, which is found once and kept. Worn gathers the filled places, and the searches by UUID as
 * well as the three effect lists are built on it. The effect lists are made anew at each call, so
 * they follow a change of equipment. The factory refuses an unknown key by returning null.
 */
namespace RV58.Server.Shared;

/// <summary>A hero that the player has. Level 0 is still locked.</summary>
public sealed class HeroInstance(SPojoDomain domain) : SaveablePojo(domain)
{
    /// <summary>Shown in place of one whose row is gone.</summary>
    private const string Broken = "已损坏侠客";

    private Hero? row;

    /// <summary>A new one of this kind.</summary>
    public HeroInstance(SPojoDomain domain, Hero row) : this(domain)
    {
        this.row = row;
        Key = row.key!;
    }

    /// <summary>
    /// Takes the key unchecked and leaves the row unset. An unknown key therefore shows up as the
    /// Broken hero when HeroData is read, not as a null here.
    /// </summary>
    public HeroInstance(SPojoDomain domain, string key) : this(domain) => Key = key;

    public string Key { get => Get(nameof(Key), ""); set => Save(nameof(Key), value); }
    public int Level { get => Get(nameof(Level), 0); set => Save(nameof(Level), value); }
    /// <summary>
    /// Each place refers to a piece that has its own Owner field; this setter names only the place,
    /// so the two must be kept in step by the caller.
    /// </summary>
    public EquipmentInstance? Weapon { get => GetPojo<EquipmentInstance>(nameof(Weapon)); set => SavePojo(nameof(Weapon), value); }
    public EquipmentInstance? Armor { get => GetPojo<EquipmentInstance>(nameof(Armor)); set => SavePojo(nameof(Armor), value); }
    public EquipmentInstance? Accessory { get => GetPojo<EquipmentInstance>(nameof(Accessory)); set => SavePojo(nameof(Accessory), value); }

    /// <summary>
    /// The kept row outlives a change of Key, so set Key before the first read. Only a failed
    /// search, where Broken is missing too, is repeated.
    /// </summary>
    [SPojoIgnore] public Hero? HeroData => row ??= Hero.GetHero(Key) ?? Hero.GetHero(Broken);

    [SPojoIgnore] public string? showname => HeroData?.showname;
    [SPojoIgnore] public string? desc => HeroData?.desc;
    [SPojoIgnore] public int type => HeroData?.type ?? 0;
    [SPojoIgnore] public string? painting => HeroData?.painting;
    [SPojoIgnore] public string? model => HeroData?.model;
    [SPojoIgnore] public string? motion => HeroData?.motion;
    [SPojoIgnore] public string? vfx => HeroData?.vfx;
    [SPojoIgnore] public string? template => HeroData?.template;
    [SPojoIgnore] public string? tags => HeroData?.tags;

    /// <summary>
    /// Uses the card table, not HeroData, so a hero without a hero row can still have a rarity.
    /// "SSR" gives 3, and no card gives 0.
    /// </summary>
    [SPojoIgnore]
    public int Rarity => RV58.Bean.Gamecard.GetCard(Key)?.quality switch { "SSR" => 3, "SR" => 2, "R" => 1, _ => 0 };

    /// <summary>Whether he wears this very piece. Nothing is in every empty place.</summary>
    public bool HasEquipment(EquipmentInstance? equipment) => equipment == Weapon || equipment == Armor || equipment == Accessory;

    /// <summary>
    /// Compares by UUID, where the other overload compares the pieces themselves.
    /// </summary>
    public bool HasEquipment(string uuid) => GetEquipment(uuid) is not null;

    public EquipmentInstance? GetEquipment(string uuid) => Worn.FirstOrDefault(piece => piece.UUID == uuid);

    public EquipmentInstance? GetEquipmentByType(EquipmentType type) => type switch
    {
        EquipmentType.Weapon => Weapon,
        EquipmentType.Armor => Armor,
        EquipmentType.Accessory => Accessory,
        _ => null,
    };

    /// <summary>
    /// OfType leaves out the nulls of empty places, so callers need no check. The order is weapon,
    /// armor, accessory. With pieces of sets A, A and B, the set effects see groups of two and one,
    /// and only A counts.
    /// </summary>
    private IEnumerable<EquipmentInstance> Worn => new[] { Weapon, Armor, Accessory }.OfType<EquipmentInstance>();

    // What the hero's equipment does.

    /// <summary>The effect of each set of which he wears two pieces or more.</summary>
    public List<TriggerDelegate> GetTaozhuangTrigger() =>
    [
        .. Worn.GroupBy(piece => piece.TaozhuangBeanID).Where(set => set.Count() >= 2)
            .Select(set => TaozhuangBean.Get(set.Key)?.trigger).OfType<TriggerDelegate>(),
    ];

    /// <summary>
    /// The effect is scaled with the level of the piece that carries it. A piece without a main
    /// effect yields null and is dropped.
    /// </summary>
    public List<TriggerDelegate> GetAllEquipmentMainTrigger() =>
        [.. Worn.Select(piece => piece.MainTrigger?.ToDelegateWithLevel(piece.Level)).OfType<TriggerDelegate>()];

    /// <summary>
    /// Converted piece by piece, so effects of the same name on two pieces are not merged across
    /// them.
    /// </summary>
    public List<TriggerDelegate> GetAllEquipmentSubTrigger() => [.. Worn.SelectMany(piece => piece.SubTriggers.ToDelegateList())];
}

/// <summary>
/// Sets no level, so a generated hero starts at Level 0.
/// </summary>
public static class HeroInstanceFactory
{
    /// <summary>Null when there is no such row.</summary>
    public static HeroInstance? Generate(SPojoDomain domain, string key) => Hero.GetHero(key) is { } row ? new(domain, row) : null;
}
