namespace MLib;

/// <summary>Counts who holds something, so that others can see whether it is free.</summary>
public sealed class KXInterlockedInt
{
    private readonly Releaser releaser;
    private int tag;

    public KXInterlockedInt() => releaser = new(this);

    public int Value => Volatile.Read(ref tag);
    public bool Locked => Value > 0;
    public bool Free => Value == 0;

    public int LockOne() => Interlocked.Increment(ref tag);

    public int ReleaseOne()
    {
        var left = Interlocked.Decrement(ref tag);
        return left >= 0 ? left : throw new Exception("MW编程错误，KXInterlockedInt释放过多");
    }

    /// <summary>Holds it until the end of a <c>using</c> block.</summary>
    public IDisposable AutoRelease
    {
        get
        {
            LockOne();
            return releaser;
        }
    }

    private sealed class Releaser(KXInterlockedInt owner) : IDisposable
    {
        public void Dispose() => owner.ReleaseOne();
    }
}
