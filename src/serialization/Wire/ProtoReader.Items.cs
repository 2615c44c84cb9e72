namespace KXProtoBuf;

// Messages in messages, which the model reads.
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

    /// <summary>A type travels as its name.</summary>
    public Type ReadType() => ReadString() is var name && Model.DeserializeType(name) is { } type
        ? type
        : throw Damaged($"The model has no type of this name: {name}");
}
