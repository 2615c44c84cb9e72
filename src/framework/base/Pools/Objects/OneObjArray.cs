namespace MLib;

/// <summary>An array for one object, to be used again, where something takes arrays only.</summary>
public sealed class OneObjArray : ICanBePooled, IDisposable
{
    public readonly object?[] Data = new object?[1];

    public static OneObjArray Spawn(object? o)
    {
        var array = QuickPool<OneObjArray>.I.Alloc();
        array.Data[0] = o;
        return array;
    }

    public void ResetBeforeReturnToPool() => Data[0] = null;
    public void Dispose() => QuickPool<OneObjArray>.I.Return(this);

    public static implicit operator object?[](OneObjArray array) => array.Data;
    public static implicit operator Span<object?>(OneObjArray array) => array.Data;
    public static implicit operator Memory<object?>(OneObjArray array) => array.Data;
    public static implicit operator ReadOnlySpan<object?>(OneObjArray array) => array.Data;
    public static implicit operator ReadOnlyMemory<object?>(OneObjArray array) => array.Data;
}
