namespace KXProtoBuf;

// Whole objects, from and to streams.
public abstract partial class TypeModel
{
    protected static readonly IKXLogger Logger = KXLogManager.GetLogger("ProtoBuf");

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
