namespace MLib;

/// <summary>Numbers the objects of a class, from 0: the class asks with itself as T.</summary>
public static class SeqHelper<T>
{
    private static int used;

    public static int NextSeq => Interlocked.Increment(ref used) - 1;
}
