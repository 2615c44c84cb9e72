using System.Collections;

namespace KXProtoBuf;

/// <summary>Moves values out of pooled boxes into collections of their type, and gives the boxes back.</summary>
public interface IBoxedCollectionCopy
{
    void CopyListAndDispose(IList dst, ref KXPooledList src);
    void CopyArrayAndDispose(Array dst, int offset, ref KXPooledList src);
    void FillArray(Array array, int index, object boxed);
    void AppendList(IList list, object boxed);
}
