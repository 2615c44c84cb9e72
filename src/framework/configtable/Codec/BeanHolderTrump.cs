using KXFrameWork.ConfigTable.Inner;
using MLib.Files;

namespace KXFrameWork.ConfigTable;

/// <summary>Holds the rows of a V4 file, and makes each of them when somebody asks for it first. It can't be updated.</summary>
public sealed class BeanHolderTrump : IBeanHolder
{
    private const string CopyOwner = "BeanHolderB";
    private const int CopySize = 65_536;

    private static readonly IKXLogger logger = KXLogManager.GetLogger("TrumpBH");
    private static readonly bool checkWhenSceneChanges = KXRuntimeOptions.Has("Log_CTStreamStatus_WhenSceneChange", false);

    private readonly CTContext ctc;
    private readonly Dictionary<Type, OneTypeBeanDict> tables = [];
    private readonly FileStreamHolder? file;
    private readonly EncodingType encoding;
    private StringInternLib? texts;
    private KXInternCollector? collector;

    private readonly object making = new();
    private readonly SimpleMemoryStream shared = new();

    // The tools write texts as this file has them while depth is above 0.
    private int depth;
    private (StringInternLib? Texts, KXInternCollector? Collector) before;

    /// <param name="stream">Stands at the beginning of the file, and stays open.</param>
    /// <param name="mapFile">One called like this gets the rows, and keeps them until somebody asks for them.</param>
    /// <param name="internStrIfNoStrList">Looks for repeated texts if the file has no list of them.</param>
    /// <param name="forceLoadToMemory">Keeps the rows in memory, and needs no file.</param>
    public BeanHolderTrump(
        CTContext ctc, Stream stream, string? mapFile, bool internStrIfNoStrList, bool countInternIf,
        Action<List<string>>? onInternStringLoaded, Action<List<PBTrump>>? onPbTrumpListLoaded, bool forceLoadToMemory)
    {
        if (mapFile.InVisible() && !forceLoadToMemory)
            throw new ArgumentNullException(nameof(mapFile));
        this.ctc = ctc;
        // Another holder, or another game, may be reading from a file of its own.
        mapFile = mapFile.Visible() ? FileStreamHolder.MakeName(mapFile) : null;
        (var strings, var index) = ctc.PBTools.LoadBeanListIndexV4(
            stream, internStrIfNoStrList, countInternIf, out collector, onInternStringLoaded, onPbTrumpListLoaded, out encoding);
        texts = strings is { Count: > 0 } ? new(strings, deserOnly: true) : null;
        var size = BlockHeads.ReadCount(stream);
        Mini.ThrowIfFalse(index.Sum(static one => one.TotalSize) == size, "PB缓冲区错误：长度不对");

        using (var map = mapFile.Visible() ? mapFile.OpenWriteStream() : null)
        {
            file = map is null ? null : new(mapFile!);
            var start = 0;
            foreach (var one in index)
            {
                var length = (int)one.TotalSize;
                var inMemory = forceLoadToMemory || one.CacheType == PBTrump.CacheTypeEnum.PreferLoadFromMemory;
                var buffer = inMemory ? ReadRows(stream, length, map) : null;
                if (!inMemory)
                    CopyRows(stream, length, map!);
                var type = ctc.DorrinContext.LoadTypeCached(one.Type ?? "") ?? throw new Exception("配置表找不到类型[{0}]".f0(one.Type));
                tables[type] = new(one, new(file, start, length, buffer));
                start += length;
            }
        }
        logger.Info("TrumpBeanHolder创建成功[{0}个类/{1:N0}个Bean] PBBuf大小[{2}] 存储到 [{3}]", index.Count, AllCount, size, mapFile);
        if (KXRuntimeOptions.Has("Trump_DumpIndex", false))
            logger.Success("TrumpBeanHolder的索引存储到 {0}", DumpIndex());
        ApplicationEventHub.onResumed += CheckStream;
        ApplicationEventHub.OnSceneChanged += OnSceneChanged;
    }

    public string Name => ctc.Name;
    public bool SupportUpdate => false;
    public Dictionary<Type, Dictionary<string, BaseBean>>? NewBeanDict => null;
    public bool LazyInitBind => true;
    public int TypeCount => tables.Count;
    public int AllCount => tables.Values.Sum(static one => one.AllCount);
    public int GetCount(Type type) => tables.GetValueOrDefault(type)?.AllCount ?? 0;

