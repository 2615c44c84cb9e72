using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace MLib;

/// <summary>
/// A list of objects in a rented array. It is a handle: pass it by reference where it is changed, and dispose of one
/// copy only, once.
/// </summary>
public struct KXPooledList : IDisposable
{
    private const int FirstCap = 8;

    /// <summary>Counts all lists of the process.</summary>
    public static readonly IKXCounter Counter = new DefaultKXCounter();

    /// <summary>Who holds the array, as <see cref="KXBufferPool{T}"/> counts it.</summary>
    public readonly string Owner;

    private readonly IKXCounter? counter;
    private object?[]? buffer;
    private int length;
    private bool alive;

    /// <param name="cap">With 0 the list has no array until the first item comes.</param>
    public KXPooledList(string owner, int cap, IKXCounter? counter = null)
    {
        Owner = owner;
        this.counter = counter;
        buffer = cap < 1 ? null : KXObjBufferPool.Rent(owner, cap);
        alive = true;
        Counter.Inc();
        counter?.Inc();
    }

    public KXPooledList(string owner, ICollection items) : this(owner, items.Count) => AddRange(items);

    public readonly int Length => length;
    public readonly int Count => length;
    public readonly int Cap => buffer?.Length ?? 0;
    public readonly bool Null => buffer is null;
    public readonly bool Alive => alive;
    public readonly IKXCounter? MyCounter => counter;

    /// <summary>The array itself, which is longer than the list; the next item can replace it.</summary>
    public readonly object?[]? BufferAdv => buffer;

    internal readonly Span<object?> Items => new(buffer, 0, length);

    public readonly object? this[int i]
    {
        get => Items[Checked(i)];
        set => Items[Checked(i)] = value;
    }

    public readonly T At<T>(int i) => (T)this[i]!;

    /// <summary>The items are asked whether they equal this one.</summary>
    public readonly bool Contains(object? o)
    {
        foreach (var one in Items)
            if (o is null ? one is null : one is not null && one.Equals(o))
                return true;
        return false;
    }

    public void Append(object? obj)
    {
        Mini.ThrowIfFalse(alive, "MW编程错误：KXPooledList已经销毁");
        if (buffer is null || length == buffer.Length)
            Grow();
        buffer[length++] = obj;
        counter?.NewSize(length);
        Counter.NewSize(length);
    }

    public void Add(object? obj) => Append(obj);
    public void Enqueue(object? obj) => Append(obj);

    public void AddRange(IEnumerable? items)
    {
        if (items is null)
            return;
        foreach (var one in items)
            Append(one);
    }

    public void AddRange<T>(List<T>? list)
    {
        if (list is null)
            return;
        foreach (var one in list)
            Append(one);
    }

    public void RemoveAt(int index)
    {
        var behind = Items[Checked(index)..];
        behind[1..].CopyTo(behind);
        behind[^1] = null;
        length--;
    }

    /// <summary>Null when there is none.</summary>
    public object? TryPopLast()
    {
        if (length == 0)
            return null;
        ref var slot = ref buffer![--length];
        var last = slot;
        slot = null;
        return last;
    }

    /// <summary>Takes the last item, not the first.</summary>
    public object? Dequeue()
    {
        Mini.ThrowIfFalse(length > 0, "程序编写错误，KXPooledList里面没有内容");
        return TryPopLast();
    }

    public void Clear()
    {
        Items.Clear();
        length = 0;
    }

    public void Dispose()
    {
        Mini.ThrowIfFalse(alive, "MW编程错误 KXPooledList二次释放");
        alive = false;
        Counter.Dec();
        counter?.Dec();
        ReturnBuffer();
        length = 0;
    }

    public void DisposeIf()
    {
        if (alive)
            Dispose();
    }

    public static KXPooledList CombineAndDispose(string owner, ref KXPooledList l0, ref KXPooledList l1)
    {
        var all = new KXPooledList(owner, l0.length + l1.length);
        all.AppendRange(l0.Items);
        all.AppendRange(l1.Items);
        l0.Dispose();
        l1.Dispose();
        return all;
    }

