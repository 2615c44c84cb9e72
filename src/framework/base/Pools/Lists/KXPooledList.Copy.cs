namespace MLib;

public partial struct KXPooledList
{
    public readonly List<object?> ToList() => [.. Items];
    public readonly List<T> ToList<T>() => [.. ToArray<T>()];

    public readonly T[] ToArray<T>()
    {
        var array = new T[length];
        CopyTo(array, 0);
        return array;
    }

    /// <summary>An item that is no such thing is an invalid cast.</summary>
    public readonly void CopyTo(Array dst, int offset)
    {
        if (length > 0)
            Array.Copy(buffer!, 0, dst, offset, length);
    }

    public List<object?> ToListAndDispose()
    {
        var list = ToList();
        Dispose();
        return list;
    }

    public List<T> ToListAndDispose<T>()
    {
        var list = ToList<T>();
        Dispose();
        return list;
    }

    public T[] ToArrayAndDispose<T>()
    {
        var array = ToArray<T>();
        Dispose();
        return array;
    }

    public void CopyToAndDispose(Array dst, int offset)
    {
        CopyTo(dst, offset);
        Dispose();
    }

    /// <summary>For a list of <see cref="KXBoxedInt"/>: their numbers; the boxes go back to their pools.</summary>
    public void AddKXBoxedAndDispose<T>(List<T> dst) where T : unmanaged
    {
        foreach (var one in Items)
            dst.Add((one as KXBoxedInt)!.CastAndReturn<T>());
        Dispose();
    }

    /// <inheritdoc cref="AddKXBoxedAndDispose{T}"/>
    public void CopyKXBoxedAndDispose<T>(T[] dst, int offset) where T : unmanaged
    {
        foreach (var one in Items)
            dst[offset++] = (one as KXBoxedInt)!.CastAndReturn<T>();
        Dispose();
    }
}
