using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace MLib;

/// <summary>
/// A list of objects in a rented array. It is a handle: pass it by reference where it is changed, and dispose of one
/// copy only, once.
/// </summary>
public partial struct KXPooledList : IDisposable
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
}
