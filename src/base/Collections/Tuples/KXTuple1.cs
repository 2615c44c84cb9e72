namespace MLib;

/// <inheritdoc/>
public sealed class KXTuple<T1>(T1 item1) : KXTuple
{
    /// <summary>May be changed, but not while the tuple is a key.</summary>
    public T1 Item1 = item1;

    private protected override object?[] Items => [Item1];
}
