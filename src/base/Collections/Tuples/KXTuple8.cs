/*
 * Holds seven items and a nested tuple for the rest, so nine items are seven plus a KXTuple of
 * two.
 */
namespace MLib;

/// <inheritdoc/>
public sealed class KXTuple<T1, T2, T3, T4, T5, T6, T7, TRest> : KXTuple
{
    public KXTuple(T1 item1, T2 item2, T3 item3, T4 item4, T5 item5, T6 item6, T7 item7, TRest rest)
    {
        // Tests the type argument, not the value: TRest must derive directly from KXTuple, so
        // object is refused even when the value is a tuple, while a null rest of a tuple type
        // passes.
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

    private protected override object?[] Items => [Item1, Item2, Item3, Item4, Item5, Item6, Item7, Rest];
}
