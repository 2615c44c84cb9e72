using MLib.Files;

namespace KXFrameWork.ConfigTable;

/// <summary>Holds the rows of a V4 file, and makes each of them when somebody asks for it first. It can't be updated.</summary>
public sealed partial class BeanHolderTrump : IBeanHolder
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
}
