/*
 * Compares groups by name alone, whatever flags they hold.
 */
using System.Diagnostics.CodeAnalysis;

namespace Scripts.GameMap;

public sealed class FlagGroupCompareByGroup : IEqualityComparer<FlagGroup>
{
    public bool Equals(FlagGroup? x, FlagGroup? y) => x is not null && y is not null && x.Group == y.Group;
    /// <summary>
    /// Built from the same name as Equals, so equal groups share a hash.
    /// </summary>
    public int GetHashCode([DisallowNull] FlagGroup obj) => obj.Group.GetHashCode(StringComparison.Ordinal);
}
