using System.Collections;

namespace KXProtoBuf;

/// <summary>A value that may come in a pooled box, if whoever gets it gives the box back.</summary>
public abstract class NumberSerializer<T> : ValueSerializer<T>, IProtoSerializer where T : unmanaged
{
    public bool IsKXBoxedProducer => MWPBConfig.EnableKXBoxProducer;

    public void CopyListAndDispose(IList dst, ref KXPooledList src) => src.AddKXBoxedAndDispose((List<T>)dst);
    public void CopyArrayAndDispose(Array dst, int offset, ref KXPooledList src) => src.CopyKXBoxedAndDispose((T[])dst, offset);
    public void FillArray(Array array, int index, ProtoReader reader, object? oldValue) => ((T[])array)[index] = ReadValue(reader);
    public void AppendList(IList list, ProtoReader reader, object? oldValue) => ((List<T>)list).Add(ReadValue(reader));

    public sealed override object? Read(object? value, ProtoReader reader)
    {
        if (reader.CanProduceKXBox)
            return Box(ReadValue(reader), reader.BoxedIntPool);
        reader.RunStatus.BoxedCount++;
        return base.Read(value, reader);
    }

    protected abstract KXBoxedInt Box(T value, KXBoxedIntPool pool);
}
