using System.Collections;

namespace KXProtoBuf;

/// <summary>The boxes of one type of structs. Threads share them.</summary>
public abstract class KXPoolAbstract2(string owner) : KXPoolAbstract(owner, InitCapacity, MaxCapacity), IBoxedCollectionCopy
{
    private const int InitCapacity = 8;
    private const int MaxCapacity = 1024;

    /// <summary>How many values were put into collections one at a time.</summary>
    public int FullCollectionSize { get; protected set; }

    public new void Reset()
    {
        lock (SyncObj)
        {
            base.Reset();
            FullCollectionSize = 0;
        }
    }

    public new void ResetBuffer()
    {
        lock (SyncObj)
            base.ResetBuffer();
    }

    public abstract void CopyListAndDispose(IList dst, ref KXPooledList src);
    public abstract void CopyArrayAndDispose(Array dst, int offset, ref KXPooledList src);
    public abstract void FillArray(Array array, int index, object boxed);
    public abstract void AppendList(IList list, object boxed);
}
