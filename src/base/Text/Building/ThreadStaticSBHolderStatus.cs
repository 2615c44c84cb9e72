namespace MLib;

/// <summary>Counts the builders of all <see cref="ThreadStaticSBHolder{T}"/>, and what was built in them again.</summary>
public static class ThreadStaticSBHolderStatus
{
    private static readonly HashSet<string> types = [];
    private static int alive, made, gone, used;
    private static long saved;

    public static string Info
    {
        get
        {
            int kinds;
            lock (types)
                kinds = types.Count;
            return "{0}种|{1,3}个|{2,3}增|{3,3}减|{4,4}用|{5,7}省".f(kinds, alive, made, gone, used, saved.ToMBKBB());
        }
    }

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
            made = gone = used = 0;
            saved = 0;
        }
    }

    internal static void NewSB<T>()
    {
        lock (types)
        {
            types.Add(typeof(T).ToString());
            alive++;
            made++;
        }
    }

    internal static void DelSB<T>()
    {
        lock (types)
        {
            alive--;
            gone++;
        }
    }

    /// <param name="length">Of the text that the builder held from its last use.</param>
    internal static void Used(int length)
    {
        Interlocked.Increment(ref used);
        Interlocked.Add(ref saved, length);
    }
}
