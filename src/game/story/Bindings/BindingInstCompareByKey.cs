/*
 * Compares pairs by key and ignores their objects, so BoundNames.HasTwice finds repeated keys.
 */
using System.Diagnostics.CodeAnalysis;

namespace Scripts.GameMap.EventsGraph;

/// <summary>Nothing equals an object without a key.</summary>
public sealed class BindingInstCompareByKey : IEqualityComparer<BoundPair>
{
    public bool Equals(BoundPair? x, BoundPair? y) => !string.IsNullOrEmpty(x?.Key) && x.Key == y?.Key;
    /// <summary>
    /// Pairs without a key all hash to 0, yet Equals still keeps them apart.
    /// </summary>
    public int GetHashCode([DisallowNull] BoundPair obj) => string.IsNullOrEmpty(obj.Key) ? 0 : obj.Key.GetHashCode(StringComparison.Ordinal);
}
