namespace MLib;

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
