namespace MLib;

/// <summary>Gives its object to the <see cref="QuickPool{T}"/> of its type at the end of a <c>using</c> block.</summary>
public struct PooledItemHolder<T>(T value) : IDisposable where T : class, ICanBePooled, new()
{
    public T Value { get; private set; } = value;

    public void Dispose()
    {
        QuickPool<T>.I.Return(Value);
        Value = null!;
    }
}
