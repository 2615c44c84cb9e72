/*
 * Holds seven items that only the constructor sets and lists them in order for the base class,
 * with value types boxed. Longer tuples put their further items into the Rest of the eight element
 * form.
 */
namespace MLib;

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
