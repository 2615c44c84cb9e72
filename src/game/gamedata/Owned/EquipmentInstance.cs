/*
 * Holds one piece of equipment as saved fields for its kind, its growth, its effects and its
 * wearer. The static row is not stored but found through the two bean IDs. Owner and IsLocked
 * together decide whether the piece may be worn or used up.
 */
namespace RV58.Server.Shared;

/// <summary>A piece of equipment.</summary>
public sealed class EquipmentInstance(SPojoDomain domain) : SaveablePojo(domain), IPiece
{
    public string? UUID { get => Get(nameof(UUID), null); set => Save(nameof(UUID), value); }
    public string BeanID { get => Get(nameof(BeanID), ""); set => Save(nameof(BeanID), value); }
    public string TaozhuangBeanID { get => Get(nameof(TaozhuangBeanID), ""); set => Save(nameof(TaozhuangBeanID), value); }
    /// <summary>
    /// Reads 1 when nothing is saved, as Star does, while Exp starts from 0.
    /// </summary>
    public int Level { get => Get(nameof(Level), 1); set => Save(nameof(Level), value); }
    public int Exp { get => Get(nameof(Exp), 0); set => Save(nameof(Exp), value); }
    public int Star { get => Get(nameof(Star), 1); set => Save(nameof(Star), value); }
    public Trigger? MainTrigger { get => GetPojo<Trigger>(nameof(MainTrigger)); set => SavePojo(nameof(MainTrigger), value); }
    public SList<Trigger> SubTriggers { get => GetList<Trigger>(nameof(SubTriggers)); set => SaveList(nameof(SubTriggers), value); }
    public int IsLocked { get => Get(nameof(IsLocked), 0); set => Save(nameof(IsLocked), value); }
    /// <summary>
    /// The hero has fields of his own for what he wears. This setter names only Owner, so whoever
    /// equips a piece must keep both sides in step.
    /// </summary>
    public HeroInstance? Owner { get => GetPojo<HeroInstance>(nameof(Owner)); set => SavePojo(nameof(Owner), value); }

    /// <summary>
    /// Looked up at each read, by set and piece together, so it follows a change of either ID.
    /// </summary>
    [SPojoIgnore] public EquipmentBean? Data => EquipmentBean.Get(TaozhuangBeanID, BeanID);
    [SPojoIgnore] public bool IsEquipped => Owner is not null;

    /// <summary>Free to be worn, or to be used up.</summary>
    [SPojoIgnore] public bool CanOperate => Owner is null && IsLocked == 0;

    /// <summary>Further effects of the same name as one. The piece itself keeps them apart.</summary>
    public List<Trigger> MergeSubTriggers() => TriggerHelper.MergeTrigger(SubTriggers);

    /// <summary>
    /// The invariant culture keeps the text alike on every machine. Further effects are joined
    /// without a separator.
    /// </summary>
    public override string ToString() => string.Create(System.Globalization.CultureInfo.InvariantCulture,
        $"UUID:{UUID}, BeanID:{BeanID}, Level:{Level}, Exp:{Exp}, Star:{Star}, MainTrigger:{MainTrigger}, SubTriggers:{string.Concat(SubTriggers)}");
}
