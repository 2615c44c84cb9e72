/*
 * Holds the leaf nodes that turn single values into bytes and back through ProtoReader,
 * ProtoWriter and BclHelpers. ValueSerializer pairs the typed ReadValue and WriteValue with
 * untyped Read and Write, and NumberSerializer changes Read so that a number can come in a pooled
 * KXBoxedInt. ParseableSerializer sends a value as its text and calls the type's Parse by
 * reflection. The static EnumSerializer checks the map of wire numbers and creates its generic
 * namesake, which translates by the map or, without one, uses the member's own number.
 */
using System.Collections;
using System.Diagnostics;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace KXProtoBuf;

/// <summary>
/// A leaf of the tree: one value of a type that isn't a message of the model. Whoever knows the type passes it without a box.
/// </summary>
public abstract class ValueSerializer<T> : IProtoSerializer, IValueNode where T : notnull
{
    public Type ExpectedType => typeof(T);
    public bool RequiresOldValue => false;
    public bool ReturnsValue => true;

    public abstract T ReadValue(ProtoReader reader);
    public abstract void WriteValue(T value, ProtoWriter writer);

    public virtual object? Read(object? value, ProtoReader reader)
    {
        // As RequiresOldValue is false, callers must pass null; a leaf has nothing to add to. Only
        // debug builds check it.
        Debug.Assert(value is null);
        return ReadValue(reader);
    }

    public void Write(object value, ProtoWriter writer) => WriteValue((T)value, writer);
}

/// <summary>A <see cref="ValueSerializer{T}"/> of any type.</summary>
internal interface IValueNode;

/// <summary>A value that may come in a pooled box, if whoever gets it gives the box back.</summary>
public abstract class NumberSerializer<T> : ValueSerializer<T>, IProtoSerializer where T : unmanaged
{
    public bool IsKXBoxedProducer => MWPBConfig.EnableKXBoxProducer;

    /// <summary>
    /// src holds the pooled boxes that Read made, and the call uses it up. The cast needs dst to be
    /// a list of exactly T.
    /// </summary>
    public void CopyListAndDispose(IList dst, ref KXPooledList src) => src.AddKXBoxedAndDispose((List<T>)dst);
    public void CopyArrayAndDispose(Array dst, int offset, ref KXPooledList src) => src.CopyKXBoxedAndDispose((T[])dst, offset);
    /// <summary>
    /// Reads straight into the array, so no box is made; oldValue plays no part.
    /// </summary>
    public void FillArray(Array array, int index, ProtoReader reader, object? oldValue) => ((T[])array)[index] = ReadValue(reader);
    public void AppendList(IList list, ProtoReader reader, object? oldValue) => ((List<T>)list).Add(ReadValue(reader));

    /// <summary>
    /// Gives either a KXBoxedInt from the reader's pool or an ordinary box of T, depending on the
    /// reader. Code that reads while CanProduceKXBox is true must expect the pooled kind, which
    /// can't be unboxed as T.
    /// </summary>
    public sealed override object? Read(object? value, ProtoReader reader)
    {
        if (reader.CanProduceKXBox)
            return Box(ReadValue(reader), reader.BoxedIntPool);
        reader.RunStatus.BoxedCount++;
        return base.Read(value, reader);
    }

    /// <summary>
    /// Each type chooses how its value fits the pooled box; whoever empties the box must undo the
    /// same conversion.
    /// </summary>
    protected abstract KXBoxedInt Box(T value, KXBoxedIntPool pool);
}

public sealed class BooleanSerializer : NumberSerializer<bool>
{
    public override bool ReadValue(ProtoReader reader) => reader.ReadBoolean();
    public override void WriteValue(bool value, ProtoWriter writer) => ProtoWriter.WriteBoolean(value, writer);
    protected override KXBoxedInt Box(bool value, KXBoxedIntPool pool) => pool.Spawn(value ? 1 : 0);
}

public sealed class ByteSerializer : NumberSerializer<byte>
{
    public override byte ReadValue(ProtoReader reader) => reader.ReadByte();
    public override void WriteValue(byte value, ProtoWriter writer) => ProtoWriter.WriteByte(value, writer);
    protected override KXBoxedInt Box(byte value, KXBoxedIntPool pool) => pool.Spawn((int)value);
}

public sealed class SByteSerializer : NumberSerializer<sbyte>
{
    public override sbyte ReadValue(ProtoReader reader) => reader.ReadSByte();
    public override void WriteValue(sbyte value, ProtoWriter writer) => ProtoWriter.WriteSByte(value, writer);
    protected override KXBoxedInt Box(sbyte value, KXBoxedIntPool pool) => pool.Spawn((int)value);
}

