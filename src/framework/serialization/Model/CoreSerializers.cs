/*
 * Picks the node and wire type for a single value, lets a bare value travel as a message, and
 * recognises unmarked types that a constructor can rebuild. TryGet tries enums, built-in types,
 * parseable types and finally messages of the model, and the first fit wins. RootValueSerializer
 * borrows its node from a ValueMember and adds the loop over fields. TupleTypes keeps no state and
 * looks only at a type's shape and marks.
 */
using System.Diagnostics.CodeAnalysis;
using System.Reflection;

namespace KXProtoBuf;

/// <summary>The node for one value of a type, and how it is laid out.</summary>
internal static class CoreSerializers
{
    /// <summary>Null for a type that is neither known here nor to the model.</summary>
    public static IProtoSerializer? TryGet(
        RuntimeTypeModel model, Type type, DataFormat format, bool overwriteList, out WireType wireType)
    {
        // An int? gets the same node as an int.
        type = Nullable.GetUnderlyingType(type) ?? type;
        // GetTypeCode reports an enum as its underlying integer, so enums have to be caught before
        // the built-in types. They go out as Variant whatever the format says.
        if (type.IsEnum)
        {
            wireType = WireType.Variant;
            return EnumSerializer.Create(type, model[type].GetEnumMap());
        }
        if (TryGetBuiltIn(model, type, format, overwriteList, out wireType) is { } builtIn)
            return builtIn;
        // Stands for both cases below, parseable values and messages, as each is written with its
        // length in front; only a group changes it.
        wireType = WireType.String;
        // Comes before the lookup in the model, so a type that is both parseable and marked is
        // treated as parseable when the model allows it.
        if (model.AllowParseableTypes && ParseableSerializer.TryCreate(type) is { } parseable)
            return parseable;
        if (model.FindOrAddAuto(type, demand: false, addWithContractOnly: true) is not { } message)
            return null;
        // Either the message or the member's format can ask for a group, which is closed by an end
        // marker and has no length in front.
        if (message.IsGroup || format == DataFormat.Group)
            wireType = WireType.StartGroup;
        return new SubItemSerializer(type, message.Root.Key, message, recursionCheck: true);
    }

    /// <summary>The serializer itself knows how such values travel.</summary>
    public static bool IsBuiltIn(Type type) =>
        TryGetBuiltIn(null, Nullable.GetUnderlyingType(type) ?? type, DataFormat.Default, false, out _) is not null;

    /// <summary>
    /// Gives null and None for a type it doesn't know, enums included. Only the matching arm runs,
    /// so a format is refused only by a type that checks it; a string, for instance, ignores it.
    /// The model is needed just for DateTimeSerializer, and IsBuiltIn passes null because it drops
    /// the node.
    /// </summary>
    private static IProtoSerializer? TryGetBuiltIn(
        RuntimeTypeModel? model, Type type, DataFormat format, bool overwriteList, out WireType wireType)
    {
        (IProtoSerializer?, WireType) found = Type.GetTypeCode(type) switch
        {
            _ when type.IsEnum => (null, WireType.None),
            TypeCode.SByte => (new SByteSerializer(), Integer(WireType.Fixed32)),
            TypeCode.Byte => (new ByteSerializer(), Integer(WireType.Fixed32)),
            TypeCode.Int16 => (new Int16Serializer(), Integer(WireType.Fixed32)),
            TypeCode.UInt16 => (new UInt16Serializer(), Integer(WireType.Fixed32)),
            TypeCode.Int32 => (new Int32Serializer(), Integer(WireType.Fixed32)),
            TypeCode.UInt32 => (new UInt32Serializer(), Integer(WireType.Fixed32)),
            TypeCode.Int64 => (new Int64Serializer(), Integer(WireType.Fixed64)),
            TypeCode.UInt64 => (new UInt64Serializer(), Integer(WireType.Fixed64)),
            TypeCode.Boolean => (new BooleanSerializer(), WireType.Variant),
            TypeCode.Char => (new CharSerializer(), WireType.Variant),
            TypeCode.Single => (new SingleSerializer(), WireType.Fixed32),
            TypeCode.Double => (new DoubleSerializer(), WireType.Fixed64),
            TypeCode.Decimal => (new DecimalSerializer(), WireType.String),
            TypeCode.DateTime => (new DateTimeSerializer(format, model), Time()),
            TypeCode.String => (new StringSerializer(), WireType.String),
            _ when type == typeof(TimeSpan) => (new TimeSpanSerializer(format), Time()),
            _ when type == typeof(Guid) => (new GuidSerializer(), WireType.String),
            _ when type == typeof(Uri) => (new StringSerializer(), WireType.String),
            _ when type == typeof(Type) => (new SystemTypeSerializer(), WireType.String),
            _ when type == typeof(byte[]) => (new BlobSerializer(overwriteList), WireType.String),
            _ => (null, WireType.None),
        };
        (var node, wireType) = found;
        return node;

        // The caller names the fixed size: 64 bits for long and ulong, 32 for the smaller types,
        // so even a byte takes four bytes under FixedSize. ZigZag keeps small negative numbers
        // short. Group and WellKnown make no sense for a number and throw.
        WireType Integer(WireType fixedSize) => format switch
        {
            DataFormat.Default or DataFormat.TwosComplement => WireType.Variant,
            DataFormat.ZigZag => WireType.SignedVariant,
            DataFormat.FixedSize => fixedSize,
            _ => throw NoSuchFormat(),
        };

        // Times have no variable-length form, so ZigZag and TwosComplement throw here although
        // integers accept them.
        WireType Time() => format switch
        {
            DataFormat.Default or DataFormat.WellKnown => WireType.String,
            DataFormat.FixedSize => WireType.Fixed64,
            DataFormat.Group => WireType.StartGroup,
            _ => throw NoSuchFormat(),
        };

        Exception NoSuchFormat() => new InvalidOperationException($"A {type} can't be laid out as {format}");
    }
}

