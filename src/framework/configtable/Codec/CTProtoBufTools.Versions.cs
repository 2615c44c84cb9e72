namespace KXFrameWork.ConfigTable;

public sealed partial class CTProtoBufTools
{
    private const string UnknownVersion = "MW编程错误：LoadBeanListVersionSwitch版本位置";

    /// <summary>2, 3 or 4; 0 for something else. The stream is replaced by one that begins anew.</summary>
    public static int GetBeanListVersion(ref Stream stream)
    {
        var head = new byte[BlockHeads.Size];
        PeekUtils.Do(ref stream, head, 0, head.Length, keepOpen: true);
        return head.AsSpan().SequenceEqual(BeanListFileHeadV4) ? 4
            : head.AsSpan().SequenceEqual(BeanListFileHeadV3) ? 3
            : BlockHeads.GetEncoding(head) is null ? 0 : 2;
    }

    /// <summary>The rows of a V2 or V3 file.</summary>
    public List<BaseBean> LoadBeanListVersionSwitch(Stream stream, Action<List<BaseBean>>? beforeUnlock) =>
        GetBeanListVersion(ref stream) switch
        {
            2 => DeserializeBeanList(stream, null, beforeUnlock),
            3 => LoadBeanListV3(stream, null, beforeUnlock),
            4 => throw new Exception("MW编程错误：LoadBeanListVersionSwitch不支持V4版本"),
            _ => throw new Exception(UnknownVersion),
        };

    /// <inheritdoc cref="LoadBeanListVersionSwitch(Stream, Action{List{BaseBean}})"/>
    public List<BaseBean> LoadBeanListVersionSwitch(byte[] data, Action<List<BaseBean>>? beforeUnlock) =>
        LoadBeanListVersionSwitch(new MemoryStream(data), beforeUnlock);

    /// <summary>Rows that can be read by type and key, whatever the version of the file.</summary>
    public IBeanHolder LoadBeanHolder(Stream stream) => GetBeanListVersion(ref stream) switch
    {
        2 => Hold(DeserializeBeanListVerbose(stream)),
        3 => Hold(LoadBeanListV3Verbose(stream, clearList: true)),
        4 => LoadBeanListV4Verbose(
            stream, CTV4DefaultLoadArgs.DumpFile, CTV4DefaultLoadArgs.InternStrIfNoStrList, null, forceLoadToMemory: false),
        _ => throw new Exception(UnknownVersion),
    };

    /// <inheritdoc cref="LoadBeanHolder(Stream)"/>
    public IBeanHolder LoadBeanHolder(byte[] data) => LoadBeanHolder(new MemoryStream(data));

    private IBeanHolder Hold(List<BaseBean> rows) => BeanDictConverter.Convert(BeanDictConverter.Convert(rows, ctc));
}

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
