/*
 * Defines what equipment and orbs have in common, and the two saved classes that fulfil it. Code
 * that makes a piece grow can work on IPiece alone, without knowing which of the two it has.
 * Static data is looked up by bean ID and not saved: equipment needs the set and the piece ID, an
 * orb only its own. Equipment also knows its wearer; an orb instead carries card bonuses and
 * player health.
 */
namespace RV58.Server.Shared;

/// <summary>Equipment or an orb. It grows by using up others of its kind.</summary>
public interface IPiece
{
    string? UUID { get; }
    string BeanID { get; }
    /// <summary>
    /// Read-only here, like the IDs. Through the interface only Level and Exp can be changed.
    /// </summary>
    int Star { get; }
    int Level { get; set; }
    int Exp { get; set; }
}

/// <summary>A piece of equipment.</summary>
public sealed class EquipmentInstance(SPojoDomain domain) : SaveablePojo(domain), IPiece
{
    public string? UUID { get => Get(nameof(UUID), null); set => Save(nameof(UUID), value); }
    public string BeanID { get => Get(nameof(BeanID), ""); set => Save(nameof(BeanID), value); }
    public string TaozhuangBeanID { get => Get(nameof(TaozhuangBeanID), ""); set => Save(nameof(TaozhuangBeanID), value); }
    /// <summary>
    /// A piece with nothing saved is at level 1, not 0 as heroes and skills are.
    /// </summary>
    public int Level { get => Get(nameof(Level), 1); set => Save(nameof(Level), value); }
    public int Exp { get => Get(nameof(Exp), 0); set => Save(nameof(Exp), value); }
    public int Star { get => Get(nameof(Star), 1); set => Save(nameof(Star), value); }
    public Trigger? MainTrigger { get => GetPojo<Trigger>(nameof(MainTrigger)); set => SavePojo(nameof(MainTrigger), value); }
    /// <summary>
    /// May hold several effects of one name; MergeSubTriggers gives the combined view.
    /// </summary>
    public SList<Trigger> SubTriggers { get => GetList<Trigger>(nameof(SubTriggers)); set => SaveList(nameof(SubTriggers), value); }
    public int IsLocked { get => Get(nameof(IsLocked), 0); set => Save(nameof(IsLocked), value); }
    /// <summary>
    /// Null means that nobody wears it, which IsEquipped and CanOperate rely on. Clear it when the
    /// piece is taken off, or it stays unusable.
    /// </summary>
    public HeroInstance? Owner { get => GetPojo<HeroInstance>(nameof(Owner)); set => SavePojo(nameof(Owner), value); }

    /// <summary>
    /// Not kept between reads, so a change of either ID takes effect at once.
    /// </summary>
    [SPojoIgnore] public EquipmentBean? Data => EquipmentBean.Get(TaozhuangBeanID, BeanID);
    [SPojoIgnore] public bool IsEquipped => Owner is not null;

    /// <summary>Free to be worn, or to be used up.</summary>
    [SPojoIgnore] public bool CanOperate => Owner is null && IsLocked == 0;

    /// <summary>Further effects of the same name as one. The piece itself keeps them apart.</summary>
    public List<Trigger> MergeSubTriggers() => TriggerHelper.MergeTrigger(SubTriggers);

    /// <summary>
    /// Culture-invariant, with the further effects run together without a separator.
    /// </summary>
    public override string ToString() => string.Create(System.Globalization.CultureInfo.InvariantCulture,
        $"UUID:{UUID}, BeanID:{BeanID}, Level:{Level}, Exp:{Exp}, Star:{Star}, MainTrigger:{MainTrigger}, SubTriggers:{string.Concat(SubTriggers)}");
}

/// <summary>An orb that a deck can carry.</summary>
public sealed class SynchroOrbInstance(SPojoDomain domain) : SaveablePojo(domain), IPiece
{
    public string? UUID { get => Get(nameof(UUID), null); set => Save(nameof(UUID), value); }
    public string BeanID { get => Get(nameof(BeanID), ""); set => Save(nameof(BeanID), value); }
    public int Level { get => Get(nameof(Level), 1); set => Save(nameof(Level), value); }
    public int Exp { get => Get(nameof(Exp), 0); set => Save(nameof(Exp), value); }
    public int Star { get => Get(nameof(Star), 1); set => Save(nameof(Star), value); }

    /// <summary>Cards that it makes stronger, and by how many levels.</summary>
    public SaveableIntDictionary AmplifyCards { get => GetPojoAutoCreate<SaveableIntDictionary>(nameof(AmplifyCards)); set => SavePojo(nameof(AmplifyCards), value); }
    public Trigger? MainTrigger { get => GetPojo<Trigger>(nameof(MainTrigger)); set => SavePojo(nameof(MainTrigger), value); }
    /// <summary>
    /// 0 is unlocked. An orb has no Owner and no CanOperate, so callers must test this themselves.
    /// </summary>
    public int IsLocked { get => Get(nameof(IsLocked), 0); set => Save(nameof(IsLocked), value); }

    /// <summary>
    /// Found by BeanID alone and looked up again at each read.
    /// </summary>
    [SPojoIgnore] public SynchroOrbBean? Data => SynchroOrbBean.Get(BeanID);
    /// <summary>
    /// Grows by 100 a level: 100 at level 1, 500 at level 5.
    /// </summary>
    [SPojoIgnore] public int PlayerHpAmplify => Level * 100;

    /// <summary>
    /// Gives 0 for a card that the orb does not strengthen, so the result can be added without a
    /// check.
    /// </summary>
    public int GetAmplifyCardValue(string key) => AmplifyCards.ValueOr(key, 0);
}
