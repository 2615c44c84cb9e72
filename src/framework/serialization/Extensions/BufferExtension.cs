/*
 * Keeps the bytes in one array that each committed append replaces with a longer one, so a query
 * stream opened earlier still reads the old bytes.
 */
namespace KXProtoBuf;

/// <summary>Keeps unknown fields in memory.</summary>
public sealed class BufferExtension : IExtensionResettable
{
    private byte[]? buffer;

    public int GetLength() => buffer?.Length ?? 0;

    public Stream BeginAppend() => new MemoryStream();

    public void EndAppend(Stream stream, bool commit)
    {
        using var added = (MemoryStream)stream;
        // GetBuffer may be longer than what was written, hence the cut at Length: 3 kept and 2
        // added bytes give 5.
        if (commit && added.Length > 0)
            buffer = [.. buffer ?? [], .. added.GetBuffer().AsSpan(0, (int)added.Length)];
    }

    public Stream BeginQuery() => buffer is null ? Stream.Null : new MemoryStream(buffer, writable: false);
    public void EndQuery(Stream stream) => stream.Dispose();
    public void Reset() => buffer = null;
}
