using System.Reflection;

namespace KXProtoBuf;

/// <summary>A member of a message type. It can be changed until the type is used.</summary>
public sealed class ValueMember
{
    private readonly RuntimeTypeModel model;
    private readonly MetaType? parent;

    internal ValueMember(MetaType parent, int fieldNumber, MemberInfo member)
        : this(parent.Model, fieldNumber, member is FieldInfo field ? field.FieldType : ((PropertyInfo)member).PropertyType)
    {
        this.parent = parent;
        Member = member;
        IsMap = CollectionTypes.IsMap(MemberType);
    }

    /// <summary>A value that isn't a member of anything.</summary>
    internal ValueMember(RuntimeTypeModel model, int fieldNumber, Type memberType)
    {
        ArgumentOutOfRangeException.ThrowIfLessThan(fieldNumber, 1);
        this.model = model;
        FieldNumber = fieldNumber;
        MemberType = memberType;
    }

    public int FieldNumber { get; }
    public MemberInfo? Member { get; }
    public Type MemberType { get; }

    public DataFormat DataFormat { get; set => field = Changed(value); }

    /// <summary>The entries of a dictionary leave out keys and values that are zero or empty.</summary>
    public bool IsMap { get; set => field = Changed(value); }

    public DataFormat MapKeyFormat { get; set => field = Changed(value); }
    public DataFormat MapValueFormat { get; set => field = Changed(value); }

    /// <summary>The value must be laid out as here.</summary>
    public bool IsStrict { get; set => field = Changed(value); }

    public bool IsPacked { get; set => field = Changed(value); }

    /// <summary>Is written even when it has its default value.</summary>
    public bool IsRequired { get; set => field = Changed(value); }

    /// <summary>What is read replaces a collection instead of being added to it.</summary>
    public bool OverwriteList { get; set => field = Changed(value); }

    /// <summary>An object that is meant again stays the same.</summary>
    public bool AsReference { get; set => field = Changed(value); }

    /// <summary>The type of the object travels with it.</summary>
    public bool DynamicType { get; set => field = Changed(value); }

    /// <summary>Items may be null.</summary>
    public bool SupportNull { get; set => field = Changed(value); }

    /// <summary>What the member is when nobody has written it.</summary>
    public object? DefaultValue { get; set => field = Changed(value); }

    /// <summary>Whether the member of an object is to be written.</summary>
    internal Func<object, bool>? GetSpecified { get; set; }

    /// <summary>Hears that the member of an object was read.</summary>
    internal Action<object, bool>? SetSpecified { get; set; }

    internal ProtoDecoratorBase BuildSerializer()
    {
        var node = MemberDecorator.Create(model, parent!.Type, Member!, BuildValueSerializer());
        return GetSpecified is null && SetSpecified is null ? node : new MemberSpecifiedDecorator(GetSpecified, SetSpecified, node);
    }

    /// <summary>The nodes of the value, without those that take it out of an object.</summary>
    internal IProtoSerializer BuildValueSerializer()
    {
        if (CollectionTypes.GetItemType(MemberType) is { } itemType)
            return CollectionTypes.TryGetMapTypes(MemberType, out var key, out var value)
                ? BuildMap(key, value)
                : BuildCollection(itemType);
        var tail = GetCore(MemberType, out var wireType);
        IProtoSerializer node = new TagDecorator(FieldNumber, wireType, IsStrict, tail);
        if (DefaultValue is not null && !IsRequired && GetSpecified is null && (parent?.StartsWith(Member!, DefaultValue) ?? true))
            node = new DefaultValueDecorator(DefaultValue, node);
        return MemberType == typeof(Uri) ? new UriDecorator(node) : node;
    }

    private ProtoDecoratorBase BuildCollection(Type itemType)
    {
        var item = GetCore(itemType, out var wireType);
        IProtoSerializer node = new TagDecorator(SupportNull ? 1 : FieldNumber, wireType, IsStrict, item);
        if (SupportNull)
        {
            wireType = WireType.StartGroup;
            node = new TagDecorator(FieldNumber, wireType, strict: false, new NullDecorator(node));
        }
        return CollectionDecorator.Create(model, MemberType, itemType, node, new(
            FieldNumber, ProtoWriter.CanBePacked(wireType) ? wireType : WireType.None, IsPacked,
            Member is null || MemberDecorator.CanWrite(Member), OverwriteList, SupportNull,
            Member?.IsDefined(typeof(KXFullCollectionAttribute)) ?? false));
    }

    private ProtoDecoratorBase BuildMap(Type key, Type value)
    {
        return Node.Create(
            typeof(MapDecorator<,>), [key, value],
            MemberType, FieldNumber, OverwriteList, BuildPart(1, key, MapKeyFormat), BuildPart(2, value, MapValueFormat));

        IProtoSerializer BuildPart(int tag, Type type, DataFormat format) => new ValueMember(model, tag, type)
        {
            DataFormat = format,
            DefaultValue = !IsMap ? null : type == typeof(string) ? "" : MetaType.GetZero(type),
        }.BuildValueSerializer();
    }

    private IProtoSerializer GetCore(Type type, out WireType wireType)
    {
        if (AsReference && type.IsValueType)
            throw new InvalidOperationException("AsReference cannot be used with value-types");
        var isShared = AsReference || MetaType.IsReferenceByDefault(type);
        if ((isShared || DynamicType) && !CoreSerializers.IsBuiltIn(type))
        {
            wireType = DataFormat == DataFormat.Group ? WireType.StartGroup : WireType.String;
            var message = model.FindOrAddAuto(type, demand: !DynamicType, addWithContractOnly: true);
            return new ReferenceSerializer(type, message?.Root.Key ?? -1, isShared, DynamicType);
        }
        return CoreSerializers.TryGet(model, type, DataFormat, OverwriteList, out wireType)
            ?? throw new InvalidOperationException($"No serializer defined for type: {type}");
    }

    private T Changed<T>(T value)
    {
        parent?.ThrowIfFrozen();
        return value;
    }
}

/// <summary>How a member's values are laid out, where its type leaves a choice.</summary>
public enum DataFormat
{
    Default = 0,

    /// <summary>Small negative numbers are short.</summary>
    ZigZag = 1,

    TwosComplement = 2,
    FixedSize = 3,

    /// <summary>A message ends with a mark instead of beginning with its length.</summary>
    Group = 4,

    /// <summary>Times as everybody knows them, Timestamp and Duration.</summary>
    WellKnown = 5,
}