/// <summary>A character travels as its number.</summary>
public sealed class CharSerializer : NumberSerializer<char>
{
    /// <summary>
    /// Each UInt16 is a valid char, so the cast loses nothing; 'A' travels as 65.
    /// </summary>
    public override char ReadValue(ProtoReader reader) => (char)reader.ReadUInt16();
    public override void WriteValue(char value, ProtoWriter writer) => ProtoWriter.WriteUInt16(value, writer);
    protected override KXBoxedInt Box(char value, KXBoxedIntPool pool) => pool.Spawn((int)value);
}

public sealed class Int16Serializer : NumberSerializer<short>
{
    public override short ReadValue(ProtoReader reader) => reader.ReadInt16();
    public override void WriteValue(short value, ProtoWriter writer) => ProtoWriter.WriteInt16(value, writer);
    protected override KXBoxedInt Box(short value, KXBoxedIntPool pool) => pool.Spawn((int)value);
}

public sealed class UInt16Serializer : NumberSerializer<ushort>
{
    public override ushort ReadValue(ProtoReader reader) => reader.ReadUInt16();
    public override void WriteValue(ushort value, ProtoWriter writer) => ProtoWriter.WriteUInt16(value, writer);
    protected override KXBoxedInt Box(ushort value, KXBoxedIntPool pool) => pool.Spawn((int)value);
}

public sealed class Int32Serializer : NumberSerializer<int>
{
    public override int ReadValue(ProtoReader reader) => reader.ReadInt32();
    public override void WriteValue(int value, ProtoWriter writer) => ProtoWriter.WriteInt32(value, writer);
    protected override KXBoxedInt Box(int value, KXBoxedIntPool pool) => pool.Spawn(value);
}

public sealed class UInt32Serializer : NumberSerializer<uint>
{
    public override uint ReadValue(ProtoReader reader) => reader.ReadUInt32();
    public override void WriteValue(uint value, ProtoWriter writer) => ProtoWriter.WriteUInt32(value, writer);
    /// <summary>
    /// The bits stay the same though the number may not: 4294967295 goes in as -1, and casting back
    /// to uint restores it.
    /// </summary>
    protected override KXBoxedInt Box(uint value, KXBoxedIntPool pool) => pool.Spawn((int)value);
}

public sealed class Int64Serializer : NumberSerializer<long>
{
    public override long ReadValue(ProtoReader reader) => reader.ReadInt64();
    public override void WriteValue(long value, ProtoWriter writer) => ProtoWriter.WriteInt64(value, writer);
    protected override KXBoxedInt Box(long value, KXBoxedIntPool pool) => pool.Spawn(value);
}

public sealed class UInt64Serializer : NumberSerializer<ulong>
{
    public override ulong ReadValue(ProtoReader reader) => reader.ReadUInt64();
    public override void WriteValue(ulong value, ProtoWriter writer) => ProtoWriter.WriteUInt64(value, writer);
    /// <summary>
    /// As with uint, large values turn negative: 18446744073709551615 goes in as -1.
    /// </summary>
    protected override KXBoxedInt Box(ulong value, KXBoxedIntPool pool) => pool.Spawn((long)value);
}

public sealed class SingleSerializer : NumberSerializer<float>
{
    public override float ReadValue(ProtoReader reader) => reader.ReadSingle();
    public override void WriteValue(float value, ProtoWriter writer) => ProtoWriter.WriteSingle(value, writer);
    /// <summary>
    /// Stores the bits, not the number: 1f goes in as 1065353216. Taking it out needs
    /// Int32BitsToSingle, as a plain cast from int would give 1065353216f.
    /// </summary>
    protected override KXBoxedInt Box(float value, KXBoxedIntPool pool) => pool.Spawn(BitConverter.SingleToInt32Bits(value));
}

public sealed class DoubleSerializer : NumberSerializer<double>
{
    public override double ReadValue(ProtoReader reader) => reader.ReadDouble();
    public override void WriteValue(double value, ProtoWriter writer) => ProtoWriter.WriteDouble(value, writer);
    protected override KXBoxedInt Box(double value, KXBoxedIntPool pool) => pool.Spawn(value);
}

/// <summary>
/// Built on ValueSerializer and not on NumberSerializer, so the untyped Read gives an ordinary box
/// and not a pooled one. The same holds for the dates, time spans and Guids below.
/// </summary>
public sealed class DecimalSerializer : ValueSerializer<decimal>
{
    public override decimal ReadValue(ProtoReader reader) => BclHelpers.ReadDecimal(reader);
    public override void WriteValue(decimal value, ProtoWriter writer) => BclHelpers.WriteDecimal(value, writer);
}

public sealed class StringSerializer : ValueSerializer<string>
{
    public override string ReadValue(ProtoReader reader) => reader.ReadString();
    public override void WriteValue(string value, ProtoWriter writer) => ProtoWriter.WriteString(value, writer);
}

