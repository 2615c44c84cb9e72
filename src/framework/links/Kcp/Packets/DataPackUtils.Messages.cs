using System.Buffers.Binary;
using System.IO.Compression;

namespace KXFrameWork.Net;

// A message: its type, its number, then its data. Compressed data have their full size before them.
partial class DataPackUtils
{
    /// <summary>What stands before a message's data.</summary>
    public const int KCPUPDATA_PACK_ADDED_SIZE = 3;

    public const int APP_DATA_SEQ_OFFSET = 1;
    public const int APP_DATA_OFFSET = 3;

    /// <summary>A message without data is none.</summary>
    public const int APPDATA_MIN_SIZE = 1;

    private const int ZIPPED_OFFSET = APP_DATA_OFFSET + sizeof(ushort);

    /// <summary>All that a link's last message has to say.</summary>
    public static ReadOnlySpan<byte> DummyBuff => [0xFF];

    /// <param name="tryZip">Application data are compressed when that makes them smaller.</param>
    /// <param name="zipLog">Notes each try.</param>
    /// <returns>For <see cref="KCPSBPools.SmartReturn"/>.</returns>
    public static SmartBufferEx<KCPSBState> ConvertAppData2KCPUpData(
        KCPUpDataTypeTag dataType, ReadOnlySpan<byte> data, bool tryZip, ushort seq, ZipLog? zipLog = null, AllocateMode allocateMode = AllocateMode.NOPOOL)
    {
        if (data.Length > KCPGlobalOptions.MaxAppSendSize)
            throw new Exception("KCP底层不建议发送超大数据: [{0}]>[{1}]".f0(data.Length, KCPGlobalOptions.MaxAppSendSize));
        var message = tryZip && dataType == KCPUpDataTypeTag.APP ? TryZip(data, zipLog, allocateMode) : null;
        if (message is not null)
            dataType = KCPUpDataTypeTag.APPZIPPED;
        else
        {
            message = KCPSBPools.CreateFromPool(KCPUPDATA_PACK_ADDED_SIZE + data.Length, KCPDataDirection.SEND, allocateMode);
            data.CopyTo(message.Data.AsSpan(APP_DATA_OFFSET));
        }
        message.Data![0] = (byte)dataType;
        BinaryPrimitives.WriteUInt16BigEndian(message.Data.AsSpan(APP_DATA_SEQ_OFFSET), seq);
        return message;
    }

    /// <summary>The last message of a link.</summary>
    public static SmartBufferEx<KCPSBState> GetCloseSB(ushort seq, AllocateMode mode = AllocateMode.NOPOOL) =>
        ConvertAppData2KCPUpData(KCPUpDataTypeTag.CLOSE, DummyBuff, tryZip: false, seq, allocateMode: mode);

    /// <summary>The type of a message; its data start at <see cref="APP_DATA_OFFSET"/>. False when it isn't one.</summary>
    public static bool TryUnPackKCPUpData2AppData(ReadOnlySpan<byte> message, out KCPUpDataTypeTag kcpUpDataType)
    {
        kcpUpDataType = message.Length >= KCPUPDATA_PACK_ADDED_SIZE + APPDATA_MIN_SIZE ? (KCPUpDataTypeTag)message[0] : KCPUpDataTypeTag.NONE;
        return kcpUpDataType is > KCPUpDataTypeTag.NONE and < KCPUpDataTypeTag.MAX;
    }

    public static ushort SequenceOf(ReadOnlySpan<byte> message) =>
        BinaryPrimitives.ReadUInt16BigEndian(message[APP_DATA_SEQ_OFFSET..]);

    /// <param name="zippedSize">With the full size that stands before the compressed bytes.</param>
    /// <returns>The caller's to dispose; null when the data are damaged.</returns>
    public static SmartBuffer? UnzipAppData(byte[] buf, int offset, int zippedSize)
    {
        if (zippedSize <= sizeof(ushort))
            return null;
        var data = KCPLibEx.SharedBytePool.CreateSB(BinaryPrimitives.ReadUInt16BigEndian(buf.AsSpan(offset)));
        try
        {
            using var stream = new ZLibStream(
                new MemoryStream(buf, offset + sizeof(ushort), zippedSize - sizeof(ushort)), CompressionMode.Decompress);
            data.Size = stream.ReadAtLeast(data.Data, data.Data!.Length, throwOnEndOfStream: false);
            if (stream.ReadByte() < 0)
                return data;
        }
        // The second says that they can't be read without something that nobody has.
        catch (Exception e) when (e is InvalidDataException or IOException) { }
        data.Dispose();
        return null;
    }

    /// <summary>Null when the data don't become smaller, or when their size can't be written before them.</summary>
    private static SmartBufferEx<KCPSBState>? TryZip(ReadOnlySpan<byte> data, ZipLog? log, AllocateMode mode)
    {
        if (data.Length > ushort.MaxValue)
            return null;
        // Room for the worst case: what doesn't compress grows a little.
        var message = KCPSBPools.CreateFromPool(ZIPPED_OFFSET + data.Length + data.Length / 256 + 64, KCPDataDirection.SEND, mode);
        var zipped = new MemoryStream(message.Data!, ZIPPED_OFFSET, message.Size - ZIPPED_OFFSET);
        using (var stream = new ZLibStream(zipped, CompressionLevel.SmallestSize, leaveOpen: true))
            stream.Write(data);
        log?.Add(new((ushort)data.Length, (ushort)Math.Min(zipped.Position, ushort.MaxValue)));
        if (zipped.Position >= data.Length)
        {
            KCPSBPools.SmartReturn(message);
            return null;
        }
        BinaryPrimitives.WriteUInt16BigEndian(message.Data.AsSpan(APP_DATA_OFFSET), (ushort)data.Length);
        message.Size = ZIPPED_OFFSET + (int)zipped.Position;
        return message;
    }
}
