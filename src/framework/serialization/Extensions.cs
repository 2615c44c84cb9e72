namespace KXProtoBuf;

/// <summary>An object that keeps the fields it doesn't know and writes them again, for readers that do.</summary>
public interface IExtensible
{
    IExtension? GetExtensionObject(bool createIfMissing);
}

/// <summary>Unknown fields, as they came.</summary>
public interface IExtension
{
    /// <summary>What is written here is kept when <see cref="EndAppend"/> commits it.</summary>
    Stream BeginAppend();

    void EndAppend(Stream stream, bool commit);

    Stream BeginQuery();
    void EndQuery(Stream stream);

    int GetLength();
}

public interface IExtensionResettable : IExtension
{
    void Reset();
}

/// <summary>Keeps unknown fields in memory.</summary>
public sealed class BufferExtension : IExtensionResettable
{
    private byte[]? buffer;

    public int GetLength() => buffer?.Length ?? 0;

    public Stream BeginAppend() => new MemoryStream();

    public void EndAppend(Stream stream, bool commit)
    {
        using var added = (MemoryStream)stream;
        if (commit && added.Length > 0)
            buffer = [.. buffer ?? [], .. added.GetBuffer().AsSpan(0, (int)added.Length)];
    }

    public Stream BeginQuery() => buffer is null ? Stream.Null : new MemoryStream(buffer, writable: false);
    public void EndQuery(Stream stream) => stream.Dispose();
    public void Reset() => buffer = null;
}
