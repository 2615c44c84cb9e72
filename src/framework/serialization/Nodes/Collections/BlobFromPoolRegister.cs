using System.Collections.Concurrent;

namespace KXProtoBuf;

/// <summary>
/// Rented arrays that are members of messages: of these only the used part is written. Whoever registers one removes it.
/// </summary>
public static class BlobFromPoolRegister
{
    private static readonly ConcurrentDictionary<byte[], Info> known = new(ReferenceEqualityComparer.Instance);

    /// <param name="OnWrote">Is called each time after the bytes were written.</param>
    public readonly record struct Info(BufferFromPool Buffer, Action<BufferFromPool, object?>? OnWrote, object? State);

    public static void Register(BufferFromPool buffer, object? state, Action<BufferFromPool, object?>? onWrote) =>
        known[buffer.Data!] = new(buffer, onWrote, state);

    public static void Remove(BufferFromPool buffer) => known.TryRemove(buffer.Data!, out _);

    public static void RemoveAndReturn(BufferFromPool buffer)
    {
        Remove(buffer);
        buffer.Return();
    }

    public static bool TryGetSize(byte[] data, out Info info) => known.TryGetValue(data, out info);
}
