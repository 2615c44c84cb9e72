using System.Diagnostics.CodeAnalysis;

namespace KXProtoBuf;

/// <summary>
/// Reads messages, for one thread. Take it with <see cref="Create"/> and give it back with <see cref="Recycle"/>, so that
/// the thread's next message finds its pools.
/// </summary>
public sealed partial class ProtoReader : IDisposable
{
    /// <summary>How deep messages may lie in each other: a limit for damaged data, not for any real message.</summary>
    internal const int MostDepth = 512;

    private const int Nothing = -1;

    [ThreadStatic] private static ProtoReader? lastReader;

    private int fieldNumber;
    private WireType wireType;
    private int depth;
    private NetCache? netCache;
    private object? rootObject;
    private int trapped;

    private bool isInUse;

    private ProtoReader() { }

    public int FieldNumber => fieldNumber;

    /// <summary>The kind of the value that comes next; <see cref="WireType.None"/> when that is a header.</summary>
    public WireType WireType => wireType;

    public TypeModel Model { get; private set; } = null!;
    public RunStatus RunStatus { get; private set; } = null!;

    public SerializationContext Context { get; private set; } = null!;

    /// <param name="length">Below zero, everything up to the end of the source.</param>
    public static ProtoReader Create(Stream source, TypeModel model, SerializationContext? context, long length = -1)
    {
        ArgumentNullException.ThrowIfNull(source);
        ArgumentNullException.ThrowIfNull(model);
        if (!source.CanRead)
            throw new ArgumentException("Cannot read from stream", nameof(source));

        if (lastReader is not { isInUse: false } reader)
            lastReader = reader = new();
        reader.isInUse = true;
        reader.Model = model;
        reader.RunStatus = model.RunStatus;
        context?.Freeze();
        reader.Context = context ?? SerializationContext.Default;
        reader.fieldNumber = reader.depth = 0;
        reader.wireType = WireType.None;
        reader.OpenBuffer(source, length);
        reader.OpenTexts();
        reader.OpenBoxes();
        reader.OpenReferences();
        return reader;
    }

    /// <param name="exceptionHappened">The reader was left in the middle of something: nobody gets it again.</param>
    public static void Recycle(ProtoReader? reader, bool exceptionHappened)
    {
        if (reader is null)
            return;
        reader.Dispose(exceptionHappened);
        reader.isInUse = exceptionHappened;
    }

    /// <summary>The next message of this thread gets a new reader.</summary>
    public static void ResetLastReader() => lastReader = null;

    public void Dispose() => Dispose(exceptionHappened: false);

    /// <summary>Fails when a node kept something pooled, unless there was an exception anyway.</summary>
    public void Dispose(bool exceptionHappened)
    {
        CloseBuffer(keep: !exceptionHappened);
        CloseTexts();
        CloseBoxes(exceptionHappened);
        OpenReferences();
        (Model, RunStatus, Context) = (null!, null!, null!);
    }

    /// <summary>0 at the end of the message or group.</summary>
    public int ReadFieldHeader()
    {
        if (wireType == WireType.EndGroup)
            return 0;
        if (TryReadQuick(out var tag))
            return Begin(tag);
        return IsBlockRead ? 0 : Begin(IsAtEnd() ? 0 : ReadUInt32Variant());
    }

    /// <summary>Reads the next header only if it is one of this field.</summary>
    public bool TryReadFieldHeader(int field)
    {
        if (wireType == WireType.EndGroup)
            return false;
        if (TryReadQuick(out var quick))
        {
            if (quick >> 3 == (uint)field && (WireType)(quick & 7) != WireType.EndGroup)
                return Begin(quick) > 0;
            ioIndex--;
            return false;
        }
        if (IsBlockRead)
            return false;
        var length = PeekVariant(out var tag);
        if (length == 0 || tag >> 3 != (uint)field || (WireType)(tag & 7) == WireType.EndGroup)
            return false;
        ioIndex += length;
        return Begin((uint)tag) > 0;
    }

    /// <summary>Passes over the value of the field whose header was read.</summary>
    public void SkipField()
    {
        switch (wireType)
        {
            case WireType.Variant or WireType.SignedVariant:
                ReadVariant(out _);
                break;
            case WireType.Fixed32:
                Skip(sizeof(int));
                break;
            case WireType.Fixed64:
                Skip(sizeof(long));
                break;
            case WireType.String:
                Skip(ReadLength());
                break;
            case WireType.StartGroup:
                var group = StartSubItem(this);
                while (ReadFieldHeader() > 0)
                    SkipField();
                EndSubItem(group, this);
                break;
            default:
                throw CreateWireTypeException();
        }
        wireType = WireType.None;
    }

