/*
 * Holds two items that only the constructor sets and lists them in order for the base class.
 */
namespace MLib;

/// <inheritdoc/>
public sealed class KXTuple<T1, T2>(T1 item1, T2 item2) : KXTuple
{
    public T1 Item1 { get; } = item1;
    public T2 Item2 { get; } = item2;

    private protected override object?[] Items => [Item1, Item2];
}
