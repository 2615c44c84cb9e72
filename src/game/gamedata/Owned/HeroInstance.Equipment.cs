namespace RV58.Server.Shared;

// What the hero's equipment does.
public sealed partial class HeroInstance
{
    /// <summary>The effect of each set of which he wears two pieces or more.</summary>
    public List<TriggerDelegate> GetTaozhuangTrigger() =>
    [
        .. Worn.GroupBy(piece => piece.TaozhuangBeanID).Where(set => set.Count() >= 2)
            .Select(set => TaozhuangBean.Get(set.Key)?.trigger).OfType<TriggerDelegate>(),
    ];

    public List<TriggerDelegate> GetAllEquipmentMainTrigger() =>
        [.. Worn.Select(piece => piece.MainTrigger?.ToDelegateWithLevel(piece.Level)).OfType<TriggerDelegate>()];

    public List<TriggerDelegate> GetAllEquipmentSubTrigger() => [.. Worn.SelectMany(piece => piece.SubTriggers.ToDelegateList())];
}
