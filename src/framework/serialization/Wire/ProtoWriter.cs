using System.Buffers.Binary;
using System.Diagnostics.CodeAnalysis;

namespace KXProtoBuf;

/// <summary>Writes one message, on one thread.</summary>
public sealed partial class ProtoWriter : IDisposable
{
    /// <summary>From here on, an object that lies in itself is looked for.</summary>
    private const int RecursionCheckDepth = 25;

    private const int MostFieldNumber = (1 << 29) - 1;

    /// <summary>Room for a length, and for a little that follows.</summary>
    private const int ItemSpace = 32;

    [ThreadStatic] private static ProtoWriter? lastWriter;

    private StrSerCountDecor encoding = null!;
    private List<object?>? recursionStack;
    private int fieldNumber;
    private int packedFieldNumber;
    private WireType wireType;
    private int depth;
    private NetCache? netCache;
    private object? rootObject;

    /// <param name="dest">Stays open.</param>
    public ProtoWriter(Stream dest, TypeModel model, SerializationContext? context) => Open(dest, model, context);

    public TypeModel Model { get; private set; } = null!;
    public RunStatus RunStatus { get; private set; } = null!;
    public SerializationContext Context { get; private set; } = null!;

    /// <summary>The kind of the value that comes next; <see cref="WireType.None"/> when that is a header.</summary>
    public WireType WireType => wireType;

    public NetCache NetCache
    {
        get
        {
            if (netCache is null)
            {
                netCache = new();
                netCache.Add(rootObject);
            }
            return netCache;
        }
    }

    /// <summary>What the message is about. Its members may mean it again.</summary>
    public void SetRootObject(object value) => rootObject = value;

    /// <summary>Ends the message, which must be whole.</summary>
    public void Close()
    {
        if (depth != 0 || flushLock != 0)
            throw new InvalidOperationException("Unable to close stream in an incomplete state");
        Dispose();
    }

    /// <summary>As the constructor, with what the thread's last message left.</summary>
    internal static ProtoWriter Take(Stream dest, TypeModel model, SerializationContext? context)
    {
        if (lastWriter is not { } writer)
            return new(dest, model, context);
        lastWriter = null;
        writer.Open(dest, model, context);
        return writer;
    }

    /// <summary>Ends the message, which must be whole, and the use of the writer.</summary>
    internal void CloseAndGiveBack()
    {
        Close();
        // The thread keeps the writer, but nobody's model and objects.
        dest = Stream.Null;
        (Model, RunStatus, Context, encoding) = (null!, null!, null!, null!);
        (netCache, rootObject) = (null, null);
        lastWriter = this;
    }

    public void CheckDepthFlushlock()
    {
        if (depth != 0 || flushLock != 0)
            throw new InvalidOperationException("The writer is in an incomplete state");
    }

    /// <summary>
    /// Comes before each value, also before those of a packed field, where it writes nothing.
    /// </summary>
    public static void WriteFieldHeader(int fieldNumber, WireType wireType, ProtoWriter writer)
    {
        ArgumentNullException.ThrowIfNull(writer);
        if (writer.wireType != WireType.None)
            throw new InvalidOperationException(
                $"Cannot write a {wireType} header until the {writer.wireType} data has been written");
        if ((uint)fieldNumber > MostFieldNumber)
            throw new ArgumentOutOfRangeException(nameof(fieldNumber));
        if (writer.packedFieldNumber != 0)
            CheckPacked(fieldNumber, wireType, writer);
        else if (wireType is WireType.Variant or WireType.Fixed64 or WireType.String or WireType.StartGroup
            or WireType.Fixed32 or WireType.SignedVariant)
            writer.WriteTag(fieldNumber, wireType);
        else
            throw new ArgumentException($"Invalid wire-type: {wireType}", nameof(wireType));
        writer.fieldNumber = fieldNumber;
        writer.wireType = wireType;
    }

    /// <summary>Until it is cleared, the values of this field follow each other without headers.</summary>
    public static void SetPackedField(int fieldNumber, ProtoWriter writer)
    {
        ArgumentNullException.ThrowIfNull(writer);
        ArgumentOutOfRangeException.ThrowIfLessThan(fieldNumber, 1);
        writer.packedFieldNumber = fieldNumber;
    }

    public static void ClearPackedField(int fieldNumber, ProtoWriter writer)
    {
        ArgumentNullException.ThrowIfNull(writer);
        CheckPackedField(fieldNumber, writer);
        writer.packedFieldNumber = 0;
    }

    /// <summary>The length of a packed field whose values have a fixed size.</summary>
    public static void WritePackedPrefix(int elementCount, WireType wireType, ProtoWriter writer)
    {
        ArgumentNullException.ThrowIfNull(writer);
        if (writer.wireType != WireType.String)
            throw new InvalidOperationException($"Invalid wire-type: {writer.wireType}");
        ArgumentOutOfRangeException.ThrowIfNegative(elementCount);
        var size = wireType switch
        {
            WireType.Fixed32 => sizeof(int),
            WireType.Fixed64 => sizeof(long),
            _ => throw new ArgumentOutOfRangeException(nameof(wireType), $"Invalid wire-type: {wireType}"),
        };
        writer.WriteVariant((ulong)elementCount * (ulong)size);
        writer.wireType = WireType.None;
    }

    /// <summary>For a value that can't be laid out as its header tells.</summary>
    public static Exception CreateException(ProtoWriter writer) => new ProtoException(
        $"Invalid serialization operation with wire-type {writer.wireType} at position {GetLongPosition(writer)}");

    [DoesNotReturn]
    public static void ThrowEnumException(ProtoWriter writer, object? value) => throw new ProtoException(
        $"No wire-value is mapped to the enum {value?.GetType().FullName ?? "<null>"}.{value} at position {GetLongPosition(writer)}");

    private static void CheckPacked(int fieldNumber, WireType wireType, ProtoWriter writer)
    {
        CheckPackedField(fieldNumber, writer);
        if (!CanBePacked(wireType))
            throw new InvalidOperationException($"Wire-type cannot be encoded as packed: {wireType}");
    }

    private static void CheckPackedField(int fieldNumber, ProtoWriter writer)
    {
        if (fieldNumber != writer.packedFieldNumber)
            throw new InvalidOperationException(
                $"Field mismatch during packed encoding; expected {writer.packedFieldNumber} but received {fieldNumber}");
    }

    internal static bool CanBePacked(WireType wireType) =>
        wireType is WireType.Variant or WireType.Fixed32 or WireType.Fixed64 or WireType.SignedVariant;

    [MemberNotNull(nameof(dest), nameof(ioBuffer))]
    private void Open(Stream to, TypeModel model, SerializationContext? context)
    {
        ArgumentNullException.ThrowIfNull(to);
        ArgumentNullException.ThrowIfNull(model);
        if (!to.CanWrite)
            throw new ArgumentException("Cannot write to stream", nameof(to));
        dest = to;
        ioBuffer = BufferPool<byte>.Rent();
        (flushed, ioIndex, mostUsed) = (0, 0, 0);
        Model = model;
        RunStatus = model.RunStatus;
        encoding = RunStatus.StrSer;
        context?.Freeze();
        Context = context ?? SerializationContext.Default;
        fieldNumber = packedFieldNumber = 0;
        (netCache, rootObject) = (null, null);
        wireType = WireType.None;
    }

    // Messages in messages. Their length is written in front of them when it is known, into the byte that it mostly needs.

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
