namespace KXProtoBuf;

/// <summary>Maps types to messages.</summary>
public abstract class TypeModel
{
    protected static readonly IKXLogger Logger = KXLogManager.GetLogger("ProtoBuf");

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

    // Whole objects, from and to streams.

    /// <summary>An empty model with accessors and texts of its own.</summary>
    public static RuntimeTypeModel Create(string name) => new(name);

    public void Serialize(Stream dest, object value, SerializationContext? context = null)
    {
        ArgumentNullException.ThrowIfNull(value);
        using var writer = ProtoWriter.Take(dest, this, context);
        writer.SetRootObject(value);
        var key = GetKey(value.GetType());
        if (key >= 0)
            Serialize(key, value, writer);
        else
            SerializeAuxiliary(value, writer);
        writer.CloseAndGiveBack();
    }

    /// <summary>Reads to the end of the stream.</summary>
    /// <param name="value">What the content is added to; null for a new object.</param>
    /// <param name="type">Needed for a new object.</param>
    public object? Deserialize(Stream source, object? value, Type? type, SerializationContext? context = null)
    {
        type ??= value?.GetType() ?? throw new ArgumentNullException(nameof(type));
        var reader = ProtoReader.Create(source, this, context);
        var failed = true;
        try
        {
            reader.SetRootObject(value);
            var key = GetKey(type);
            var read = key >= 0 ? Deserialize(key, value, reader) : DeserializeAuxiliary(type, value, reader);
            reader.CheckFullyConsumed();
            failed = false;
            return read is IKXBoxed boxed ? boxed.DeBox() : read;
        }
        finally
        {
            ProtoReader.Recycle(reader, failed);
        }
    }

    /// <summary>Null for null. Values that nobody can change are their own copies.</summary>
    public object? DeepClone(object? value)
    {
        if (value is null or Enum)
            return value;
        if (value is byte[] bytes)
            return bytes.Clone();
        if (CoreSerializers.IsBuiltIn(value.GetType()))
            return value;
        using var stream = new KXPooledMemStream("DeepClone");
        Serialize(stream, value);
        stream.Position = 0;
        return Deserialize(stream, null, value.GetType());
    }
}
