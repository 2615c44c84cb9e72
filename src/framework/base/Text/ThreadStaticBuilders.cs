using System.Globalization;
using System.Text;

namespace MLib;

/// <summary>
/// A text writer for each thread, so that building a short text allocates only that text. Each
/// <see cref="Allocate"/> is followed by one <see cref="ReturnAndFree"/> or <see cref="Free"/> on the same thread;
/// what is taken meanwhile is another writer.
/// </summary>
public static class StringWriterThreadStatic
{
    [ThreadStatic] private static StringWriter? cache;

    /// <summary>Approximate: threads count without a lock.</summary>
    public static int CreateCount { get; private set; }

    public static int UseCount { get; private set; }

    /// <summary>The room of this thread's writer in characters.</summary>
    public static int CacheSize
    {
        get
        {
            var writer = Allocate();
            Free(writer);
            return writer.GetStringBuilder().Capacity;
        }
    }

    public static StringWriter Allocate()
    {
        UseCount++;
        if (cache is not { } writer)
        {
            CreateCount++;
            return new StringWriter(new StringBuilder(512), CultureInfo.InvariantCulture);
        }
        cache = null;
        writer.GetStringBuilder().Clear();
        return writer;
    }

    public static string ReturnAndFree(StringWriter writer)
    {
        var text = writer.ToString();
        cache = writer;
        return text;
    }

    public static void Free(StringWriter writer) => cache = writer;
}

/// <summary>As <see cref="StringWriterThreadStatic"/>, with a plain builder.</summary>
public static class StringBuilderThreadStatic
{
    [ThreadStatic] private static StringBuilder? cache;

    public static StringBuilder Allocate()
    {
        if (cache is not { } sb)
            return new StringBuilder();
        cache = null;
        return sb.Clear();
    }

    public static string ReturnAndFree(StringBuilder sb)
    {
        var text = sb.ToString();
        cache = sb;
        return text;
    }

    public static void Free(StringBuilder sb) => cache = sb;
}

/// <summary>A builder for each thread and each place in the code, which names itself by a type of its own.</summary>
public static class ThreadStaticSBHolder<T>
{
    [ThreadStatic] private static StringBuilderWrapper? wrapper;

    /// <summary>Empty; it is this place's until it asks again.</summary>
    public static StringBuilder SB
    {
        get
        {
            var sb = (wrapper ??= new()).SB;
            ThreadStaticSBHolderStatus.Used(sb.Length);
            return sb.Clear();
        }
    }

    /// <summary>Goes with its thread, and tells so.</summary>
    private sealed class StringBuilderWrapper
    {
        public readonly StringBuilder SB = new();

        public StringBuilderWrapper() => ThreadStaticSBHolderStatus.NewSB<T>();
        ~StringBuilderWrapper() => ThreadStaticSBHolderStatus.DelSB<T>();
    }
}

/// <summary>Counts the builders of all <see cref="ThreadStaticSBHolder{T}"/>, and what was built in them again.</summary>
public static class ThreadStaticSBHolderStatus
{
    private static readonly HashSet<string> types = [];
    private static int used;
    private static long saved;

    /// <summary>Builders that are alive.</summary>
    public static int SBCount { get; private set; }

    /// <summary>Places in the code that have one.</summary>
    public static int SBTypeCount { get; private set; }

    // Since the last reset.

    public static int SBNewCount { get; private set; }
    public static int SBDelCount { get; private set; }
    public static int SBUsedCount => Volatile.Read(ref used);

    /// <summary>Characters for which no new memory was needed.</summary>
    public static long SBSavedMemory => Volatile.Read(ref saved);

    public static string Info => "{0}种|{1,3}个|{2,3}增|{3,3}减|{4,4}用|{5,7}省".f(
        SBTypeCount, SBCount, SBNewCount, SBDelCount, SBUsedCount, SBSavedMemory.ToMBKBB());

    public static string GetInfoAndReset()
    {
        var info = Info;
        ResetCounters();
        return info;
    }

    /// <summary>How many builders there are stays.</summary>
    public static void ResetCounters()
    {
        lock (types)
        {
            SBNewCount = SBDelCount = used = 0;
            saved = 0;
        }
    }

    internal static void NewSB<T>()
    {
        lock (types)
        {
            types.Add(typeof(T).ToString());
            SBTypeCount = types.Count;
            SBCount++;
            SBNewCount++;
        }
    }

    internal static void DelSB<T>()
    {
        lock (types)
        {
            SBCount--;
            SBDelCount++;
        }
    }

    /// <param name="length">Of the text that the builder held from its last use.</param>
    internal static void Used(int length)
    {
        Interlocked.Increment(ref used);
        Interlocked.Add(ref saved, length);
    }
}
