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

/// <summary>What a tag, a default and a leaf do with a member's value, in one step and without a box.</summary>
public readonly struct ValueChain<T> where T : notnull
{
    private readonly TagDecorator tag;
    private readonly ValueSerializer<T> leaf;
    private readonly bool hasDefault;
    private readonly T? defaultValue;

    private ValueChain(TagDecorator tag, ValueSerializer<T> leaf, object? defaultValue)
    {
        this.tag = tag;
        this.leaf = leaf;
        if (defaultValue is T known)
            (hasDefault, this.defaultValue) = (true, known);
    }

    /// <inheritdoc cref="TagDecorator.IsUsual"/>
    internal bool IsUsual => tag.IsUsual;

    /// <summary>False for a chain that does more than that, or whose leaf needs boxes.</summary>
    public static bool TryCreate(IProtoSerializer chain, out ValueChain<T> typed)
    {
        var withDefault = chain as DefaultValueDecorator;
        if ((withDefault?.Next ?? chain) is not TagDecorator { Next: ValueSerializer<T> leaf } tag)
        {
            typed = default;
            return false;
        }
        typed = new(tag, leaf, withDefault?.DefaultValue);
        return true;
    }

    public T Read(ProtoReader reader)
    {
        tag.CheckHeader(reader);
        return leaf.ReadValue(reader);
    }

    /// <summary>In a pooled box, if whoever reads takes one.</summary>
    public object ReadBoxed(ProtoReader reader)
    {
        tag.CheckHeader(reader);
        return leaf.Read(null, reader)!;
    }

    public void Write(T value, ProtoWriter writer)
    {
        if (hasDefault && EqualityComparer<T>.Default.Equals(value, defaultValue))
            return;
        tag.WriteHeader(writer);
        leaf.WriteValue(value, writer);
    }
}
