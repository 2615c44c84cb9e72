namespace KXProtoBuf;

/// <summary>Maps types to messages.</summary>
public abstract partial class TypeModel
{
    /// <summary>The generated accessors of this model's types.</summary>
    public readonly Booster Booster = new();

    public readonly RunStatus RunStatus = new();

    /// <summary>Readers look for texts that they had before.</summary>
    public virtual bool InternStrings => true;

    /// <summary>The number of a type in this model; -1 for one that isn't mapped.</summary>
    public abstract int GetKey(Type? type);

    /// <summary>The type that stands for another one in this model: itself, unless a derived model knows better.</summary>
    public virtual Type MapType(Type type, bool demand = true) => type;

    /// <summary>Writes a value of the model's type number <paramref name="key"/>.</summary>
    public abstract void Serialize(int key, object value, ProtoWriter writer);

    /// <inheritdoc cref="Serialize(int, object, ProtoWriter)"/>
    public abstract object? Deserialize(int key, object? value, ProtoReader reader);

    /// <summary>A value whose type isn't mapped is the one field of a message.</summary>
    internal abstract void SerializeAuxiliary(object value, ProtoWriter writer);

    /// <inheritdoc cref="SerializeAuxiliary"/>
    internal abstract object? DeserializeAuxiliary(Type type, object? value, ProtoReader reader);

    /// <summary>Dates keep whether they are local or UTC.</summary>
    public virtual bool SerializeDateTimeKind => false;

    /// <summary>Can't write messages in messages, whose length is known only at their end.</summary>
    internal virtual bool ForwardsOnly => false;

    /// <summary>The name under which a type travels.</summary>
    internal abstract string SerializeType(Type type);

    /// <summary>The type of that name, if it is one of the model's: names come from others.</summary>
    internal abstract Type? DeserializeType(string name);
}
