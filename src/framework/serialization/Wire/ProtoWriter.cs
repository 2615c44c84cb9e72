using System.Diagnostics.CodeAnalysis;

namespace KXProtoBuf;

/// <summary>Writes one message, on one thread.</summary>
public sealed partial class ProtoWriter : IDisposable
{
    /// <summary>From here on, an object that lies in itself is looked for.</summary>
    private const int RecursionCheckDepth = 25;

    private const int MostFieldNumber = (1 << 29) - 1;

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
}
