/*
 * Groups one to eight values, either as objects that compare by content or as plain structs with
 * open fields. The abstract base does the comparing, hashing and printing for each size of tuple,
 * and a concrete class only supplies its values through Items. The public overrides and the
 * explicit interface methods end in the same three private methods; they differ only in the
 * comparer, which is the default one or the caller's. The structs share none of this and have just
 * their fields and the Create helpers.
 */
using System.Collections;

namespace MLib;

/// <summary>
/// Values kept together as one object that never changes, except the item of a tuple of one. Tuples of the same type are
/// equal, ordered and hashed by their items, the first one first.
/// </summary>
public abstract class KXTuple : IKXStructuralEquatable, IKXStructuralComparable, IComparable
{
    /// <summary>
    /// Keeps classes outside this assembly from deriving, so the private methods below can rely on
    /// Items being there.
    /// </summary>
    private protected KXTuple() { }

    /// <summary>
    /// The order here decides equality, hash, sorting and text alike, so a value left out would be
    /// ignored by all four. Each call builds a new array and boxes value types, which costs
    /// something in hot lookups.
    /// </summary>
    private protected abstract object?[] Items { get; }

    /// <summary>
    /// The Create methods let the compiler infer the type arguments. They go up to six items;
    /// larger tuples are built with their constructors.
    /// </summary>
    public static KXTuple<T1> Create<T1>(T1 item1) => new(item1);
    public static KXTuple<T1, T2> Create<T1, T2>(T1 item1, T2 item2) => new(item1, item2);
    public static KXTuple<T1, T2, T3> Create<T1, T2, T3>(T1 item1, T2 item2, T3 item3) => new(item1, item2, item3);

    public static KXTuple<T1, T2, T3, T4> Create<T1, T2, T3, T4>(T1 item1, T2 item2, T3 item3, T4 item4) =>
        new(item1, item2, item3, item4);

    public static KXTuple<T1, T2, T3, T4, T5> Create<T1, T2, T3, T4, T5>(
        T1 item1, T2 item2, T3 item3, T4 item4, T5 item5) => new(item1, item2, item3, item4, item5);

    public static KXTuple<T1, T2, T3, T4, T5, T6> Create<T1, T2, T3, T4, T5, T6>(
        T1 item1, T2 item2, T3 item3, T4 item4, T5 item5, T6 item6) => new(item1, item2, item3, item4, item5, item6);

    /// <summary>
    /// The default comparer calls each item's own Equals, so a tuple inside a tuple is compared by
    /// content too, while an array is equal only to itself.
    /// </summary>
    public sealed override bool Equals(object? obj) => Equals(obj, EqualityComparer<object>.Default);
    public sealed override int GetHashCode() => GetHashCode(EqualityComparer<object>.Default);
    public sealed override string ToString() => $"({string.Join(", ", Items)})";

    /// <summary>
    /// Items have to be comparable themselves: the default comparer throws for two different
    /// objects when neither implements IComparable. A null item sorts before any other.
    /// </summary>
    int IComparable.CompareTo(object? obj) => CompareTo(obj, Comparer<object>.Default);
    bool IKXStructuralEquatable.Equals(object? other, IEqualityComparer comparer) => Equals(other, comparer);
    int IKXStructuralEquatable.GetHashCode(IEqualityComparer comparer) => GetHashCode(comparer);
    int IKXStructuralComparable.CompareTo(object? other, IComparer comparer) => CompareTo(other, comparer);

    /// <summary>
    /// The runtime types must match exactly, type arguments included, so a tuple of the ints 1 and
    /// 2 differs from one of the longs 1 and 2. This also guarantees that both Items have the same
    /// length, as Zip would silently drop a surplus.
    /// </summary>
    private bool Equals(object? other, IEqualityComparer comparer) =>
        other?.GetType() == GetType() && Items.Zip(((KXTuple)other).Items).All(pair => comparer.Equals(pair.First, pair.Second));

    /// <summary>
    /// Multiplying by 31 makes the order count: ints (1, 2) give 1 * 31 + 2 = 33, but (2, 1) give
    /// 63. Overflow simply wraps. A null item reaches the comparer as it is; the default one
    /// returns 0 for it.
    /// </summary>
    private int GetHashCode(IEqualityComparer comparer) =>
        Items.Aggregate(0, (hash, item) => unchecked(hash * 31 + comparer.GetHashCode(item!)));