    public BaseBean? Get(Type type, string key) =>
        tables.TryGetValue(type, out var table) && table.Places.TryGetValue(key, out var place) ? GetOrMake(table, place, nameof(Get)) : null;

    public IEnumerable<BaseBean> GetAll(Type type)
    {
        if (!tables.TryGetValue(type, out var table))
            return BaseBean.EmptyIEnumable;
        MakeAll(table, nameof(GetAll));
        return table.Places.Values.Select(place => table.GetIfLoaded(place)!);
    }

    public IEnumerable<T> GetAll<T>() where T : BaseBean => GetAll(typeof(T)).Cast<T>();

    public KXPooledListT<T> GetAllEx<T>(string owner) where T : BaseBean
    {
        var list = KXPooledList.CreateWithInitCap<T>(owner, GetCount(typeof(T)));
        foreach (var bean in GetAll(typeof(T)))
            list.Add((T)bean);
        return list;
    }

    public T? Find<T>(object? state, Func<object?, T, bool> condition) where T : BaseBean =>
        GetAll<T>().FirstOrDefault(bean => condition(state, bean));

    public T? GetRandom<T>(Random random) where T : BaseBean =>
        GetCount(typeof(T)) is var count and > 0 ? GetAt<T>(random.Next(count)) : null;

    public T? GetAt<T>(int index) where T : BaseBean =>
        index >= 0 && index < GetCount(typeof(T)) && tables[typeof(T)] is var table
            ? (T)GetOrMake(table, table.Places.Values.ElementAt(index), nameof(GetRandom))
            : null;

    // Patches are applied before anybody reads.

    public bool TryRemove(Type type, string key)
    {
        lock (ctc.PBTools.SyncObj)
            return !tables.TryGetValue(type, out var table) || table.TryRemove(key);
    }

    public bool TryAdd(BaseBean bean) =>
        tables.GetOrAdd(bean.GetType(), static () => new(new(), new(null, 0, 0, []))).TryAdd(bean);

    public void Dispose()
    {
        ApplicationEventHub.onResumed -= CheckStream;
        ApplicationEventHub.OnSceneChanged -= OnSceneChanged;
        lock (making)
        {
            file?.Delete();
            tables.Clear();
            texts?.Dispose(keepStrList: false);
            texts = null;
            collector?.Dispose();
            collector = null;
        }
    }

    private static byte[] ReadRows(Stream stream, int length, Stream? map)
    {
        var rows = new byte[length];
        Mini.ThrowIfFalse(stream.ReadAtLeast(rows, length, throwOnEndOfStream: false) == length, "PB数据错误：缓冲区不足A");
        map?.Write(rows);
        return rows;
    }

    private static void CopyRows(Stream stream, int length, Stream map)
    {
        var buffer = KXByteBufferPool.Rent(CopyOwner, CopySize);
        try
        {
            while (length > 0)
            {
                var count = stream.Read(buffer, 0, Math.Min(length, buffer.Length));
                Mini.ThrowIfFalse(count > 0, "PB数据错误：缓冲区不足B");
                map.Write(buffer, 0, count);
                length -= count;
            }
        }
        finally
        {
            KXByteBufferPool.Return(CopyOwner, buffer, clear: true);
        }
    }

    // Rows are made under two locks, always in this order: the holder's, then that of the tools.

    private BaseBean GetOrMake(OneTypeBeanDict table, int place, string memo)
    {
        if (table.GetIfLoaded(place) is { } there)
            return there;
        lock (making)
            lock (ctc.PBTools.SyncObj)
            {
                if (table.GetIfLoaded(place) is null)
                    WithTextsOfFile(() => table.UseBytes(place, bytes => Make(table, place, bytes, memo)));
                return table.GetIfLoaded(place)!;
            }
    }

    private void MakeAll(OneTypeBeanDict table, string memo)
    {
        if (table.IsComplete)
            return;
        lock (making)
            lock (ctc.PBTools.SyncObj)
            {
                // What a row does while it is bound must not disturb the list.
                var asleep = table.Places.Values.Where(place => table.GetIfLoaded(place) is null).ToList();
                if (asleep.Count > 0)
                    WithTextsOfFile(() => table.UseAllBytes(all =>
                    {
                        foreach (var place in asleep)
                            if (table.GetIfLoaded(place) is null && table.GetRow(place) is var row)
                                Make(table, place, all.Slice(row.Start, row.Size), memo);
                    }));
                table.IsComplete = true;
            }
    }

