namespace MLib;

/// <summary>Lets one in at a time and makes nobody wait.</summary>
public sealed class KXInterlockedBool
{
    private int tag;

    public bool TryEnter() => Interlocked.CompareExchange(ref tag, 1, 0) == 0;
    public void Exit() => Volatile.Write(ref tag, 0);

    /// <summary>Holds the flag until the end of a <c>using</c> block.</summary>
    /// <param name="onFail">Throws; it runs when somebody else is in.</param>
    public InterlockedBoolStrict Strict(Action onFail)
    {
        if (!TryEnter())
            onFail();
        return new(this);
    }
}

/// <summary>One such flag for each type.</summary>
public static class KXInterlockedBool<T>
{
    private static readonly KXInterlockedBool flag = new();

    public static bool TryEnter() => flag.TryEnter();
    public static void Exit() => flag.Exit();
}
