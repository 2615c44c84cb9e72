/*
 * Reads messages from streams, arrays and pooled buffers, with the type given as a parameter or at
 * run time. Overloads for arrays and buffers wrap their range in a MemoryStream, as a message has
 * no end mark of its own and is read until the stream ends. Before reading, CheckWarmUp holds the
 * call while the serializer warms up; then Other picks the bound IOrgProtobuf, or null for
 * Serializer.
 */
namespace KXProtoBuf;

public static partial class DirectProtoBufTools
{
    /// <summary>Reads to the end of the stream.</summary>
    public static T? Deserialize<T>(Stream stream, bool orgPBLib = false)
    {
        CheckWarmUp(typeof(T));
        return Other(orgPBLib) is { } other ? other.Deserialize<T>(stream) : Serializer.Deserialize<T>(stream);
    }

    public static T? Deserialize<T>(byte[] bytes, bool orgPBLib = false) => Deserialize<T>(bytes, 0, bytes.Length, orgPBLib);

    public static T? Deserialize<T>(byte[] bytes, int offset, int size, bool orgPBLib = false)
    {
        // The stream ends at offset + size, so bytes behind the message aren't read as fields:
        // offset 4 and size 10 give bytes 4 to 13.
        using var stream = new MemoryStream(bytes, offset, size);
        return Deserialize<T>(stream, orgPBLib);
    }

    /// <summary>
    /// Null data counts as an empty array, which only fits index 0 and size 0; the MemoryStream
    /// throws for others.
    /// </summary>
    public static T? Deserialize<T>(in BufferFromPool data, bool orgPBLib = false) =>
        Deserialize<T>(data.Data ?? [], data.Index, data.Size, orgPBLib);

    public static T? Deserialize<T>(SmartBuffer sb) => Deserialize<T>(sb.Data!, sb.Offset, sb.Size);

    /// <summary>Returns the buffer, unless reading fails.</summary>
    public static T? DeserializeAndReturnThis<T>(ref BufferFromPool data, bool orgPBLib = false)
    {
        var read = Deserialize<T>(data, orgPBLib);
        // Not reached when reading throws: the buffer then still belongs to the caller, who has to
        // return it.
        data.Return();
        return read;
    }

    /// <inheritdoc cref="Deserialize{T}(Stream, bool)"/>
    public static object? Deserialize(Stream stream, Type type, bool orgPBLib = false)
    {
        CheckWarmUp(type);
        return Other(orgPBLib) is { } other ? other.Deserialize(type, stream) : Serializer.NonGeneric.Deserialize(type, stream);
    }

    public static object? Deserialize(byte[] bytes, Type type, bool orgPBLib = false) =>
        Deserialize(bytes, 0, bytes.Length, type, orgPBLib);

    /// <inheritdoc cref="DeserializeAndReturnThis{T}"/>
    public static object? DeserializeAndReturnThis(ref BufferFromPool data, Type type, bool orgPBLib = false)
    {
        var read = Deserialize(data.Data ?? [], data.Index, data.Size, type, orgPBLib);
        data.Return();
        return read;
    }

    private static object? Deserialize(byte[] bytes, int offset, int size, Type type, bool orgPBLib)
    {
        using var stream = new MemoryStream(bytes, offset, size);
        CheckWarmUp(type);
        return Other(orgPBLib) is { } other
            ? other.NonGenericDeserialize(type, stream)
            : Serializer.NonGeneric.Deserialize(type, stream);
    }
}