    private int CompareTo(object? other, IComparer comparer)
    {
        // Any tuple sorts after null.
        if (other is null)
            return 1;
        if (other.GetType() != GetType())
            throw new ArgumentException(nameof(other));
        // Zip is lazy, so comparing stops at the first pair that differs: for (1, 5) against (1,
        // 3) the first pair gives 0 and the second decides. When all pairs are equal, the default
        // of int, 0, is the result.
        return Items.Zip(((KXTuple)other).Items, comparer.Compare).FirstOrDefault(order => order != 0);
    }
}

/// <inheritdoc/>
public sealed class KXTuple<T1>(T1 item1) : KXTuple
{
    /// <summary>May be changed, but not while the tuple is a key.</summary>
    public T1 Item1 = item1;

    /// <summary>
    /// Reads the field on each call, so a changed item shows at once in equality, hash and order.
    /// </summary>
    private protected override object?[] Items => [Item1];
}

/// <inheritdoc/>
public sealed class KXTuple<T1, T2>(T1 item1, T2 item2) : KXTuple
{
    public T1 Item1 { get; } = item1;
    public T2 Item2 { get; } = item2;

    private protected override object?[] Items => [Item1, Item2];
}

/// <inheritdoc/>
public sealed class KXTuple<T1, T2, T3>(T1 item1, T2 item2, T3 item3) : KXTuple
{
    public T1 Item1 { get; } = item1;
    public T2 Item2 { get; } = item2;
    public T3 Item3 { get; } = item3;

    private protected override object?[] Items => [Item1, Item2, Item3];
}

/// <inheritdoc/>
public sealed class KXTuple<T1, T2, T3, T4>(T1 item1, T2 item2, T3 item3, T4 item4) : KXTuple
{
    public T1 Item1 { get; } = item1;
    public T2 Item2 { get; } = item2;
    public T3 Item3 { get; } = item3;
    public T4 Item4 { get; } = item4;

    private protected override object?[] Items => [Item1, Item2, Item3, Item4];
}

/// <inheritdoc/>
public sealed class KXTuple<T1, T2, T3, T4, T5>(T1 item1, T2 item2, T3 item3, T4 item4, T5 item5) : KXTuple
{
    public T1 Item1 { get; } = item1;
    public T2 Item2 { get; } = item2;
    public T3 Item3 { get; } = item3;
    public T4 Item4 { get; } = item4;
    public T5 Item5 { get; } = item5;

    private protected override object?[] Items => [Item1, Item2, Item3, Item4, Item5];
}

/// <inheritdoc/>
public sealed class KXTuple<T1, T2, T3, T4, T5, T6>(
    T1 item1, T2 item2, T3 item3, T4 item4, T5 item5, T6 item6) : KXTuple
{
    public T1 Item1 { get; } = item1;
    public T2 Item2 { get; } = item2;
    public T3 Item3 { get; } = item3;
    public T4 Item4 { get; } = item4;
    public T5 Item5 { get; } = item5;
    public T6 Item6 { get; } = item6;

    private protected override object?[] Items => [Item1, Item2, Item3, Item4, Item5, Item6];
}

/// <inheritdoc/>
public sealed class KXTuple<T1, T2, T3, T4, T5, T6, T7>(
    T1 item1, T2 item2, T3 item3, T4 item4, T5 item5, T6 item6, T7 item7) : KXTuple
{
    public T1 Item1 { get; } = item1;
    public T2 Item2 { get; } = item2;
    public T3 Item3 { get; } = item3;
    public T4 Item4 { get; } = item4;
    public T5 Item5 { get; } = item5;
    public T6 Item6 { get; } = item6;
    public T7 Item7 { get; } = item7;

    private protected override object?[] Items => [Item1, Item2, Item3, Item4, Item5, Item6, Item7];
}

