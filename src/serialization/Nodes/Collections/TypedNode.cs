namespace KXProtoBuf;

/// <summary>A node for values of type T, which is asked for them without a box if it can do that.</summary>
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

    /// <param name="current">What a message is added to.</param>
    public T? Read(T? current, ProtoReader reader) =>
        IsPlain ? chain.Read(reader) : (T?)Tail.Read(Tail.RequiresOldValue ? current : null, reader);

    public void Write(T value, ProtoWriter writer)
    {
        if (IsPlain)
            chain.Write(value, writer);
        else
            Tail.Write(value!, writer);
    }
}
