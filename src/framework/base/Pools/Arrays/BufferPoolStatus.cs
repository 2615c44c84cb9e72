namespace MLib;

/// <summary>
/// What the cache of large arrays did. Threads count without a lock, so the numbers are close, not exact; sums may wrap.
/// </summary>
public abstract class BufferPoolStatus<T>
{
    /// <summary>The largest request, and the largest array handed out, whoever served it.</summary>
    public static int MaxNeedSize { get; private set; }
    public static int MaxProvideSize { get; private set; }

    public static int NewCount { get; internal set; }
    public static int NewSize { get; internal set; }
    public static int ServiceCount { get; internal set; }
    public static int ServiceSize { get; internal set; }
    public static int ReturnCount { get; internal set; }
    public static int ReturnSize { get; internal set; }

    /// <summary>Taken by the garbage collector.</summary>
    public static int LostCount { get; internal set; }
    public static int LostSize { get; internal set; }

    /// <summary>Pushed out by others, or flushed.</summary>
    public static int ThrowCount { get; internal set; }
    public static int ThrowSize { get; internal set; }

    /// <summary>Flushes so far; a reset is one, too.</summary>
    public static int Seq { get; internal set; }

    public static string OrgPoolInfo =>
        $"巨型Pool<{typeof(T).Name}>#{Seq} [现有({BufferPool<T>.DumpStatus(false)}) 新建({NewCount:N0}/{NewSize:N0}) "
        + $"服务({ServiceCount:N0}/{ServiceSize:N0}) 归还({ReturnCount:N0}/{ReturnSize:N0}) "
        + $"失效({LostCount:N0}/{LostSize:N0}) 丢弃({ThrowCount:N0}/{ThrowSize:N0})]";

    public static string DumpBufStatus() => BufferPool<T>.DumpStatus(true);
    public static void CheckOrgPool() => BufferPool<T>.CheckStatus();

    public static void ResetOrgPoolAndCounters()
    {
        BufferPool<T>.Flush();
        MaxNeedSize = MaxProvideSize = 0;
        NewCount = NewSize = ServiceCount = ServiceSize = ReturnCount = ReturnSize = 0;
        LostCount = LostSize = ThrowCount = ThrowSize = 0;
    }

    internal static void Rented(int needed, int provided)
    {
        if (MaxNeedSize < needed)
            MaxNeedSize = needed;
        if (MaxProvideSize < provided)
            MaxProvideSize = provided;
    }
}
