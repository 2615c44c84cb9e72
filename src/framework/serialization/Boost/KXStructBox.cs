using System.Collections;

namespace KXProtoBuf;

/// <summary>A struct on its way through generated accessors. They read and change it in place.</summary>
public class KXStructBox<T> : IKXBoxed, IDisposable where T : struct
{
    private readonly KXStructBoxPool<T> pool;

    /// <summary>The pool has it; nobody else may use it.</summary>
    internal bool IsIdle;

    public T Value;

    protected internal KXStructBox(KXStructBoxPool<T> pool) => this.pool = pool;

    public object DeBox() => Take();
    public void AppendList(IList list) => pool.AppendList(list, this);
    public void Dispose() => pool.TakeBack(this);

    /// <summary>The value; the box goes back.</summary>
    public T Take()
    {
        var value = Value;
        Dispose();
        return value;
    }
}

/// <inheritdoc/>
public class KXStructBoxPool<T>(string owner) : KXPoolAbstract2(owner) where T : struct
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger("ProtoBuf");

    [ThreadStatic] private static KXStructBox<T>? spare;

    public KXStructBox<T> Spawn(T value = default)
    {
        KXStructBox<T> box;
        lock (SyncObj)
        {
            box = (KXStructBox<T>?)TrySpawn() ?? NewBox();
            box.IsIdle = false;
        }
        box.Value = value;
        return box;
    }

    public override void CopyListAndDispose(IList dst, ref KXPooledList src)
    {
        for (var i = 0; i < src.Length; i++)
            Add(dst, src[i]!);
        src.Dispose();
    }

    public override void CopyArrayAndDispose(Array dst, int offset, ref KXPooledList src)
    {
        for (var i = 0; i < src.Length; i++)
            ((T[])dst)[offset + i] = Take(src[i]!);
        src.Dispose();
    }

    public override void FillArray(Array array, int index, object boxed)
    {
        FullCollectionSize++;
        ((T[])array)[index] = Take(boxed);
    }

    public override void AppendList(IList list, object boxed)
    {
        FullCollectionSize++;
        Add(list, boxed);
    }

    protected virtual KXStructBox<T> NewBox() => new(this);

    /// <summary>Has the node add to a value, in a box that the thread keeps: to share boxes costs more than a short message.</summary>
    internal T Read(T value, IProtoSerializer node, ProtoReader reader)
    {
        var box = spare ?? NewBox();
        // There may be others of the type in the value.
        spare = null;
        box.Value = value;
        node.Read(box, reader);
        value = box.Value;
        box.Value = default;
        spare = box;
        return value;
    }

    internal void TakeBack(KXStructBox<T> box)
    {
        lock (SyncObj)
            if (!box.IsIdle)
            {
                box.IsIdle = true;
                box.Value = default;
                Return(box);
                return;
            }
        // In the pool twice, it would get two users, whose messages would mix.
        logger.Error("MW编程错误：[{0}]的盒子重复归还", Owner);
    }

    private static T Take(object boxed) => ((KXStructBox<T>)boxed).Take();

    private static void Add(IList list, object boxed)
    {
        if (list is IList<T> typed)
            typed.Add(Take(boxed));
        else
            list.Add(Take(boxed));
    }
}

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

/// <summary>A struct in a box that is used again. Whoever gets one takes the value out once, which gives the box back.</summary>
public interface IKXBoxed
{
    /// <summary>The value in an ordinary box.</summary>
    object DeBox();

    /// <param name="list">A list of that struct.</param>
    void AppendList(IList list);
}

/// <summary>Moves values out of pooled boxes into collections of their type, and gives the boxes back.</summary>
public interface IBoxedCollectionCopy
{
    void CopyListAndDispose(IList dst, ref KXPooledList src);
    void CopyArrayAndDispose(Array dst, int offset, ref KXPooledList src);
    void FillArray(Array array, int index, object boxed);
    void AppendList(IList list, object boxed);
}
