using System.Buffers.Binary;
using System.IO.Compression;

namespace KXFrameWork.Net;

// A message: its type, its number, then its data. Compressed data have their full size before them.
partial class DataPackUtils
{
    /// <summary>Where a message's data begin.</summary>
    public const int APP_DATA_OFFSET = 3;

    private const int APP_DATA_SEQ_OFFSET = 1;
    private const int ZIPPED_OFFSET = APP_DATA_OFFSET + sizeof(ushort);

    private static readonly byte[] closing = [0xFF];

    /// <param name="tryZip">Application data are compressed when that makes them smaller.</param>
    /// <returns>The caller's to dispose.</returns>
    public static SmartBufferEx<KCPUpDataTypeTag> ConvertAppData2KCPUpData(
        KCPUpDataTypeTag dataType, ReadOnlySpan<byte> data, bool tryZip, ushort seq)
    {
        if (data.Length > KCPGlobalOptions.MaxAppSendSize)
            throw new Exception("KCP底层不建议发送超大数据: [{0}]>[{1}]".f0(data.Length, KCPGlobalOptions.MaxAppSendSize));
        var message = tryZip && dataType == KCPUpDataTypeTag.APP ? TryZip(data) : null;
        if (message is null)
        {
            message = Rent(APP_DATA_OFFSET + data.Length, dataType);
            data.CopyTo(message.Data.AsSpan(APP_DATA_OFFSET));
        }
        message.Data![0] = (byte)message.State;
        BinaryPrimitives.WriteUInt16BigEndian(message.Data.AsSpan(APP_DATA_SEQ_OFFSET), seq);
        return message;
    }

    /// <summary>The last message of a link.</summary>
    public static SmartBufferEx<KCPUpDataTypeTag> GetCloseSB(ushort seq) =>
        ConvertAppData2KCPUpData(KCPUpDataTypeTag.CLOSE, closing, tryZip: false, seq);

    /// <summary>The type of a message; its data start at <see cref="APP_DATA_OFFSET"/>. False when it isn't one.</summary>
    public static bool TryUnPackKCPUpData2AppData(ReadOnlySpan<byte> message, out KCPUpDataTypeTag kcpUpDataType)
    {
        kcpUpDataType = message.Length > APP_DATA_OFFSET ? (KCPUpDataTypeTag)message[0] : KCPUpDataTypeTag.NONE;
        return kcpUpDataType is >= KCPUpDataTypeTag.HANDSHAKE1 and <= KCPUpDataTypeTag.APPZIPPED;
    }

    public static ushort SequenceOf(ReadOnlySpan<byte> message) =>
        BinaryPrimitives.ReadUInt16BigEndian(message[APP_DATA_SEQ_OFFSET..]);

    /// <param name="zippedSize">With the full size that stands before the compressed bytes.</param>
    /// <returns>The caller's to dispose; null when the data are damaged.</returns>
    public static SmartBufferEx<KCPUpDataTypeTag>? UnzipAppData(byte[] buf, int offset, int zippedSize)
    {
        if (zippedSize <= sizeof(ushort))
            return null;
        var data = Rent(BinaryPrimitives.ReadUInt16BigEndian(buf.AsSpan(offset)), KCPUpDataTypeTag.APP);
        try
        {
            using var stream = new ZLibStream(
                new MemoryStream(buf, offset + sizeof(ushort), zippedSize - sizeof(ushort)), CompressionMode.Decompress);
            data.Size = stream.ReadAtLeast(data.Data, data.Data!.Length, throwOnEndOfStream: false);
            if (stream.ReadByte() < 0)
                return data;
        }
        catch (InvalidDataException) { }
        data.Dispose();
        return null;
    }

    /// <summary>Null when the data don't become smaller, or when their size can't be written before them.</summary>
    private static SmartBufferEx<KCPUpDataTypeTag>? TryZip(ReadOnlySpan<byte> data)
    {
        if (data.Length > ushort.MaxValue)
            return null;
        // Room for the worst case: what doesn't compress grows a little.
        var message = Rent(ZIPPED_OFFSET + data.Length + data.Length / 256 + 64, KCPUpDataTypeTag.APPZIPPED);
        var zipped = new MemoryStream(message.Data!, ZIPPED_OFFSET, message.Size - ZIPPED_OFFSET);
        using (var stream = new ZLibStream(zipped, CompressionLevel.SmallestSize, leaveOpen: true))
            stream.Write(data);
        if (zipped.Position >= data.Length)
        {
            message.Dispose();
            return null;
        }
        BinaryPrimitives.WriteUInt16BigEndian(message.Data.AsSpan(APP_DATA_OFFSET), (ushort)data.Length);
        message.Size = ZIPPED_OFFSET + (int)zipped.Position;
        return message;
    }
}
