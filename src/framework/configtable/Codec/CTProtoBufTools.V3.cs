using MLib.Files;

namespace KXFrameWork.ConfigTable;

// A V3 file begins with the texts that its rows repeat: after the version and the place where the rows begin comes a block
// of texts, then the block of rows.
public sealed partial class CTProtoBufTools
{
    private const int TextsStart = BlockHeads.Size + sizeof(int);

    /// <summary>Makes the two blocks of a V2 file.</summary>
    /// <param name="outputStrStream">Gets the texts; an empty block if none is repeated.</param>
    /// <param name="strListDumpFile">Gets the texts with their counts, for people.</param>
    /// <param name="afterIntern">Runs between the blocks.</param>
    public void SplitBeanList(
        Stream instream, Stream outMainStream, Stream? outputStrStream, EncodingType ec, string? strListDumpFile, Action? afterIntern)
    {
        lock (SyncObj)
        {
            var watch = KXStopWatch.StartNew();
            var (rows, texts) = ReadCollecting(() => DeserializeBeanList(instream, null, read =>
                DumpInfoAndResetAllUsageInfo("BeanListV2加载完成[{0:N0}个 {1:N3}秒]".f(read.Count, watch.Seconds))), strListDumpFile);
            if (outputStrStream is not null)
            {
                watch.Restart();
                SerializeBySmartStr(texts ?? [], outputStrStream, ec, null, () =>
                    DumpInfoAndResetAllUsageInfo("BeanListV3字符串库序列化完成 {0:N3}秒".f(watch.Seconds)));
                afterIntern?.Invoke();
            }
            SerializeBeanList(rows, outMainStream, ec, texts, null, null, null);
        }
    }

    /// <inheritdoc cref="SplitBeanList(Stream, Stream, Stream, EncodingType, string, Action)"/>
    public void SplitBeanList(string inFile, string outMainFile, string outputStrFile, string? strListDumpFile, EncodingType ec)
    {
        using var source = inFile.OpenReadStream();
        using var rows = outMainFile.OpenWriteStream();
        using var texts = outputStrFile.OpenWriteStream();
        SplitBeanList(source, rows, texts, ec, strListDumpFile, null);
    }

    /// <param name="noHeadDevOnly">Only the blocks, which can't be read as V3.</param>
    /// <inheritdoc cref="SplitBeanList(Stream, Stream, Stream, EncodingType, string, Action)"/>
    public void UpgradeBeanListToV3(string inFile, string outFile, string? strListDumpFile, EncodingType ec, bool noHeadDevOnly = false)
    {
        using var source = inFile.OpenReadStream();
        using var file = outFile.OpenWriteStream();
        if (!noHeadDevOnly)
        {
            file.Write(BeanListFileHeadV3);
            file.WriteIntG(0);
        }
        SplitBeanList(source, file, file, ec, strListDumpFile, noHeadDevOnly ? null : () =>
        {
            var end = file.Position;
            file.Position = BlockHeads.Size;
            file.WriteIntG((int)end);
            file.Position = end;
        });
    }

    /// <param name="strLoaded">Gets the texts before the rows are read.</param>
    /// <param name="beforeUnlock">Runs while nobody else can use the model.</param>
    /// <param name="strListOnly">Leaves the rows.</param>
    public (List<string> Texts, List<BaseBean>? Rows) LoadBeanListV3Ex(
        Stream stream, Action<List<string>>? strLoaded, Action<List<BaseBean>>? beforeUnlock, bool strListOnly)
    {
        if (!BlockHeads.Read(stream).AsSpan().SequenceEqual(BeanListFileHeadV3))
            throw new Exception("文件格式不符合[BeanListFileHeadV3]");
        var end = BlockHeads.ReadCount(stream);
        lock (SyncObj)
        {
            AutoResetIf();
            using var interning = new InternScope(Model.RunStatus);
            ResetUsageInfo();
            var texts = DeserializeStringList(stream.Left(end - TextsStart), null);
            strLoaded?.Invoke(texts);
            ResetUsageInfo();
            return (texts, strListOnly ? null : DeserializeBeanList(stream, texts, beforeUnlock));
        }
    }

    /// <inheritdoc cref="LoadBeanListV3Ex"/>
    public List<BaseBean> LoadBeanListV3(Stream stream, Action<List<string>>? strLoaded, Action<List<BaseBean>>? beforeUnlock) =>
        LoadBeanListV3Ex(stream, strLoaded, beforeUnlock, strListOnly: false).Rows!;

    /// <inheritdoc cref="LoadBeanListV3Ex"/>
    public List<string> LoadBeanListV3StringListOnly(Stream stream, Action<List<string>>? strLoaded) =>
        LoadBeanListV3Ex(stream, strLoaded, null, strListOnly: true).Texts;

    public List<string> LoadBeanListV3StringListOnlyVerbose(string file)
    {
        using var stream = file.OpenReadStream();
        return LoadBeanListV3StringListOnly(stream, texts =>
            DumpInfoAndResetAllUsageInfo("BeanListV3字符串库加载完成({0}个)".f(texts.Count)));
    }

    /// <param name="clearList">Lets go of the list of texts, which the rows have.</param>
    public List<BaseBean> LoadBeanListV3Verbose(Stream stream, bool clearList)
    {
        var watch = KXStopWatch.StartNew();
        var (texts, rows) = LoadBeanListV3Ex(
            stream,
            read =>
            {
                DumpInfoAndResetAllUsageInfo("加载V3字符串库完成[{0}个, {1:N3}秒] ".f(read.Count, watch.Seconds));
                watch.Restart();
            },
            read => DumpInfoAndResetAllUsageInfo("加载BeanV3完成[{0}个, {1:N3}秒]".f(read.Count, watch.Seconds)),
            strListOnly: false);
        if (clearList)
            texts.Clear();
        GCTracer.TryAdd("V3-StringList", texts);
        return rows!;
    }

    /// <inheritdoc cref="LoadBeanListV3Verbose(Stream, bool)"/>
    public List<BaseBean> LoadBeanListV3Verbose(string file)
    {
        using var stream = file.OpenReadStream();
        return LoadBeanListV3Verbose(stream, clearList: true);
    }

    /// <summary>The form of the texts in a V3 file.</summary>
    public static EncodingType ReadBeanListV3EC(string file) => ReadBeanListV3EC(file, TextsStart);

    /// <summary>Whether the two files of a split V2 file still have all of it.</summary>
    public bool CheckBeanList(string orgFile, string splitFile, string strFile)
    {
        lock (SyncObj)
        {
            AutoResetIf();
            using var interning = new InternScope(Model.RunStatus);
            var texts = DeserializeStringList(strFile, _ => DumpInfoAndResetAllUsageInfo("加载字符串库完成"));
            var rows = DeserializeBeanList(splitFile, texts, _ => DumpInfoAndResetAllUsageInfo("加载BeanList完成"));
            var isSame = IsV2Of(orgFile, rows);
            DumpInfoAndResetAllUsageInfo("序列化BeanList完成");
            return isSame;
        }
    }

    /// <summary>Whether a V3 file has all of the V2 file.</summary>
    public bool CheckBeanListV3(string orgFile, string fileV3) => IsV2Of(orgFile, LoadBeanListV3Verbose(fileV3));

    private bool IsV2Of(string file, List<BaseBean> rows) =>
        SerializeBeanList(rows, ReadBeanListEC(file)).Rows.AsSpan().SequenceEqual(file.ReadAllBytes());
}
