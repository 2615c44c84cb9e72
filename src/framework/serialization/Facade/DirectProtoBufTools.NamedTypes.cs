using System.Collections;
using System.Text;

namespace KXProtoBuf;

// Values of any type, each behind the name of its type:
//   dictionary   name of the key type, count, and for each entry: length and bytes of the key, value
//   list         values, to the end of the data
//   value        name of its type, length, bytes; for null an empty name alone
public static partial class DirectProtoBufTools
{
    private const int SmallCapacity = 64;

    /// <summary>In a pooled buffer, for the caller to return.</summary>
    public static BufferFromPool SerWithTypesAsBFP<T>(IDictionary<T, object?> dict, string owner, bool orgPBLib = false)
        where T : notnull => Write(owner, writer =>
        {
            writer.Write(TypeStr<T>.I);
            writer.Write(dict.Count);
            foreach (var (key, value) in dict)
            {
                WriteBytes(writer, key, owner, orgPBLib);
                WriteValue(writer, value, owner, orgPBLib);
            }
        });

    /// <inheritdoc cref="SerWithTypesAsBFP{T}"/>
    public static BufferFromPool SerWithTypesAsBFP(IEnumerable obj, string owner, bool orgPBLib = false) => Write(owner, writer =>
    {
        foreach (var value in obj)
            WriteValue(writer, value, owner, orgPBLib);
    });

    /// <summary>Reads a dictionary and leaves the stream behind it.</summary>
    public static Dictionary<T, object?> DeSerDictObjWithTypes<T>(Stream input, IKnowTypesByName mc, bool orgPBLib = false)
        where T : notnull
    {
        using var reader = new BinaryReader(input, Encoding.UTF8, leaveOpen: true);
        var keyType = reader.ReadString();
        if (keyType != TypeStr<T>.I)
            throw new ProtoException("DictObj的类型是" + keyType + ", 要DeSer的是" + TypeStr<T>.I);
        var count = reader.ReadInt32();
        ArgumentOutOfRangeException.ThrowIfNegative(count);
        // The count may be wrong, so it is no reason to make room for more than a few.
        var dict = new Dictionary<T, object?>(Math.Min(count, SmallCapacity));
        for (; count > 0; count--)
        {
            var key = ReadBytes(reader, section => Deserialize<T>(section, orgPBLib));
            dict.Add(key!, ReadValue(reader, mc, orgPBLib));
        }
        return dict;
    }

    /// <summary>Reads to the end of the stream, which has to know its length. Null when it is there already.</summary>
    public static List<object?>? DeSerListObjWithTypes(Stream input, IKnowTypesByName mc, bool orgPBLib = false)
    {
        using var reader = new BinaryReader(input, Encoding.UTF8, leaveOpen: true);
        List<object?>? list = null;
        while (input.Position < input.Length)
            (list ??= []).Add(ReadValue(reader, mc, orgPBLib));
        return list;
    }

    private static BufferFromPool Write(string owner, Action<BinaryWriter> write)
    {
        using var stream = new KXPooledMemStream(StartCapacity, autoTakeOutWhenDispose: false, owner);
        using (var writer = new BinaryWriter(stream, Encoding.UTF8, leaveOpen: true))
            write(writer);
        return stream.TakeOut();
    }

    private static void WriteValue(BinaryWriter writer, object? value, string owner, bool orgPBLib)
    {
        writer.Write(value?.GetType().ToString() ?? "");
        if (value is not null)
            WriteBytes(writer, value, owner, orgPBLib);
    }

    private static void WriteBytes(BinaryWriter writer, object value, string owner, bool orgPBLib)
    {
        using var bytes = SerializeAsBufferFromPool(value, owner, orgPBLib);
        writer.Write(bytes.Size);
        writer.Write(bytes.ToSpan());
    }

    /// <summary>The name comes from others: only what the model knows as a message is read.</summary>
    private static object? ReadValue(BinaryReader reader, IKnowTypesByName mc, bool orgPBLib)
    {
        var name = reader.ReadString();
        if (name.Length == 0)
            return null;
        var type = mc.LoadTypeCached(name) ?? throw new ProtoException("Unknown type: " + name);
        return ReadBytes(reader, section => Deserialize(section, type, orgPBLib));
    }

    private static T ReadBytes<T>(BinaryReader reader, Func<Stream, T> read)
    {
        var length = reader.ReadInt32();
        ArgumentOutOfRangeException.ThrowIfNegative(length);
        var end = reader.BaseStream.Position + length;
        using var section = new MaxLenStream(reader.BaseStream, end);
        var value = read(section);
        return reader.BaseStream.Position == end ? value : throw new EndOfStreamException();
    }
}