/// <inheritdoc/>
public sealed class KXTuple<T1, T2, T3, T4, T5, T6, T7, TRest> : KXTuple
{
    public KXTuple(T1 item1, T2 item2, T3 item3, T4 item4, T5 item5, T6 item6, T7 item7, TRest rest)
    {
        // Looks at the declared type argument, not at the object passed. Only a class directly
        // below KXTuple gets through; KXTuple itself doesn't, since its base is object.
        if (typeof(TRest).BaseType != typeof(KXTuple))
            throw new ArgumentException("The last element of an eight element KXTuple must be a KXTuple.", nameof(rest));
        (Item1, Item2, Item3, Item4, Item5, Item6, Item7, Rest) = (item1, item2, item3, item4, item5, item6, item7, rest);
    }

    public T1 Item1 { get; }
    public T2 Item2 { get; }
    public T3 Item3 { get; }
    public T4 Item4 { get; }
    public T5 Item5 { get; }
    public T6 Item6 { get; }
    public T7 Item7 { get; }

    /// <summary>A tuple of all further items. It counts as one item.</summary>
    public TRest Rest { get; }

    /// <summary>
    /// Rest is handed to the comparer as one object, and the default comparer then goes into it
    /// through its own Equals, GetHashCode or CompareTo. In text it keeps its own brackets, as in
    /// (1, 2, 3, 4, 5, 6, 7, (8)).
    /// </summary>
    private protected override object?[] Items => [Item1, Item2, Item3, Item4, Item5, Item6, Item7, Rest];
}

/// <summary>Values kept together as a plain value with fields.</summary>
public static class KXVT
{
    public static KXVT<T1> Create<T1>(T1 item1) => new(item1);
    public static KXVT<T1, T2> Create<T1, T2>(T1 item1, T2 item2) => new(item1, item2);
    public static KXVT<T1, T2, T3> Create<T1, T2, T3>(T1 item1, T2 item2, T3 item3) => new(item1, item2, item3);

    public static KXVT<T1, T2, T3, T4> Create<T1, T2, T3, T4>(T1 item1, T2 item2, T3 item3, T4 item4) =>
        new(item1, item2, item3, item4);

    public static KXVT<T1, T2, T3, T4, T5> Create<T1, T2, T3, T4, T5>(T1 item1, T2 item2, T3 item3, T4 item4, T5 item5) =>
        new(item1, item2, item3, item4, item5);
}

/// <inheritdoc cref="KXVT"/>
public struct KXVT<T1>(T1 item1)
{
    /// <summary>
    /// An open field of a struct: assigning or passing the struct copies it, so a change to the
    /// copy doesn't reach the source.
    /// </summary>
    public T1 Item1 = item1;
}

/// <inheritdoc cref="KXVT"/>
public struct KXVT<T1, T2>(T1 item1, T2 item2)
{
    public T1 Item1 = item1;
    public T2 Item2 = item2;
}

/// <inheritdoc cref="KXVT"/>
public struct KXVT<T1, T2, T3>(T1 item1, T2 item2, T3 item3)
{
    public T1 Item1 = item1;
    public T2 Item2 = item2;
    public T3 Item3 = item3;
}

/// <inheritdoc cref="KXVT"/>
public struct KXVT<T1, T2, T3, T4>(T1 item1, T2 item2, T3 item3, T4 item4)
{
    public T1 Item1 = item1;
    public T2 Item2 = item2;
    public T3 Item3 = item3;
    public T4 Item4 = item4;
}

/// <inheritdoc cref="KXVT"/>
public struct KXVT<T1, T2, T3, T4, T5>(T1 item1, T2 item2, T3 item3, T4 item4, T5 item5)
{
    public T1 Item1 = item1;
    public T2 Item2 = item2;
    public T3 Item3 = item3;
    public T4 Item4 = item4;
    public T5 Item5 = item5;
}

/// <summary>Order by content, as somebody else compares it.</summary>
public interface IKXStructuralComparable
{
    /// <summary>
    /// Negative, zero or positive, as with IComparable. The tuples implement it explicitly, so it
    /// is called through the interface.
    /// </summary>
    int CompareTo(object? other, IComparer comparer);
}

/// <summary>Equality by content, as somebody else compares it.</summary>
public interface IKXStructuralEquatable
{
    bool Equals(object? other, IEqualityComparer comparer);
    /// <summary>
    /// Has to give the same number for objects that Equals calls equal under the same comparer; use
    /// one comparer for both calls.
    /// </summary>
    int GetHashCode(IEqualityComparer comparer);
}
