/*
 * Holds four items that only the constructor sets and lists them in order for the base class, with
 * value types boxed.
 */
namespace MLib;

/// <inheritdoc/>
public sealed class KXTuple<T1, T2, T3, T4>(T1 item1, T2 item2, T3 item3, T4 item4) : KXTuple
{
    public T1 Item1 { get; } = item1;
    public T2 Item2 { get; } = item2;
    public T3 Item3 { get; } = item3;
    public T4 Item4 { get; } = item4;

    private protected override object?[] Items => [Item1, Item2, Item3, Item4];
}
