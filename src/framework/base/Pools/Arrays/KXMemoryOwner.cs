using System.Buffers;

namespace MLib;

/// <summary>A rented block of small values. One copy of it is disposed of, once.</summary>
public struct KXMemoryOwner<T>(int size) : IMemoryOwner<T> where T : unmanaged
{
    private T[]? array = ArrayPool<T>.Shared.Rent(size);

    public readonly Span<T> Span => array is null ? default : array.AsSpan(0, size);
    public readonly Memory<T> Memory => array is null ? default : array.AsMemory(0, size);

    public void Dispose()
    {
        if (array is null)
            return;
        ArrayPool<T>.Shared.Return(array, clearArray: true);
        array = null;
    }
}
