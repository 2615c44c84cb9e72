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
