using MLib.Files;

namespace KXFrameWork.ConfigTable;

// In a V4 file each row stands alone, so that it can be read when somebody asks for it. After the version come, each behind
// its length: repeated texts, if any; the index, an entry for each type; the rows.
public sealed partial class CTProtoBufTools
{
    /// <param name="inFile">V2.</param>
    /// <param name="useStrLib">Stores repeated texts once.</param>
    /// <param name="strListDumpFile">Gets these texts with their counts, for people.</param>
    public void UpgradeBeanListToV4(string inFile, string outFile, bool useStrLib, EncodingType ec, string? strListDumpFile)
    {
        lock (SyncObj)
        {
            var watch = KXStopWatch.StartNew();
            var (rows, texts) = useStrLib ? ReadCollecting(Read, strListDumpFile) : (Read(), null);
            using var file = outFile.OpenWriteStream();
            file.Write(BeanListFileHeadV4);
            var length = WriteWithLength(file, () =>
            {
                if (texts is not null)
                    SerializeBySmartStr(texts, file, ec, null, null);
            });
            if (texts is not null)
                DumpInfoAndResetAllUsageInfo("PBTrump字符串库存储完成[{0:N0}个/{1:N0}字节 {2:N3}秒]".f(texts.Count, length, watch.Seconds));
            SaveAsPBTrump(rows, file, texts, ec);

            List<BaseBean> Read()
            {
                var all = DeserializeBeanList(inFile, null, read =>
                    DumpInfoAndResetAllUsageInfo("加载BeanListV2完成[{0:N0}个 {1:N3}秒]".f(read.Count, watch.Seconds)));
                watch.Restart();
                // The index has the keys once more.
                if (Model.RunStatus.InternCollectorWhenDeser is { } collector)
                {
                    foreach (var bean in all)
                        collector.Intern(bean.PK);
                    DumpInfoAndResetAllUsageInfo("BaseBean.PK序列化反序列化完成[{0:N0}个 {1:N3}秒]".f(all.Count, watch.Seconds));
                }
                return all;
            }
        }
    }

    /// <summary>Writes the index and the rows.</summary>
    public void SaveAsPBTrump(List<BaseBean> beans, Stream stream, List<string>? internStrArray, EncodingType ec)
    {
        List<PBTrump> index = [];
        var watch = KXStopWatch.StartNew();
        var length = WriteWithLength(stream, () => SerializeBySmartStr(
            () => index = Convert2PBTrump(beans), stream, ec, internStrArray,
            () => DumpInfoAndResetAllUsageInfo("PBTrump序列化完成[{0:N3}秒]".f(watch.Seconds))));
        var size = index.Sum(static one => (long)one.PBBuffer!.Length);
        stream.WriteIntG(checked((int)size));
        foreach (var one in index)
            stream.Write(one.PBBuffer!);
        if (!logger.IsDebugEnabled)
            return;
        logger.Debug("MaxBeanSize={0:N0}", index.Select(static one => one.MaxSize).DefaultIfEmpty().Max());
        logger.Debug("PBTrump头[{0:N0}] 数据[{1:N0}]", length, size);
        logger.Debug(index.Select(static one => "{0,10:N0}\t{1}".f0(one.PBBuffer!.Length, one.Type))
            .Order(StringComparer.Ordinal).JoinByCRLF());
    }

    /// <summary>An entry for each type, in the order of their first rows. Texts take the form that the model writes just now.</summary>
    public List<PBTrump> Convert2PBTrump(List<BaseBean> beans) =>
        [.. beans.GroupBy(static bean => bean.GetType()).Select(rows => SaveBeanListAsPBTrumpSingleType([.. rows]))];

    public PBTrump SaveBeanListAsPBTrumpSingleType(List<BaseBean> beans)
    {
        using var rows = new KXPooledMemStream(nameof(PBTrump));
        var sizes = new List<int>(beans.Count);
        foreach (var bean in beans)
        {
            var start = rows.Position;
            Model.Serialize(rows, bean);
            sizes.Add((int)(rows.Position - start));
        }
        var entry = new PBTrump
        {
            Type = beans[0].GetType().FullName,
            PKs = [.. beans.Select(static bean => bean.PK)],
            SizeBuffer = PBTrump.FromIntList(sizes),
            PBBuffer = rows.ToArray(),
        };
        entry.InitBind();
        return entry;
    }

