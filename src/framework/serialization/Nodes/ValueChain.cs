namespace KXProtoBuf;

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
