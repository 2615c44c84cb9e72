namespace KXFrameWork.ConfigTable;

/// <summary>What stored tables begin with: a version, or at once the form of their texts.</summary>
internal static class BlockHeads
{
    public const int Size = 17;

    /// <summary>Null for what is no list.</summary>
    public static EncodingType? GetEncoding(ReadOnlySpan<byte> head) =>
        head.SequenceEqual(CTProtoBufTools.BeanListBinHeadRaw) ? EncodingType.RAW
        : head.SequenceEqual(CTProtoBufTools.BeanListBinHeadUTF16) ? EncodingType.UTF16
        : head.SequenceEqual(CTProtoBufTools.BeanListBinHeadUTF8) ? EncodingType.UTF8
        : null;

    public static byte[] Of(EncodingType ec) => ec switch
    {
        EncodingType.UTF16 => CTProtoBufTools.BeanListBinHeadUTF16,
        EncodingType.RAW => CTProtoBufTools.BeanListBinHeadRaw,
        _ => CTProtoBufTools.BeanListBinHeadUTF8,
    };

    /// <summary>Shorter when the stream is.</summary>
    public static byte[] Read(Stream stream)
    {
        var head = new byte[Size];
        return head[..stream.ReadAtLeast(head, Size, throwOnEndOfStream: false)];
    }

    /// <summary>A number that has to be there, unlike with <see cref="BinOp.ReadIntG"/>.</summary>
    public static int ReadCount(Stream stream)
    {
        var bytes = new byte[sizeof(int)];
        stream.ReadExactly(bytes);
        return BinOp.DecodeInt(bytes, 0);
    }
}