    /// <summary>Tells more about the value than its header does.</summary>
    public void Hint(WireType hinted)
    {
        if (wireType == OnWire(hinted))
            wireType = hinted;
    }

    /// <summary>As <see cref="Hint"/>, and fails when the value is of another kind.</summary>
    public void Assert(WireType expected)
    {
        if (wireType == expected)
            return;
        if (wireType != OnWire(expected))
            throw CreateWireTypeException();
        wireType = expected;
    }

    /// <summary>Whether the packed field has another value. It can then be read.</summary>
    public static bool HasSubValue(WireType wireType, ProtoReader source)
    {
        ArgumentNullException.ThrowIfNull(source);
        if (source.IsBlockRead || wireType == WireType.EndGroup)
            return false;
        source.wireType = wireType;
        return true;
    }

    /// <summary>Enters the message or group whose header was read.</summary>
    /// <returns>For <see cref="EndSubItem"/>.</returns>
    public static long StartSubItem(ProtoReader reader)
    {
        ArgumentNullException.ThrowIfNull(reader);
        var kind = reader.wireType;
        if (kind is not (WireType.String or WireType.StartGroup))
            throw reader.CreateWireTypeException();
        if (reader.depth >= MostDepth)
            throw reader.Damaged($"Messages are nested more than {MostDepth} levels deep");
        reader.depth++;
        reader.wireType = WireType.None;
        return kind == WireType.StartGroup ? -reader.fieldNumber : reader.EnterBlock(reader.ReadLength());
    }

    /// <summary>Leaves what <see cref="StartSubItem"/> entered, which must have been read to its end.</summary>
    public static void EndSubItem(long token, ProtoReader reader)
    {
        ArgumentNullException.ThrowIfNull(reader);
        if (reader.wireType == WireType.EndGroup)
        {
            if (token >= 0)
                throw reader.WithErrorData(new ArgumentException("A group ended in a message", nameof(token)));
            if (-token != reader.fieldNumber)
                throw reader.Damaged("Wrong group was ended");
            reader.wireType = WireType.None;
        }
        else
            reader.LeaveBlock(token);
        reader.depth--;
    }

    [DoesNotReturn]
    public void ThrowEnumException(Type? type, int value) =>
        throw Damaged($"No {type?.FullName ?? "<null>"} enum is mapped to the wire-value {value}");

    /// <summary>For a value that can't be what its header tells.</summary>
    public Exception CreateWireTypeException() => Damaged(
        "Invalid wire-type; this usually means you have over-written a file without truncating or setting the length");

    private int Begin(uint tag)
    {
        wireType = (WireType)(tag & 7);
        fieldNumber = (int)(tag >> 3);
        return fieldNumber > 0 && wireType != WireType.EndGroup ? fieldNumber : End(tag);
    }

    private int End(uint tag)
    {
        if (tag == 0)
            wireType = WireType.None;
        else if (fieldNumber == 0)
            throw Damaged($"Invalid field in source data: {fieldNumber}");
        else if (depth == 0)
            throw Damaged("Unexpected end-group in source data; this usually means the source data is corrupt");
        return 0;
    }

    private static WireType OnWire(WireType wireType) => (WireType)((int)wireType & 7);

    internal Exception Damaged(string message) => WithErrorData(new ProtoException(message));

    private Exception WithErrorData(Exception exception)
    {
        exception.Data["protoSource"] ??= $"tag={fieldNumber}; wire-type={wireType}; offset={LongPosition}; depth={depth}";
        return exception;
    }

    // Messages in messages, which the model reads, and what it doesn't know of them.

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

    // Objects that are meant several times.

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

    /// <summary>What the message is read into, if there is something already.</summary>
    public void SetRootObject(object? value)
    {
        if (value is not null)
            (rootObject, trapped) = (value, Nothing);
    }

    /// <summary>The next object that is made gets this number, so that its own members can mean it.</summary>
    public void TrapNextObject(int number) => trapped = number;

    /// <summary>An object was made, and its members follow.</summary>
    public static void NoteObject(object value, ProtoReader reader)
    {
        if (reader.trapped == Nothing)
            return;
        if (reader.trapped == 0)
            reader.rootObject = value;
        else
            reader.NetCache[reader.trapped] = value;
        reader.trapped = Nothing;
    }

    private void OpenReferences() => (netCache, rootObject, trapped) = (null, null, 0);
}
