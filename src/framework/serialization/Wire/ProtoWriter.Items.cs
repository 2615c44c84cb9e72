using System.Buffers.Binary;

namespace KXProtoBuf;

// Messages in messages. Their length is written in front of them when it is known, into the byte that it mostly needs.
public sealed partial class ProtoWriter
{
    /// <summary>Room for a length, and for a little that follows.</summary>
    private const int ItemSpace = 32;

    /// <summary>Enters the message or group whose header was written.</summary>
    /// <param name="instance">What is written there, if it could lie in itself.</param>
    /// <returns>For <see cref="EndSubItem(long, ProtoWriter)"/>.</returns>
    public static long StartSubItem(object? instance, ProtoWriter writer) => StartSubItem(instance, writer, allowFixed: false);

    /// <summary>Leaves what <see cref="StartSubItem(object?, ProtoWriter)"/> entered.</summary>
    public static void EndSubItem(long token, ProtoWriter writer) => EndSubItem(token, writer, PrefixStyle.Base128);

    /// <summary>Writes an object of the model's type number <paramref name="key"/> as a message of its own.</summary>
    public static void WriteObject(object value, int key, ProtoWriter writer) => WriteObject(value, value, key, writer);

    /// <summary>As <see cref="WriteObject(object, int, ProtoWriter)"/>, for what can't lie in itself.</summary>
    public static void WriteRecursionSafeObject(object value, int key, ProtoWriter writer) =>
        WriteObject(null, value, key, writer);

    /// <summary>Writes an object that begins with its length, and with a header if it has a field number.</summary>
    public static void WriteObject(object value, int key, ProtoWriter writer, PrefixStyle style, int fieldNumber)
    {
        ArgumentNullException.ThrowIfNull(writer);
        if (writer.wireType != WireType.None)
            throw CreateException(writer);
        switch (style)
        {
            case PrefixStyle.None:
                writer.WriteContent(value, key);
                return;
            case PrefixStyle.Base128:
                if (fieldNumber > 0)
                    writer.WriteTag(fieldNumber, WireType.String);
                writer.wireType = WireType.String;
                break;
            case PrefixStyle.Fixed32 or PrefixStyle.Fixed32BigEndian:
                writer.wireType = WireType.Fixed32;
                break;
            default:
                throw new ArgumentOutOfRangeException(nameof(style));
        }
        var token = StartSubItem(value, writer, allowFixed: true);
        writer.WriteContent(value, key);
        EndSubItem(token, writer, style);
    }

    /// <summary>Writes the fields that the object's reader didn't know.</summary>
    public static void AppendExtensionData(IExtensible instance, ProtoWriter writer)
    {
        ArgumentNullException.ThrowIfNull(instance);
        ArgumentNullException.ThrowIfNull(writer);
        if (instance.GetExtensionObject(createIfMissing: false) is not { } extension)
            return;
        var stream = extension.BeginQuery();
        try
        {
            CopyRawFromStream(stream, writer);
        }
        finally
        {
            extension.EndQuery(stream);
        }
    }

    private static void WriteObject(object? tracked, object value, int key, ProtoWriter writer)
    {
        var token = StartSubItem(tracked, writer);
        writer.WriteContent(value, key);
        EndSubItem(token, writer);
    }

    private void WriteContent(object value, int key)
    {
        if (key >= 0)
            Model.Serialize(key, value, this);
        else
            Model.SerializeAuxiliary(value, this);
    }

    private static long StartSubItem(object? instance, ProtoWriter writer, bool allowFixed)
    {
        ArgumentNullException.ThrowIfNull(writer);
        if (++writer.depth > RecursionCheckDepth)
            writer.CheckRecursion(instance);
        if (writer.packedFieldNumber != 0)
            throw new InvalidOperationException("Cannot begin a sub-item while performing packed encoding");
        var kind = writer.wireType;
        if (kind == WireType.StartGroup)
        {
            writer.wireType = WireType.None;
            return -writer.fieldNumber;
        }
        if (kind != WireType.String && !(allowFixed && kind == WireType.Fixed32))
            throw CreateException(writer);
        if (writer.Model.ForwardsOnly)
            throw new ProtoException($"Should not be buffering data: {instance}");
        writer.wireType = WireType.None;
        writer.DemandSpace(ItemSpace);
        writer.flushLock++;
        var token = writer.ioIndex;
        writer.ioIndex += kind == WireType.String ? 1 : sizeof(int);
        return token;
    }

    private static void EndSubItem(long token, ProtoWriter writer, PrefixStyle style)
    {
        ArgumentNullException.ThrowIfNull(writer);
        if (writer.wireType != WireType.None || writer.depth <= 0)
            throw CreateException(writer);
        if (writer.depth-- > RecursionCheckDepth)
            writer.recursionStack!.RemoveAt(writer.recursionStack.Count - 1);
        writer.packedFieldNumber = 0;
        if (token < 0)
        {
            writer.WriteTag((int)-token, WireType.EndGroup);
            return;
        }
        writer.WriteLength((int)token, style);
        if (--writer.flushLock == 0 && writer.ioIndex >= FlushSize)
            writer.Flush();
    }

    private void WriteLength(int place, PrefixStyle style)
    {
        switch (style)
        {
            case PrefixStyle.Fixed32:
                BinaryPrimitives.WriteInt32LittleEndian(ioBuffer.AsSpan(place), ioIndex - place - sizeof(int));
                break;
            case PrefixStyle.Fixed32BigEndian:
                BinaryPrimitives.WriteInt32BigEndian(ioBuffer.AsSpan(place), ioIndex - place - sizeof(int));
                break;
            default:
                WriteLength(place, place + 1);
                break;
        }
    }

    /// <summary>Writes the length of what was written since, and moves that on if the length needs more room.</summary>
    private void WriteLength(int place, int content)
    {
        var length = ioIndex - content;
        var more = place + SizeOfVariant((uint)length) - content;
        if (more > 0)
        {
            DemandSpace(more);
            ioBuffer.AsSpan(content, length).CopyTo(ioBuffer.AsSpan(content + more));
            ioIndex += more;
        }
        PutVariant(ioBuffer, place, (uint)length);
    }

    private void CheckRecursion(object? instance)
    {
        if (depth > ProtoReader.MostDepth)
            throw new ProtoException($"Messages are nested more than {ProtoReader.MostDepth} levels deep");
        recursionStack ??= [];
        if (instance is not null)
            for (var i = recursionStack.Count - 1; i >= 0; i--)
                if (ReferenceEquals(recursionStack[i], instance))
                    throw new ProtoException(
                        $"Possible recursion detected (offset: {recursionStack.Count - i} level(s)): {instance}");
        recursionStack.Add(instance);
    }
}
