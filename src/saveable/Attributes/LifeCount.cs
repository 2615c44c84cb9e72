namespace KXFrameWork.SPojo;

/// <summary>How many objects of a class were made and disposed. Those that were only forgotten count as alive.</summary>
public sealed class LifeCount
{
    private int created, destroyed, noSubmit;

    public int Created => created;
    public int Destroyed => destroyed;
    public int Lived => created - destroyed;

    /// <summary>Of those made, the temporary ones.</summary>
    public int NoSubmit => noSubmit;

    internal void Add(bool temporary)
    {
        Interlocked.Increment(ref created);
        if (temporary)
            Interlocked.Increment(ref noSubmit);
    }

    internal void Sub() => Interlocked.Increment(ref destroyed);
}