    private void Make(OneTypeBeanDict table, int place, ArraySegment<byte> bytes, string memo)
    {
        shared.Reset(bytes.Array!, bytes.Offset, bytes.Count);
        var bean = ctc.PBTools.Deserialize<BaseBean>(shared, null) ?? throw new InvalidDataException("PB数据错误：没有Bean");
        if (logger.IsTraceEnabled)
            logger.Trace("{0} {1} {2}", memo, bean.GetType(), bean.PK);
        if (!ConfigTableBaicConfig.SkipInitBindDevOnly)
            bean.InitBind();
        table.SetLoaded(place, bean);
    }

    private void WithTextsOfFile(Action action)
    {
        var status = ctc.PBTools.RunStatus!;
        if (depth++ == 0)
        {
            before = (status.CurrentInternLib, status.InternCollectorWhenDeser);
            (status.CurrentInternLib, status.InternCollectorWhenDeser) = (texts, collector);
            ctc.PBTools.ReadTextsAs(encoding);
        }
        try
        {
            action();
        }
        finally
        {
            if (--depth == 0)
            {
                (status.CurrentInternLib, status.InternCollectorWhenDeser) = before;
                status.UseDefaultEncoding();
            }
        }
    }

    public long AllBufSize => tables.Values.Sum(static one => one.AllBufSize);
    public long LoadedBufSize => tables.Values.Sum(static one => one.LoadedBufSize);
    public long SleepBufSize => AllBufSize - LoadedBufSize;

    /// <summary>How much of the file was asked for, up to 1.</summary>
    public double LoadedPercent => AllBufSize == 0 ? 1 : (double)LoadedBufSize / AllBufSize;

    /// <summary>How much of each type was asked for.</summary>
    public string LazyInfo => "加载率{0:P2}\r\n{1}".f(LoadedPercent, tables.Select(static one => "{0},{1},{2},{3},{4},{5:P2}".f(
        one.Key, one.Value.Loaded, one.Value.AllCount, one.Value.LoadedBufSize, one.Value.AllBufSize, one.Value.LoadedPercent)).JoinByCRLF());

    /// <summary>Writes where each row lies, and gives the file.</summary>
    public string DumpIndex() => PlatformAware.InTemp("PBIndexes.txt").WriteAllTextF(tables
        .SelectMany(static one => one.Value.Places
            .Select(place => (place.Key, Row: one.Value.GetRow(place.Value)))
            .Select(static row => "\t{0,10} {1,5} {2}".f(row.Row.Start, row.Row.Size, row.Key))
            .Prepend(one.Key.GetSourceName()))
        .JoinByCRLF());

    public void LoadAllDevOnly()
    {
        var watch = KXStopWatch.StartNew();
        foreach (var table in tables.Values)
            MakeAll(table, "LoadAll");
        ctc.PBTools.DumpInfoAndResetAllUsageInfo("BeanHolderTrump.Beans 全部加载完成 {0:N3}秒".f(watch.Seconds));
        ReleaseTempBuffers();
    }

    /// <summary>Forgets the rows; the next read makes others.</summary>
    public void UnloadAllDevOnly()
    {
        lock (making)
            foreach (var table in tables.Values)
                table.Unload();
    }

    /// <summary>All rows, in the order of the file.</summary>
    public List<BaseBean> ToBeanListDevOnly()
    {
        LoadAllDevOnly();
        return [.. tables.Keys.SelectMany(GetAll)];
    }

    /// <summary>Closes the file until the next read.</summary>
    public void ReleaseTempBuffers()
    {
        lock (making)
            file?.Dispose();
    }

    /// <summary>Systems take files away from programs in the background. Lets go of one that can't be read any more.</summary>
    /// <param name="seconds">Spent there.</param>
    public void CheckStream(float seconds)
    {
        lock (making)
            file?.Check(seconds, logger);
    }

    private void OnSceneChanged(string scene)
    {
        if (checkWhenSceneChanges)
            CheckStream(0);
    }
}

/// <summary>A row, or where it lies among those of its type.</summary>
internal struct LazyBeanStruct
{
    /// <summary>Null until somebody asks for it.</summary>
    public BaseBean? Bean;

    public int Start;
    public int Size;
}