public sealed class DateTimeSerializer(DataFormat dataFormat, TypeModel? model) : ValueSerializer<DateTime>
{
    /// <summary>
    /// Fixed when the node is made and used in both directions; a reader set to another format than
    /// the writer would misread the bytes.
    /// </summary>
    private readonly bool wellKnown = dataFormat == DataFormat.WellKnown;
    private readonly bool includeKind = model is { SerializeDateTimeKind: true };

    /// <summary>
    /// Needn't look at includeKind: ReadDateTime serves both of the other forms that WriteValue may
    /// choose.
    /// </summary>
    public override DateTime ReadValue(ProtoReader reader) =>
        wellKnown ? BclHelpers.ReadTimestamp(reader) : BclHelpers.ReadDateTime(reader);

    public override void WriteValue(DateTime value, ProtoWriter writer)
    {
        if (wellKnown)
            BclHelpers.WriteTimestamp(value, writer);
        else if (includeKind)
            BclHelpers.WriteDateTimeWithKind(value, writer);
        else
            BclHelpers.WriteDateTime(value, writer);
    }
}

public sealed class TimeSpanSerializer(DataFormat dataFormat) : ValueSerializer<TimeSpan>
{
    private readonly bool wellKnown = dataFormat == DataFormat.WellKnown;

    public override TimeSpan ReadValue(ProtoReader reader) =>
        wellKnown ? BclHelpers.ReadDuration(reader) : BclHelpers.ReadTimeSpan(reader);

    public override void WriteValue(TimeSpan value, ProtoWriter writer)
    {
        if (wellKnown)
            BclHelpers.WriteDuration(value, writer);
        else
            BclHelpers.WriteTimeSpan(value, writer);
    }
}

public sealed class GuidSerializer : ValueSerializer<Guid>
{
    public override Guid ReadValue(ProtoReader reader) => BclHelpers.ReadGuid(reader);
    public override void WriteValue(Guid value, ProtoWriter writer) => BclHelpers.WriteGuid(value, writer);
}

/// <summary>A type travels as its name, and only if the model maps it.</summary>
public sealed class SystemTypeSerializer : ValueSerializer<Type>
{
    public override Type ReadValue(ProtoReader reader) => reader.ReadType();
    public override void WriteValue(Type value, ProtoWriter writer) => ProtoWriter.WriteType(value, writer);
}

/// <summary>A value that travels as its text, because its type reads its own texts.</summary>
public sealed class ParseableSerializer : IProtoSerializer
{
    private readonly MethodInfo parse;

    private ParseableSerializer(MethodInfo parse) => this.parse = parse;

    public Type ExpectedType => parse.DeclaringType!;
    public bool RequiresOldValue => false;
    public bool ReturnsValue => true;

    /// <summary>
    /// Null unless the type itself has a public static Parse for texts, and, being a struct, a text form of its own.
    /// </summary>
    public static ParseableSerializer? TryCreate(Type type)
    {
        ArgumentNullException.ThrowIfNull(type);
        const BindingFlags own = BindingFlags.Public | BindingFlags.DeclaredOnly;
        // An inherited Parse isn't found, and one that returns another type is refused below,
        // since what Read gives back must be of ExpectedType.
        var parse = type.GetMethod("Parse", own | BindingFlags.Static, [typeof(string)]);
        if (parse is null || parse.ReturnType != type)
            return null;
        // A struct without its own ToString would be written as its type's name, which Parse
        // couldn't turn back into the value.
        if (type.IsValueType && type.GetMethod(nameof(ToString), own | BindingFlags.Instance, [])?.ReturnType != typeof(string))
            return null;
        return new(parse);
    }

    /// <summary>
    /// DoNotWrapExceptions lets a failure in Parse, such as a FormatException, reach the caller as
    /// itself and not inside a TargetInvocationException.
    /// </summary>
    public object? Read(object? value, ProtoReader reader) =>
        parse.Invoke(null, BindingFlags.DoNotWrapExceptions, null, [reader.ReadString()], null);

    public void Write(object value, ProtoWriter writer) => ProtoWriter.WriteString(value.ToString()!, writer);
}

public static class EnumSerializer
{
    /// <param name="map">Null when the members' own numbers are written, as for flags.</param>
    public static IProtoSerializer Create(Type enumType, EnumPair[]? map)
    {
        ArgumentNullException.ThrowIfNull(enumType);
        if (map is not null)
            Check(map);
        // The enumeration is known only at run time, so the generic node is made by reflection.
        // Check runs before that, as an exception from a constructor called this way would arrive
        // wrapped.
        return (IProtoSerializer)Activator.CreateInstance(typeof(EnumSerializer<>).MakeGenericType(enumType), [map])!;
    }