    /// <summary>Leaves the stream where the length of the rows stands.</summary>
    /// <param name="internStrIfNoStrList">Looks for repeated texts if the file has no list of them.</param>
    /// <param name="countInternIf">Counts them, too.</param>
    /// <param name="internCollector">What looks for them, for the rows.</param>
    /// <param name="ec">How the texts of the rows are written.</param>
    public (List<string>? Texts, List<PBTrump> Index) LoadBeanListIndexV4(
        Stream stream, bool internStrIfNoStrList, bool countInternIf, out KXInternCollector? internCollector,
        Action<List<string>>? strLoaded, Action<List<PBTrump>>? beforeUnlock, out EncodingType ec)
    {
        if (!BlockHeads.Read(stream).AsSpan().SequenceEqual(BeanListFileHeadV4))
            throw new Exception("流格式不符合[BeanListFileHeadV4]");
        lock (SyncObj)
        {
            AutoResetIf();
            using var interning = new InternScope(Model.RunStatus);
            var texts = ReadTextsIf(stream, strLoaded);
            internCollector = Model.RunStatus.InternCollectorWhenDeser =
                texts is null && internStrIfNoStrList ? new() { EnableCount = countInternIf } : null;
            ResetUsageInfo();
            var index = DeserializeListBySmartStr(stream.Left(BlockHeads.ReadCount(stream)), texts, beforeUnlock, out ec);
            index.ForEach(static one => one.InitBind());
            return (texts, index);
        }
    }

    /// <summary>Rows that are read when somebody asks for them.</summary>
    /// <param name="dumpFile">Keeps them until then.</param>
    /// <param name="forceLoadToMemory">Keeps them in memory instead; needs no file.</param>
    public BeanHolderTrump LoadBeanListV4(
        string file, string? dumpFile, bool internStrIfNoStrList, Action<List<string>>? onInternStringLoaded,
        Action<List<PBTrump>>? onPbTrumpListLoaded, bool forceLoadToMemory)
    {
        using var stream = file.OpenReadStream();
        return new(ctc, stream, dumpFile, internStrIfNoStrList, false, onInternStringLoaded, onPbTrumpListLoaded, forceLoadToMemory);
    }

    /// <inheritdoc cref="LoadBeanListV4"/>
    public BeanHolderTrump LoadBeanListV4Silent(string file, string? dumpFile, bool internStrIfNoStrList, bool forceLoadToMemory) =>
        LoadBeanListV4(file, dumpFile, internStrIfNoStrList, null, null, forceLoadToMemory);

    /// <param name="keyInternFile">Gets the repeated texts of the index with their counts, for people.</param>
    /// <inheritdoc cref="LoadBeanListV4"/>
    public BeanHolderTrump LoadBeanListV4Verbose(
        Stream stream, string? dumpFile, bool internStrIfNoStrList, string? keyInternFile, bool forceLoadToMemory)
    {
        var watch = KXStopWatch.StartNew();
        return new(
            ctc, stream, dumpFile, internStrIfNoStrList, countInternIf: true,
            texts =>
            {
                DumpInfoAndResetAllUsageInfo("加载V4字符串库完成[{0}个 {1:N3}秒]".f(texts.Count, watch.Seconds));
                watch.Restart();
            },
            index =>
            {
                if (keyInternFile.Visible())
                    Model.RunStatus.DumpIntern(keyInternFile, createList: false, out _);
                DumpInfoAndResetAllUsageInfo("加载PBTump列表完成[{0}个 {1:N3}秒]".f(index.Count, watch.Seconds));
            },
            forceLoadToMemory);
    }

    /// <inheritdoc cref="LoadBeanListV4Verbose(Stream, string, bool, string, bool)"/>
    public BeanHolderTrump LoadBeanListV4Verbose(
        string file, string? dumpFile, bool internStrIfNoStrList, string? keyInternFile, bool forceLoadToMemory)
    {
        using var stream = file.OpenReadStream();
        return LoadBeanListV4Verbose(stream, dumpFile, internStrIfNoStrList, keyInternFile, forceLoadToMemory);
    }

    /// <summary>Whether a V4 file has all of the V2 file.</summary>
    public bool CheckBeanListV4(string orgFile, string v4File)
    {
        using var rows = LoadBeanListV4Verbose(v4File, null, false, null, forceLoadToMemory: true);
        return IsV2Of(orgFile, rows.ToBeanListDevOnly());
    }
}

/// <summary>How the program loads a V4 file at boot.</summary>
public static class CTV4DefaultLoadArgs
{
    /// <summary>Keeps the rows that nobody has asked for yet.</summary>
    public static string DumpFile { get; set; } = PlatformAware.InTemp("CTV4Dump.bin");

    /// <summary>Looks for repeated texts if the file has no list of them.</summary>
    public static bool InternStrIfNoStrList { get; set; }

    /// <summary>Keeps the rows in memory instead.</summary>
    public static bool ForceLoadToMemory { get; set; }
}
