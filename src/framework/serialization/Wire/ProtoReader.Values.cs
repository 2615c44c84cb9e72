using System.Buffers.Binary;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace KXProtoBuf;

// One value at a time. Its header tells how it is laid out, which needn't be the usual way of its type.
public sealed partial class ProtoReader
{
    /// <summary>No message lies in more of them: a member, its list or dictionary, and what stands for another type.</summary>
    private const int MostContainers = 4 * (MostDepth + 1);

    private const int MostBoxes = 128;

    internal static readonly byte[] EmptyBlob = [];

    private Dictionary<string, string> stringInterner = [];
    private StrDeSerCountDecor encoding = null!;

    /// <summary>Texts are UTF-8 and belong to no table.</summary>
    private bool arePlain;

    /// <summary>
    /// Whoever reads values on behalf of a container pushes whether the container takes pooled boxes, and pops it again.
    /// </summary>
    public readonly KXEasyStack<bool> ContainerKXBoxConsumerStack = new("ProtoReader", MostContainers);

    public readonly KXBoxedIntPool BoxedIntPool = new(MostBoxes);

    /// <summary>Counts the pooled lists that collections use while they are read.</summary>
    public readonly IKXCounter PooledListCounter = new DefaultKXCounter();

    public int ReadInt32()
    {
        var value = wireType switch
        {
            WireType.Variant => (int)ReadUInt32Variant(canBeNegative: true),
            WireType.SignedVariant => UnZigZag(ReadUInt32Variant()),
            WireType.Fixed32 => RunStatus.EnableSW ? ReadTimedFixed32() : ReadFixed32(),
            WireType.Fixed64 => ReadFixed64() is var wide && wide == (int)wide ? (int)wide : throw Overflow(),
            _ => throw CreateWireTypeException(),
        };
        wireType = WireType.None;
        return value;
    }

    public uint ReadUInt32()
    {
        var value = wireType switch
        {
            WireType.Variant => ReadUInt32Variant(),
            WireType.Fixed32 => (uint)ReadFixed32(),
            WireType.Fixed64 => ReadFixed64() is var wide && wide == (uint)wide ? (uint)wide : throw Overflow(),
            _ => throw CreateWireTypeException(),
        };
        wireType = WireType.None;
        return value;
    }

    public long ReadInt64()
    {
        var value = wireType switch
        {
            WireType.Variant => (long)ReadUInt64Variant(),
            WireType.SignedVariant => UnZigZag(ReadUInt64Variant()),
            WireType.Fixed32 => ReadFixed32(),
            WireType.Fixed64 => ReadFixed64(),
            _ => throw CreateWireTypeException(),
        };
        wireType = WireType.None;
        return value;
    }

    public ulong ReadUInt64()
    {
        var value = wireType switch
        {
            WireType.Variant => ReadUInt64Variant(),
            WireType.Fixed32 => (uint)ReadFixed32(),
            WireType.Fixed64 => (ulong)ReadFixed64(),
            _ => throw CreateWireTypeException(),
        };
        wireType = WireType.None;
        return value;
    }

    public short ReadInt16() => ReadInt32() is var value && value == (short)value ? (short)value : throw Overflow();
    public sbyte ReadSByte() => ReadInt32() is var value && value == (sbyte)value ? (sbyte)value : throw Overflow();
    public ushort ReadUInt16() => ReadUInt32() is var value && value == (ushort)value ? (ushort)value : throw Overflow();
    public byte ReadByte() => ReadUInt32() is var value && value == (byte)value ? (byte)value : throw Overflow();

    public bool ReadBoolean() =>
        ReadUInt32() is var value && value <= 1 ? value == 1 : throw Damaged("Unexpected boolean value");

    public float ReadSingle()
    {
        var value = wireType switch
        {
            WireType.Fixed32 => BitConverter.Int32BitsToSingle(ReadFixed32()),
            WireType.Fixed64 => BitConverter.Int64BitsToDouble(ReadFixed64()) is var wide
                && (float)wide is var narrow && float.IsInfinity(narrow) == double.IsInfinity(wide) ? narrow : throw Overflow(),
            _ => throw CreateWireTypeException(),
        };
        wireType = WireType.None;
        return value;
    }

    public double ReadDouble()
    {
        var value = wireType switch
        {
            WireType.Fixed32 => BitConverter.Int32BitsToSingle(ReadFixed32()),
            WireType.Fixed64 => BitConverter.Int64BitsToDouble(ReadFixed64()),
            _ => throw CreateWireTypeException(),
        };
        wireType = WireType.None;
        return value;
    }

    /// <summary>The given bytes, if any, and behind them those of the field.</summary>
    public static byte[] AppendBytes(byte[]? value, ProtoReader reader)
    {
        ArgumentNullException.ThrowIfNull(reader);
        switch (reader.wireType)
        {
            case WireType.String:
                var length = reader.ReadLength();
                reader.wireType = WireType.None;
                return length == 0 ? value ?? EmptyBlob : reader.TakeBehind(value ?? EmptyBlob, length);
            case WireType.Variant:
                reader.SkipField();
                return EmptyBlob;
            default:
                throw reader.CreateWireTypeException();
        }
    }