    /// <summary>
    /// Wire numbers and members must match one to one. Wire 1 for both A and B throws, as do wires
    /// 1 and 2 for A; the same pair twice passes, so a map can hold two names of one number.
    /// </summary>
    private static void Check(EnumPair[] map)
    {
        for (var i = 1; i < map.Length; i++)
            foreach (ref readonly var earlier in map.AsSpan(0, i))
            {
                var sameWire = map[i].WireValue == earlier.WireValue;
                // Equals on boxes compares their types as well: a boxed int 1 isn't equal to a
                // boxed long 1, so the raw values must all be of the underlying type.
                var sameRaw = map[i].RawValue.Equals(earlier.RawValue);
                if (sameWire && !sameRaw)
                    throw new ProtoException($"Multiple enums with wire-value {map[i].WireValue}");
                if (sameRaw && !sameWire)
                    throw new ProtoException($"Multiple enums with deserialized-value {map[i].RawValue}");
            }
    }
}

internal sealed class EnumSerializer<T>(EnumPair[]? map) : ValueSerializer<T> where T : struct, Enum
{
    private static readonly TypeCode underlying = Type.GetTypeCode(typeof(T));

    /// <summary>
    /// values, wireValues and boxes are parallel: one place in all three stands for one member.
    /// values is null without a map, and that is what the methods test.
    /// </summary>
    private readonly T[]? values = map?.Select(static one => (T)one.TypedValue).ToArray();
    private readonly int[] wireValues = map?.Select(static one => one.WireValue).ToArray() ?? [];
    private readonly object[] boxes = map?.Select(static one => one.TypedValue).ToArray() ?? [];

    /// <summary>A mapped value needs no new box.</summary>
    public override object? Read(object? value, ProtoReader reader) =>
        values is null ? ReadValue(reader) : boxes[ReadPlace(reader)];

    public override T ReadValue(ProtoReader reader) =>
        values is null ? FromWire(reader.ReadInt32()) : values[ReadPlace(reader)];

    public override void WriteValue(T value, ProtoWriter writer)
    {
        if (values is null)
        {
            var number = ToWire(value);
            // Only what fits an int can be written. For an enumeration of long, 2147483648 becomes
            // -2147483648 in the cast, differs and is refused; -1 stays -1 and passes.
            if (number != (int)number)
                ProtoWriter.ThrowEnumException(writer, value);
            ProtoWriter.WriteInt32((int)number, writer);
            return;
        }
        // A value outside the map, such as a combination of members, has no wire number and is
        // refused.
        var place = Array.IndexOf(values, value);
        if (place < 0)
            ProtoWriter.ThrowEnumException(writer, value);
        ProtoWriter.WriteInt32(wireValues[place], writer);
    }

    /// <summary>
    /// Searches in map order for the place that values and boxes share. An unknown number ends in
    /// ThrowEnumException, because callers use the result as an index and -1 mustn't reach them.
    /// </summary>
    private int ReadPlace(ProtoReader reader)
    {
        var wireValue = reader.ReadInt32();
        var place = wireValues.AsSpan().IndexOf(wireValue);
        if (place < 0)
            reader.ThrowEnumException(typeof(T), wireValue);
        return place;
    }

    /// <summary>
    /// Reinterprets the bits without a box, so the size that is read must match the underlying
    /// type. uint and ulong are taken as signed: 4294967295 in a uint becomes -1, fits an int, and
    /// FromWire restores it.
    /// </summary>
    private static long ToWire(T value) => underlying switch
    {
        TypeCode.SByte => Unsafe.As<T, sbyte>(ref value),
        TypeCode.Byte => Unsafe.As<T, byte>(ref value),
        TypeCode.Int16 => Unsafe.As<T, short>(ref value),
        TypeCode.UInt16 => Unsafe.As<T, ushort>(ref value),
        TypeCode.Int32 or TypeCode.UInt32 => Unsafe.As<T, int>(ref value),
        TypeCode.Int64 or TypeCode.UInt64 => Unsafe.As<T, long>(ref value),
        _ => throw new InvalidOperationException(),
    };

    /// <summary>
    /// The number is widened with its sign, and T takes the lowest bytes, which come first in
    /// little-endian memory. So -1 gives 4294967295 for uint and 18446744073709551615 for ulong.
    /// </summary>
    private static T FromWire(int wireValue)
    {
        long value = wireValue;
        return Unsafe.As<long, T>(ref value);
    }
}

/// <summary>A member of an enumeration and the number that stands for it in the bytes.</summary>
/// <param name="raw">The member's own number, of the enumeration's underlying type.</param>
public readonly struct EnumPair(int wireValue, object raw, Type type)
{
    public readonly object RawValue = raw;
    /// <summary>
    /// A box of the enumeration itself, since the untyped Read hands this very object out; RawValue
    /// only serves to compare and report.
    /// </summary>
    public readonly object TypedValue = Enum.ToObject(type, raw);
    public readonly int WireValue = wireValue;
}
