/*
 * Treats groups as equal by their name alone, whatever they bind; null equals nothing, not even
 * another null.
 */
using System.Diagnostics.CodeAnalysis;

namespace Scripts.GameMap.EventsGraph;

public sealed class BindingGroupCompareByGroup : IEqualityComparer<BindingGroup>
{
    public bool Equals(BindingGroup? x, BindingGroup? y) => x is not null && y is not null && x.Group == y.Group;
    public int GetHashCode([DisallowNull] BindingGroup obj) => obj.Group.GetHashCode(StringComparison.Ordinal);
}