    private int ReadFixed32() => BinaryPrimitives.ReadInt32LittleEndian(Take(sizeof(int)));
    private long ReadFixed64() => BinaryPrimitives.ReadInt64LittleEndian(Take(sizeof(long)));

    private int ReadTimedFixed32()
    {
        RunStatus.Int32SW.Start();
        var value = ReadFixed32();
        RunStatus.Int32SW.Stop();
        return value;
    }

    private static int UnZigZag(uint value) => (int)(value >> 1) ^ -(int)(value & 1);
    private static long UnZigZag(ulong value) => (long)(value >> 1) ^ -(long)(value & 1);

    internal Exception Overflow() => WithErrorData(new OverflowException());

    // Texts come in the encoding of the model, which the bytes don't tell.

    /// <summary>Equal texts of a run become one string, unless <see cref="MWPBConfig.DisableInternStrings"/>.</summary>
    public bool InternStrings { get; set; }

    public string ReadString()
    {
        if (wireType != WireType.String)
            throw CreateWireTypeException();
        if (!RunStatus.EnableSW)
            return ReadText();
        RunStatus.StringSW.Start();
        var value = ReadText();
        RunStatus.StringSW.Stop();
        return value;
    }

    private string ReadText()
    {
        var length = TryReadQuick(out var quick) ? (int)quick : ReadLength();
        wireType = WireType.None;
        Need(length);
        ioIndex += length;
        return MakeText(ioIndex - length, length);
    }

    /// <param name="place">In the buffer.</param>
    [MethodImpl(MethodImplOptions.NoInlining)]
    internal string MakeText(int place, int length)
    {
        if (length == 0)
            return "";
        if (arePlain && ShortAscii.TryMake(ioBuffer.AsSpan(place, length)) is { } plain)
        {
            encoding.Count(length);
            return plain;
        }
        var status = RunStatus;
        var value = encoding.GetString(ioBuffer, place, length, status.CurrentInternLib);
        return status.InternCollectorWhenDeser is not null || InternStrings && !MWPBConfig.DisableInternStrings
            ? Intern(value)
            : value;
    }

    private string Intern(string value)
    {
        if (value.Length == 0)
            return "";
        RunStatus.StringCount++;
        RunStatus.StringLenTotal += value.Length;
        var known = RunStatus.InternCollectorWhenDeser is { } collector
            ? collector.Intern(value)
            : CollectionsMarshal.GetValueRefOrAddDefault(stringInterner, value, out _) ??= value;
        if (!ReferenceEquals(known, value))
        {
            RunStatus.StringInternCount++;
            RunStatus.StringInternLenTotal += value.Length;
        }
        return known;
    }

    private void OpenTexts()
    {
        encoding = RunStatus.StrDeSer;
        InternStrings = Model.InternStrings;
        arePlain = encoding.IsUtf8 && MWPBConfig.DisableInternStrings
            && RunStatus is { CurrentInternLib: null, InternCollectorWhenDeser: null };
    }

    private void CloseTexts()
    {
        if (stringInterner.Count > 0)
            stringInterner = [];
    }

    // What the nodes of one run share: boxes, and who is ready to take them.

    public bool CanContainerConsumeKXBox => ContainerKXBoxConsumerStack.Empty || ContainerKXBoxConsumerStack.Peek();
    public bool CanProduceKXBox => MWPBConfig.EnableKXBoxProducer && CanContainerConsumeKXBox;
    public bool CanProduceKXStructBox => MWPBConfig.EnableKXStructBoxProducer && CanContainerConsumeKXBox;

    /// <summary>Reads a value for somebody who takes no pooled box.</summary>
    internal object? ReadOrdinary(IProtoSerializer node, object? current)
    {
        ContainerKXBoxConsumerStack.Push(false);
        var read = node.Read(node.RequiresOldValue ? current : null, this);
        ContainerKXBoxConsumerStack.Pop();
        return read;
    }

    private void OpenBoxes()
    {
        PooledListCounter.ResetMaxAndTouched();
        BoxedIntPool.TheStatus.Reset();
    }

    /// <summary>What is still out has been kept by a node, which the next message would notice in strange ways.</summary>
    private void CloseBoxes(bool exceptionHappened)
    {
        if (!exceptionHappened)
        {
            if (!BoxedIntPool.TheStatus.Complete)
                throw new Exception($"MW编程错误，PBReader销毁时IntPool不完整 [{BoxedIntPool.TheStatus.InfoEx}]");
            if (PooledListCounter.Count != 0)
                throw new Exception("MW编程错误，PBReader销毁时PooledListCounter非空");
            if (ContainerKXBoxConsumerStack.NotEmpty)
                throw new Exception("MW编程错误，PBReader销毁时ContainerKXBoxConsumerStack非空");
        }
        if (BoxedIntPool.TheStatus.Spawned > 0)
            RunStatus.BoxedIntPoolStatus.Combine(BoxedIntPool.TheStatus);
        if (PooledListCounter.Touched == 0)
            return;
        RunStatus.MaxPooledListCount = Math.Max(RunStatus.MaxPooledListCount, PooledListCounter.MaxCount);
        RunStatus.MaxPooledListSize = Math.Max(RunStatus.MaxPooledListSize, PooledListCounter.MaxSize);
        RunStatus.TotalPooledListCount += PooledListCounter.Touched;
    }
}
