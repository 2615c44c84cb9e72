namespace Serialization.Tests;

/// <summary>A model whose one message type is the test's business, with helpers that write and read bytes in hex.</summary>
internal sealed class WireModel : TypeModel
{
    public Action<object, ProtoWriter>? OnWrite;
    public Func<object?, ProtoReader, object?>? OnRead;

    public string Write(Action<ProtoWriter> write)
    {
        using var stream = new MemoryStream();
        var writer = new ProtoWriter(stream, this, null);
        write(writer);
        writer.Close();
        return Convert.ToHexString(stream.ToArray());
    }

    public T Read<T>(string hex, Func<ProtoReader, T> read) => Read(Convert.FromHexString(hex), read);

    public T Read<T>(byte[] bytes, Func<ProtoReader, T> read) => Read(new MemoryStream(bytes), -1, read);

    public T Read<T>(Stream stream, long length, Func<ProtoReader, T> read)
    {
        var reader = ProtoReader.Create(stream, this, null, length);
        var failed = true;
        try
        {
            var value = read(reader);
            reader.CheckFullyConsumed();
            failed = false;
            return value;
        }
        finally
        {
            ProtoReader.Recycle(reader, failed);
        }
    }

    /// <summary>The value of a message with one field.</summary>
    public T ReadField<T>(string hex, Func<ProtoReader, T> read) => Read(hex, reader =>
    {
        reader.ReadFieldHeader();
        var value = read(reader);
        Assert.Equal(0, reader.ReadFieldHeader());
        return value;
    });

    public override int GetKey(Type? type) => 0;
    public override void Serialize(int key, object value, ProtoWriter writer) => OnWrite!(value, writer);
    public override object? Deserialize(int key, object? value, ProtoReader reader) => OnRead!(value, reader);
    internal override void SerializeAuxiliary(object value, ProtoWriter writer) => throw new NotSupportedException();
    internal override object? DeserializeAuxiliary(Type type, object? value, ProtoReader reader) => throw new NotSupportedException();
    internal override string SerializeType(Type type) => type.Name;
    internal override Type? DeserializeType(string name) => name == nameof(WireModel) ? typeof(WireModel) : null;
}

/// <summary>Gives one byte at a time, however many are asked for, and can't tell how many there are.</summary>
internal sealed class Trickle(byte[] bytes) : MemoryStream(bytes)
{
    public override bool CanSeek => false;
    public override int Read(byte[] buffer, int offset, int count) => base.Read(buffer, offset, Math.Min(count, 1));
}

internal static class Hex
{
    public static string ToHex(this TypeModel model, object value)
    {
        using var stream = new MemoryStream();
        model.Serialize(stream, value);
        return Convert.ToHexString(stream.ToArray());
    }

    /// <param name="value">What the bytes are added to.</param>
    public static T FromHex<T>(this TypeModel model, string hex, T? value = default) =>
        (T)model.Deserialize(new MemoryStream(Convert.FromHexString(hex.Replace(" ", "", StringComparison.Ordinal))), value, typeof(T))!;
}

/// <summary>For tests that turn the serializer's switches, which hold for the whole process: nothing else runs beside them.</summary>
[CollectionDefinition(nameof(Switches), DisableParallelization = true)]
public sealed class Switches;
