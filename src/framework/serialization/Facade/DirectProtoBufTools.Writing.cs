using System.Buffers;
using MLib.Files;

namespace KXProtoBuf;

public static partial class DirectProtoBufTools
{
    public static byte[] Serialize(object obj, bool orgPBLib = false)
    {
        using var stream = new KXPooledMemStream(StartCapacity, autoTakeOutWhenDispose: false);
        Serialize(obj, stream, orgPBLib);
        return stream.ToArray();
    }

    /// <summary>A failure leaves the old file.</summary>
    public static void Serialize(object obj, string filePath, bool orgPBLib = false) =>
        filePath.ReplaceBy(stream => Serialize(obj, stream, orgPBLib));

    /// <summary>Into a rented array, for the caller to dispose.</summary>
    /// <param name="bufSize">Room that is enough; a longer message fails.</param>
    public static SmartBuffer Serialize(object obj, int bufSize, bool orgPBLib = false)
    {
        var buffer = ArrayPool<byte>.Shared.CreateSB(bufSize);
        try
        {
            buffer.Size = Serialize(obj, buffer.Data!, orgPBLib);
            return buffer;
        }
        catch
        {
            buffer.Dispose();
            throw;
        }
    }

    /// <returns>The length of the message. One that doesn't fit fails.</returns>
    public static int Serialize(object obj, byte[] buffer, bool orgPBLib = false)
    {
        using var stream = new MemoryStream(buffer);
        Serialize(obj, stream, orgPBLib);
        return (int)stream.Position;
    }

    public static void Serialize(object obj, Stream stream, bool orgPBLib = false)
    {
        ArgumentNullException.ThrowIfNull(obj);
        CheckWarmUp(obj.GetType());
        if (Other(orgPBLib) is { } other)
            other.Serialize(stream, obj);
        else
            Serializer.Serialize(stream, obj);
    }

    /// <summary>Into a pooled buffer, for the caller to return.</summary>
    public static BufferFromPool SerializeAsBufferFromPool(object obj, string owner, bool orgPBLib = false)
    {
        using var stream = new KXPooledMemStream(StartCapacity, autoTakeOutWhenDispose: false, owner);
        Serialize(obj, stream, orgPBLib);
        return stream.TakeOut();
    }
}
