namespace KXProtoBuf;

// Messages in messages, which the model reads, and what it doesn't know of them.
public sealed partial class ProtoReader
{
    /// <summary>Reads the message of the model's type number <paramref name="key"/> whose header was read.</summary>
    /// <param name="value">What it is added to; null for a new object.</param>
    public static object? ReadObject(object? value, int key, ProtoReader reader) => ReadTypedObject(value, key, reader, null);

    /// <param name="type">For a type that has no number.</param>
    /// <inheritdoc cref="ReadObject"/>
    public static object? ReadTypedObject(object? value, int key, ProtoReader reader, Type? type)
    {
        var token = StartSubItem(reader);
        value = key >= 0
            ? reader.Model.Deserialize(key, value, reader)
            : reader.Model.DeserializeAuxiliary(type ?? throw new ArgumentNullException(nameof(type)), value, reader);
        EndSubItem(token, reader);
        return value;
    }

    /// <summary>Copies the members that one object has into another, which may be of a derived type.</summary>
    public static void Merge(ProtoReader parent, object from, object to)
    {
        ArgumentNullException.ThrowIfNull(parent);
        var model = parent.Model;
        var key = model.GetKey(from.GetType());
        using var members = new KXPooledMemStream();
        using (var writer = new ProtoWriter(members, model, parent.Context))
            model.Serialize(key, from, writer);
        members.Position = 0;
        var reader = Create(members, model, parent.Context);
        var failed = true;
        try
        {
            model.Deserialize(key, to, reader);
            failed = false;
        }
        finally
        {
            Recycle(reader, failed);
        }
    }

    /// <summary>A type travels as its name.</summary>
    public Type ReadType() => ReadString() is var name && Model.DeserializeType(name) is { } type
        ? type
        : throw Damaged($"The model has no type of this name: {name}");

    /// <summary>Keeps the field whose header was read for the next time that the object is written.</summary>
    public void AppendExtensionData(IExtensible instance)
    {
        ArgumentNullException.ThrowIfNull(instance);
        var extension = instance.GetExtensionObject(createIfMissing: true)!;
        var stream = extension.BeginAppend();
        var whole = false;
        try
        {
            using (var writer = new ProtoWriter(stream, Model, Context))
                AppendExtensionField(writer);
            whole = true;
        }
        finally
        {
            extension.EndAppend(stream, whole);
        }
    }

    private void AppendExtensionField(ProtoWriter writer)
    {
        ProtoWriter.WriteFieldHeader(fieldNumber, wireType, writer);
        switch (wireType)
        {
            case WireType.String:
                ProtoWriter.WriteBytes(AppendBytes(null, this), writer);
                break;
            case WireType.StartGroup:
                var read = StartSubItem(this);
                var written = ProtoWriter.StartSubItem(null, writer);
                while (ReadFieldHeader() > 0)
                    AppendExtensionField(writer);
                EndSubItem(read, this);
                ProtoWriter.EndSubItem(written, writer);
                break;
            default:
                ProtoWriter.WriteInt64(ReadInt64(), writer);
                break;
        }
    }
}