    [MemberNotNull(nameof(buffer))]
    private void Grow()
    {
        var larger = KXObjBufferPool.Rent(Owner, Math.Max(length * 2, FirstCap));
        Items.CopyTo(larger);
        ReturnBuffer();
        buffer = larger;
    }

    /// <summary>Only the items have to be cleared away: slots behind them are always empty.</summary>
    private void ReturnBuffer()
    {
        if (buffer is null)
            return;
        Items.Clear();
        KXObjBufferPool.Return(Owner, ref buffer, clear: false);
    }

    private readonly int Checked(int i) =>
        i < length ? i : throw new ArgumentException($"KXPooledList长度错误[{i}>={length}]");

    public static KXPooledList CreateEmpty(string owner) => new(owner, 0);
    public static KXPooledList CreateWithInitCap(string owner, int cap) => new(owner, cap);

    public static KXPooledList Create1Item(string owner, object? obj) => CreateItems(owner, obj);
    public static KXPooledList Create2Items(string owner, object? obj0, object? obj1) => CreateItems(owner, obj0, obj1);

    public static KXPooledList CreateItems(string owner, params ReadOnlySpan<object?> items)
    {
        var list = new KXPooledList(owner, items.Length);
        list.AppendRange(items);
        return list;
    }

    public static KXPooledListT<T> Create<T>(string owner) => CreateEmpty<T>(owner);
    public static KXPooledListT<T> CreateEmpty<T>(string owner) => CreateEmpty(owner).Cast<T>();
    public static KXPooledListT<T> CreateWithInitCap<T>(string owner, int cap) => new KXPooledList(owner, cap).Cast<T>();

    public static KXPooledListT<T> CreateFromList<T>(string owner, List<T> list)
    {
        var pooled = new KXPooledList(owner, list.Count);
        pooled.AddRange(list);
        return pooled.Cast<T>();
    }

    public static KXPooledListT<T> CombineAndDispose<T>(
        string owner, ref KXPooledListT<T> l0, ref KXPooledListT<T> l1) =>
        CombineAndDispose(owner, ref l0.TheList, ref l1.TheList).Cast<T>();

    /// <summary>From then on only the typed list is used.</summary>
    public readonly KXPooledListT<T> Cast<T>() => new() { TheList = this };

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

    /// <summary>Enumerating this to the end disposes of the list: do so once, and leave the list alone afterwards.</summary>
    public readonly EnumHelper EnumAndDispose => new(this);

    public readonly Enum GetEnumerator() => new(this, disposeAfterEnd: false);

    public readonly struct EnumHelper(KXPooledList list)
    {
        public Enum GetEnumerator() => new(list, disposeAfterEnd: true);
    }

    public struct Enum(KXPooledList list, bool disposeAfterEnd)
    {
        private int index = -1;

        public readonly object? Current => list[index];

        public bool MoveNext()
        {
            if (++index < list.length)
                return true;
            if (disposeAfterEnd)
                list.DisposeIf();
            return false;
        }
    }
}

public static class KXPooledListExt
{
    public static void AppendRange(this ref KXPooledList pl, ReadOnlySpan<object?> items)
    {
        foreach (var one in items)
            pl.Append(one);
    }

    public static void AppendRange(this ref KXPooledList pl, ReadOnlyMemory<object?> items) => pl.AppendRange(items.Span);

    /// <summary>The items in place, until the list grows or is disposed of.</summary>
    public static ReadOnlySpan<object?> AsSpan(this in KXPooledList pl) => pl.Items;

    /// <inheritdoc cref="AsSpan(in KXPooledList)"/>
    public static ReadOnlyMemory<object?> AsMemory(this in KXPooledList pl) => new(pl.BufferAdv, 0, pl.Length);

    /// <summary>All bytes of the stream in place, until it grows or gives its array away.</summary>
    public static ReadOnlySpan<byte> AsSpan(this KXPooledMemStream ms) => new(ms.BufferAdvOnly, 0, (int)ms.Length);

    /// <inheritdoc cref="AsSpan(KXPooledMemStream)"/>
    public static ReadOnlyMemory<byte> AsMemory(this KXPooledMemStream ms) => new(ms.BufferAdvOnly, 0, (int)ms.Length);
}
