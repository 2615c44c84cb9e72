using System.Collections.Concurrent;

namespace KXProtoBuf;

/// <summary>Bytes travel as they are.</summary>
public sealed class BlobSerializer(bool overwriteList) : IProtoSerializer
{
    public Type ExpectedType => typeof(byte[]);
    public bool RequiresOldValue => !overwriteList;
    public bool ReturnsValue => true;

    public void Write(object value, ProtoWriter writer)
    {
        var data = (byte[])value;
        if (!BlobFromPoolRegister.TryGetSize(data, out var info))
        {
            ProtoWriter.WriteBytes(data, writer);
            return;
        }
        ProtoWriter.WriteBytes(info.Buffer.Data!, info.Buffer.Index, info.Buffer.Size, writer);
        info.OnWrote?.Invoke(info.Buffer, info.State);
    }

    public object? Read(object? value, ProtoReader reader) =>
        ProtoReader.AppendBytes(overwriteList ? null : (byte[]?)value, reader);
}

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
