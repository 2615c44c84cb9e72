using System.Collections;

namespace KXProtoBuf;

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
