namespace MLib;

public static partial class KXPooledListExt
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
}
