namespace KXFrameWork.ConfigTable;

/// <summary>
/// The rows of one type in a V4 file. Whoever changes something holds the holder's lock; reading a row that is there takes
/// none.
/// </summary>
internal sealed class OneTypeBeanDict
{
    private readonly Dictionary<string, int> places;
    private readonly BufferLoaderSaver buffer;
    private LazyBeanStruct[] rows;
    private volatile bool isComplete;

    public OneTypeBeanDict(PBTrump index, BufferLoaderSaver buffer)
    {
        this.buffer = buffer;
        places = new(index.PKs.Length);
        rows = new LazyBeanStruct[index.PKs.Length];
        var start = 0;
        for (var i = 0; i < rows.Length; i++)
        {
            rows[i] = new() { Start = start, Size = index.Size(i) };
            start += rows[i].Size;
            places[index.PKs[i]] = i;
        }
    }

    public int Loaded { get; private set; }
    public long LoadedBufSize { get; private set; }
    public int AllCount => places.Count;
    public int Sleep => AllCount - Loaded;
    public long AllBufSize => buffer.BufferSize;
    public long SleepBufSize => AllBufSize - LoadedBufSize;
    public double LoadedPercent => AllBufSize == 0 ? 1 : (double)LoadedBufSize / AllBufSize;

    /// <summary>All rows are there.</summary>
    public bool IsComplete { get => isComplete; set => isComplete = value; }

    /// <summary>The keys, with the places of their rows.</summary>
    public Dictionary<string, int> Places => places;

    public BaseBean? GetIfLoaded(int place) => Volatile.Read(ref rows[place].Bean);
    public LazyBeanStruct GetRow(int place) => rows[place];

    public void UseBytes(int place, Action<ArraySegment<byte>> use) => buffer.Use(rows[place].Start, rows[place].Size, use);
    public void UseAllBytes(Action<ArraySegment<byte>> use) => buffer.Use(0, buffer.BufferSize, use);

    public void SetLoaded(int place, BaseBean bean)
    {
        Loaded++;
        LoadedBufSize += rows[place].Size;
        Volatile.Write(ref rows[place].Bean, bean);
    }

    public void Unload()
    {
        // Those that were added don't come from the file.
        foreach (ref var one in rows.AsSpan())
            if (one.Size > 0)
                one.Bean = null;
        Loaded = 0;
        LoadedBufSize = 0;
        IsComplete = false;
    }

    /// <summary>True when there was nothing to remove.</summary>
    public bool TryRemove(string key) => !places.Remove(key);

    /// <summary>True when it replaced a row.</summary>
    public bool TryAdd(BaseBean bean)
    {
        var isKnown = places.ContainsKey(bean.PK);
        Array.Resize(ref rows, rows.Length + 1);
        rows[^1].Bean = bean;
        places[bean.PK] = rows.Length - 1;
        return isKnown;
    }
}
