using MLib.Files;

namespace KXFrameWork.ConfigTable;

// A V2 file is one block of rows, of all types.
public sealed partial class CTProtoBufTools
{
    /// <inheritdoc cref="DeserializeListBySmartStr{T}"/>
    public List<BaseBean> DeserializeBeanList(Stream stream, List<string>? internStrArray, Action<List<BaseBean>>? beforeUnlock) =>
        DeserializeListBySmartStr(stream, internStrArray, beforeUnlock, out _);

    /// <inheritdoc cref="DeserializeListBySmartStr{T}"/>
    public List<BaseBean> DeserializeBeanList(byte[] data, List<string>? internStrArray = null, Action<List<BaseBean>>? beforeUnlock = null) =>
        DeserializeBeanList(new MemoryStream(data), internStrArray, beforeUnlock);

    /// <inheritdoc cref="DeserializeListBySmartStr{T}"/>
    public List<BaseBean> DeserializeBeanList(string file, List<string>? internStrArray, Action<List<BaseBean>>? beforeUnlock)
    {
        using var stream = file.OpenReadStream();
        return DeserializeBeanList(stream, internStrArray, beforeUnlock);
    }

    public List<BaseBean> DeserializeBeanListVerbose(Stream stream)
    {
        var watch = KXStopWatch.StartNew();
        return DeserializeBeanList(stream, null, rows =>
            DumpInfoAndResetAllUsageInfo("加载BeanV2完成[{0}个, {1:N3}秒]".f(rows.Count, watch.Seconds)));
    }

    public List<BaseBean> LoadBeanListV2Verbose(Stream stream) =>
        DeserializeBeanList(stream, null, _ => DumpInfoAndResetAllUsageInfo("BeanListV2加载完成"));

    public List<BaseBean> LoadBeanListV2Verbose(string file)
    {
        using var stream = file.OpenReadStream();
        return LoadBeanListV2Verbose(stream);
    }

    /// <summary>Writes V2, or the rows of a V3 file and their list of texts.</summary>
    /// <param name="internStream">Gets the list of texts first, if there are any.</param>
    /// <param name="afterIntern">Runs between the two.</param>
    public void SerializeBeanList(
        List<BaseBean> beanList, Stream stream, EncodingType ec, List<string>? internStrArray, Stream? internStream,
        Action? afterIntern, Action? beforeUnlock)
    {
        lock (SyncObj)
        {
            var watch = KXStopWatch.StartNew();
            if (internStream is not null && internStrArray is { Count: > 0 })
            {
                SerializeBySmartStr(internStrArray, internStream, ec, null, () =>
                    DumpInfoAndResetAllUsageInfo("BeanListV3字符串库序列化完成 {0:N3}秒".f(watch.Seconds)));
                afterIntern?.Invoke();
                watch.Restart();
            }
            SerializeBySmartStr(beanList, stream, ec, internStrArray, () =>
            {
                DumpInfoAndResetAllUsageInfo("BeanListV{0}序列化完成 {1:N3}秒".f(internStrArray is null ? 2 : 3, watch.Seconds));
                beforeUnlock?.Invoke();
            });
        }
    }

    /// <returns>The rows and, if there are any, the list of texts.</returns>
    /// <inheritdoc cref="SerializeBeanList(List{BaseBean}, Stream, EncodingType, List{string}, Stream, Action, Action)"/>
    public (byte[] Rows, byte[]? Texts) SerializeBeanList(
        List<BaseBean> beanList, EncodingType ec, List<string>? internStrArray = null, Action? afterIntern = null, Action? beforeUnlock = null)
    {
        using var rows = new KXPooledMemStream(nameof(CTProtoBufTools));
        using var texts = new KXPooledMemStream(nameof(CTProtoBufTools));
        SerializeBeanList(beanList, rows, ec, internStrArray, texts, afterIntern, beforeUnlock);
        return (rows.ToArray(), texts.Length == 0 ? null : texts.ToArray());
    }

    /// <inheritdoc cref="SerializeBeanList(List{BaseBean}, Stream, EncodingType, List{string}, Stream, Action, Action)"/>
    public string SerializeBeanList(
        List<BaseBean> beanList, string file, EncodingType ec, List<string>? internStrArray = null, string? internFile = null,
        Action? afterIntern = null, Action? beforeUnlock = null)
    {
        using var texts = internFile.Visible() && internStrArray is { Count: > 0 } ? internFile.OpenWriteStream() : null;
        using var rows = file.OpenWriteStream();
        SerializeBeanList(beanList, rows, ec, internStrArray, texts, afterIntern, beforeUnlock);
        return file;
    }

    /// <summary>The form of the texts in a V2 file.</summary>
    public static EncodingType ReadBeanListEC(string file) => ReadBeanListV3EC(file, 0);

    /// <param name="offset">Where the block begins.</param>
    public static EncodingType ReadBeanListV3EC(string file, long offset)
    {
        using var stream = file.OpenReadStream();
        stream.Position = offset;
        return BlockHeads.GetEncoding(BlockHeads.Read(stream)) ?? throw new Exception("文件格式错误[{0}]".f0(file));
    }
}
