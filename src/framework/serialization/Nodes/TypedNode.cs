namespace KXProtoBuf;

/// <summary>A node for values of type T, which passes them without a box if it can.</summary>
internal readonly struct TypedNode<T> where T : notnull
{
    private readonly ValueChain<T> chain;

    public TypedNode(IProtoSerializer tail)
    {
        Tail = tail;
        IsPlain = ValueChain<T>.TryCreate(tail, out chain);
    }

    public IProtoSerializer Tail { get; }
    public bool IsPlain { get; }

    /// <summary>The reader needn't be told anything about the value.</summary>
    public bool IsUsual => IsPlain && chain.IsUsual;

    /// <param name="current">What a message or collection is added to.</param>
    public T? Read(T? current, ProtoReader reader) =>
        IsPlain ? chain.Read(reader)
        : Tail.Read(Tail.RequiresOldValue ? current : null, reader) is { } read ? (T)read
        : current;

    /// <summary>In a pooled box, if whoever reads takes one.</summary>
    /// <returns>Null when <paramref name="current"/> was changed in place.</returns>
    public object? ReadBoxed(object? current, ProtoReader reader) =>
        IsPlain ? chain.ReadBoxed(reader) : Tail.Read(current, reader);

    public void Write(T value, ProtoWriter writer)
    {
        if (IsPlain)
            chain.Write(value, writer);
        else
            Tail.Write(value!, writer);
    }
}