/// <summary>A value that stands alone: it is the field <see cref="Serializer.ListItemTag"/> of a message.</summary>
internal sealed class RootValueSerializer(RuntimeTypeModel model, Type type) : IProtoSerializer
{
    /// <summary>
    /// Built once through ValueMember, so that a lone value is laid out just like a member with
    /// this number.
    /// </summary>
    private readonly IProtoSerializer tail = new ValueMember(model, Serializer.ListItemTag, type).BuildValueSerializer();

    public Type ExpectedType => type;
    public bool RequiresOldValue => true;
    public bool ReturnsValue => true;

    public void Write(object value, ProtoWriter writer) => tail.Write(value, writer);

    /// <summary>
    /// Each occurrence of the field receives the result of the one before, if the tail asks for it,
    /// so a value can grow over several occurrences. Where no field gives a value, the old one is
    /// returned, or an empty one if there was none.
    /// </summary>
    public object? Read(object? value, ProtoReader reader)
    {
        // This entry belongs to the message being read; the Pop after the loop has to match it, or
        // the surrounding container would find the wrong entry on top.
        reader.ContainerKXBoxConsumerStack.Push(false);
        // A header of zero or less ends the message. Unknown fields have to be skipped, since the
        // next header begins only after their content.
        while (reader.ReadFieldHeader() is var field and > 0)
            if (field == Serializer.ListItemTag)
                value = tail.Read(tail.RequiresOldValue ? value : null, reader) ?? value;
            else
                reader.SkipField();
        reader.ContainerKXBoxConsumerStack.Pop();
        return value ?? CollectionTypes.CreateEmpty(type);
    }
}

/// <summary>Finds the types that are messages without a mark: pairs and the like.</summary>
internal static class TupleTypes
{
    /// <summary>
    /// The one constructor that takes all public members, by their names. They can't be changed, except in types that call
    /// themselves tuples.
    /// </summary>
    public static bool TryResolve(Type type, [NotNullWhen(true)] out ConstructorInfo? constructor, out MemberInfo[] members)
    {
        constructor = null;
        members = [];
        // Marked types are left to their marks, even if a constructor would fit.
        if (type.IsAbstract || type.IsPrimitive || type.IsEnum || ContractMarks.IsMarked(type))
            return false;
        const BindingFlags visible = BindingFlags.Instance | BindingFlags.Public;
        // ValueTuple has public writable fields and would fail the next test without this
        // exception. The name alone decides, so it holds for any type with Tuple in its name.
        var isTuple = type.Name.Contains("Tuple", StringComparison.Ordinal);
        var fields = type.GetFields(visible);
        var properties = Array.FindAll(type.GetProperties(visible), static one => one.GetIndexParameters().Length == 0);
        // GetSetMethod finds public setters only, so a private one does no harm. An init setter is
        // public and rules the type out.
        if (!isTuple && (fields.Any(static one => !one.IsInitOnly) || properties.Any(static one => one.GetSetMethod() is not null)))
            return false;
        MemberInfo[] all = [.. fields, .. properties];
        foreach (var candidate in type.GetConstructors())
        {
            // Names match without regard to case, but types have to be equal: KeyValuePair's key
            // and value find Key and Value. The result follows the parameters, so members[i]
            // belongs to argument i.
            var ordered = Array.ConvertAll(candidate.GetParameters(), one => Array.Find(all, member =>
                member.Name.Equals(one.Name, StringComparison.OrdinalIgnoreCase) && AccessorMember.TypeOf(member) == one.ParameterType));
            // Equal lengths make sure that no public member is lost when the object is rebuilt. A
            // constructor without parameters never counts.
            if (ordered.Length == 0 || ordered.Length != all.Length || ordered.Contains(null))
                continue;
            // Two fitting constructors, such as (a, b) and (b, a), leave the order of members
            // open, so the type is refused. The out values then still hold the first one; go by
            // the result.
            if (constructor is not null)
                return false;
            (constructor, members) = (candidate, ordered!);
        }
        return constructor is not null;
    }
}
