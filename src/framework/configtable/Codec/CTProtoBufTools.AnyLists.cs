using MLib.Files;

namespace KXFrameWork.ConfigTable;

// Lists of anything, with the texts that they repeat stored once: the length of a block of texts and the block, which may
// be missing, and then the same for the items.
public sealed partial class CTProtoBufTools
{
    /// <summary>Writes, over the four bytes at that place, how much was written behind them.</summary>
    public static long WriteLenToHead(Stream stream, long headPosition)
    {
        var end = stream.Position;
        var length = end - headPosition - sizeof(int);
        stream.Position = headPosition;
        stream.WriteIntG(checked((int)length));
        stream.Position = end;
        return length;
    }

    /// <param name="inStream">The list as a message, without any head.</param>
    /// <param name="strListDumpFile">Gets the repeated texts with their counts, for people.</param>
    public void ConvertAnyListToNewVerWithStrLib<T>(Stream inStream, Stream outStream, EncodingType ec, string? strListDumpFile)
    {
        lock (SyncObj)
        {
            var watch = KXStopWatch.StartNew();
            var (items, texts) = ReadCollecting(
                () => Deserialize<List<T>>(inStream, read => DumpInfoAndResetAllUsageInfo(
                    "List<{0}>加载完成[{1:N0}个 {2:N3}秒]".f(typeof(T).Name, read?.Count, watch.Seconds))) ?? [],
                strListDumpFile);
            WriteWithLength(outStream, () =>
            {
                if (texts is not null)
                    SerializeBySmartStr(texts, outStream, ec, null, null);
            });
            watch.Restart();
            WriteWithLength(outStream, () => SerializeBySmartStr(items, outStream, ec, texts, () =>
                DumpInfoAndResetAllUsageInfo("List<{0}>拆分串库序列化完成[{1:N3}秒]".f(typeof(T).Name, watch.Seconds))));
        }
    }

    /// <inheritdoc cref="ConvertAnyListToNewVerWithStrLib{T}(Stream, Stream, EncodingType, string)"/>
    public void ConvertAnyListToNewVerWithStrLib<T>(string oldVer, string newVerWithStrLib, EncodingType ec, string? strLibDumpFile)
    {
        using var source = oldVer.OpenReadStream();
        using var file = newVerWithStrLib.OpenWriteStream();
        ConvertAnyListToNewVerWithStrLib<T>(source, file, ec, strLibDumpFile);
    }

    /// <inheritdoc cref="ConvertAnyListToNewVerWithStrLib{T}(Stream, Stream, EncodingType, string)"/>
    public void SaveAnyListToNewVersionWithStrLib<T>(Stream outStream, List<T> list, EncodingType ec, string? strLibDumpFile)
    {
        lock (SyncObj)
            ConvertAnyListToNewVerWithStrLib<T>(new MemoryStream(Serialize(list)), outStream, ec, strLibDumpFile);
    }

    /// <inheritdoc cref="ConvertAnyListToNewVerWithStrLib{T}(Stream, Stream, EncodingType, string)"/>
    public void SaveAnyListToNewVersionWithStrLib<T>(string file, List<T> list, EncodingType ec, string? strLibDumpFile)
    {
        using var stream = file.OpenWriteStream();
        SaveAnyListToNewVersionWithStrLib(stream, list, ec, strLibDumpFile);
    }

    /// <summary>Leaves the stream behind the list.</summary>
    /// <param name="strLoaded">Gets the repeated texts, if there are any, before the items are read.</param>
    /// <param name="beforeUnlock">Runs while nobody else can use the model.</param>
    public List<T> LoadListNewVerWithStrLib<T>(Stream stream, Action<List<string>>? strLoaded, Action<List<T>>? beforeUnlock)
    {
        lock (SyncObj)
        {
            AutoResetIf();
            using var interning = new InternScope(Model.RunStatus);
            var texts = ReadTextsIf(stream, strLoaded);
            ResetUsageInfo();
            var items = DeserializeListBySmartStr(stream.Left(BlockHeads.ReadCount(stream)), texts, beforeUnlock, out _);
            texts?.Clear();
            return items;
        }
    }

    /// <param name="keyInternFile">Gets the repeated texts, a line each.</param>
    /// <inheritdoc cref="LoadListNewVerWithStrLib"/>
    public List<T> LoadListNewVerWithStrLibVerbose<T>(Stream stream, string? keyInternFile)
    {
        var watch = KXStopWatch.StartNew();
        return LoadListNewVerWithStrLib<T>(
            stream,
            texts =>
            {
                DumpInfoAndResetAllUsageInfo("加载字符串库完成[{0}个 {1:N3}秒]".f(texts.Count, watch.Seconds));
                if (keyInternFile.Visible())
                    texts.SaveAllLinesToFileG(keyInternFile);
                watch.Restart();
            },
            items => DumpInfoAndResetAllUsageInfo("加载List<{0}>[{1}个 {2:N3}秒]".f(typeof(T).FullName, items.Count, watch.Seconds)));
    }

    /// <inheritdoc cref="LoadListNewVerWithStrLibVerbose{T}(Stream, string)"/>
    public List<T> LoadListNewVerWithStrLibVerbose<T>(string file, string? keyInternFile)
    {
        using var stream = file.OpenReadStream();
        return LoadListNewVerWithStrLibVerbose<T>(stream, keyInternFile);
    }

    /// <returns>How much was written behind the length.</returns>
    private static long WriteWithLength(Stream stream, Action write)
    {
        var head = stream.Position;
        stream.WriteIntG(0);
        write();
        return WriteLenToHead(stream, head);
    }

    private List<string>? ReadTextsIf(Stream stream, Action<List<string>>? strLoaded)
    {
        ResetUsageInfo();
        var length = BlockHeads.ReadCount(stream);
        if (length == 0)
            return null;
        var texts = DeserializeStringList(stream.Left(length), null);
        strLoaded?.Invoke(texts);
        return texts;
    }
}
