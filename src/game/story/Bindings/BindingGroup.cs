/*
 * Marks itself when two entries share a key; entries without one never count.
 */
namespace Scripts.GameMap.EventsGraph;

public sealed class BindingGroup : BoundGroup<BindingInst>
{
    public void JudgeDuplicate() => bHasDuplicate = BoundNames.HasTwice(Bindings, new BindingInstCompareByKey());
}
