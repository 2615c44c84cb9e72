using System.Collections;

namespace MLib;

/// <summary>
/// Values kept together as one object that never changes, except the item of a tuple of one. Tuples of the same type are
/// equal, ordered and hashed by their items, the first one first.
/// </summary>
public abstract class KXTuple : IKXStructuralEquatable, IKXStructuralComparable, IComparable
{
    private protected KXTuple() { }

    private protected abstract object?[] Items { get; }

    public static KXTuple<T1> Create<T1>(T1 item1) => new(item1);
    public static KXTuple<T1, T2> Create<T1, T2>(T1 item1, T2 item2) => new(item1, item2);
    public static KXTuple<T1, T2, T3> Create<T1, T2, T3>(T1 item1, T2 item2, T3 item3) => new(item1, item2, item3);

    public static KXTuple<T1, T2, T3, T4> Create<T1, T2, T3, T4>(T1 item1, T2 item2, T3 item3, T4 item4) =>
        new(item1, item2, item3, item4);

    public static KXTuple<T1, T2, T3, T4, T5> Create<T1, T2, T3, T4, T5>(
        T1 item1, T2 item2, T3 item3, T4 item4, T5 item5) => new(item1, item2, item3, item4, item5);

    public static KXTuple<T1, T2, T3, T4, T5, T6> Create<T1, T2, T3, T4, T5, T6>(
        T1 item1, T2 item2, T3 item3, T4 item4, T5 item5, T6 item6) => new(item1, item2, item3, item4, item5, item6);

    public sealed override bool Equals(object? obj) => Equals(obj, EqualityComparer<object>.Default);
    public sealed override int GetHashCode() => GetHashCode(EqualityComparer<object>.Default);
    public sealed override string ToString() => $"({string.Join(", ", Items)})";

    int IComparable.CompareTo(object? obj) => CompareTo(obj, Comparer<object>.Default);
    bool IKXStructuralEquatable.Equals(object? other, IEqualityComparer comparer) => Equals(other, comparer);
    int IKXStructuralEquatable.GetHashCode(IEqualityComparer comparer) => GetHashCode(comparer);
    int IKXStructuralComparable.CompareTo(object? other, IComparer comparer) => CompareTo(other, comparer);

    private bool Equals(object? other, IEqualityComparer comparer) =>
        other?.GetType() == GetType() && Items.Zip(((KXTuple)other).Items).All(pair => comparer.Equals(pair.First, pair.Second));

    private int GetHashCode(IEqualityComparer comparer) =>
        Items.Aggregate(0, (hash, item) => unchecked(hash * 31 + comparer.GetHashCode(item!)));

    private int CompareTo(object? other, IComparer comparer)
    {
        if (other is null)
            return 1;
        if (other.GetType() != GetType())
            throw new ArgumentException(nameof(other));
        return Items.Zip(((KXTuple)other).Items, comparer.Compare).FirstOrDefault(order => order != 0);
    }
}
