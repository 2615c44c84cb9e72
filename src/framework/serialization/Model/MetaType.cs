using System.Reflection;

namespace KXProtoBuf;

/// <summary>A type of a model, with what its message consists of. It can be changed until it is used.</summary>
public sealed partial class MetaType : ISerializerProxy
{
    private readonly List<ValueMember> fields = [];
    private volatile SubType[] subTypes = [];
    private volatile IProtoSerializer? serializer;

    internal MetaType(RuntimeTypeModel model, Type type, int key)
    {
        Model = model;
        Type = type;
        Key = key;
        Callbacks = new(this);
    }

    public Type Type { get; }
    public RuntimeTypeModel Model { get; }
    public CallbackSet Callbacks { get; }

    /// <summary>The type that lists this one among its derived types.</summary>
    public MetaType? BaseType { get; private set; }

    /// <summary>What is made for this type, if it isn't the type itself.</summary>
    public Type? ConstructType { get; set => field = Changed(value); }

    /// <summary>A static method that makes the objects.</summary>
    public MethodInfo? Factory { get; set => field = Changed(value is null ? null : CallbackSet.Checked(value)); }

    public bool UseConstructor { get; set => field = Changed(value); } = true;

    /// <summary>The type that travels in its place.</summary>
    public Type? Surrogate { get; set => field = Changed(value); }

    /// <summary>Inside others the message ends with a mark instead of beginning with its length.</summary>
    public bool IsGroup { get; set => field = Changed(value); }

    /// <summary>An object of this type that several members mean stays one object.</summary>
    public bool AsReferenceDefault => IsReferenceByDefault(Type);

    internal static bool IsReferenceByDefault(Type type) =>
        type.GetCustomAttribute<ProtoContractAttribute>(inherit: false)?.AsReferenceDefault == true;

    /// <summary>An enumeration's values travel as their own numbers, known or not.</summary>
    public bool EnumPassthru { get; set => field = Changed(value); }

    /// <summary>The model's number for the type.</summary>
    internal int Key { get; }

    internal MetaType Root => BaseType?.Root ?? this;
    internal IEnumerable<MetaType> BaseTypes => BaseType is null ? [] : BaseType.BaseTypes.Prepend(BaseType);

    public IProtoSerializer Serializer => serializer ?? BuildOnce();

    /// <summary>Adds a field or property, by default under the next free number.</summary>
    public MetaType Add(string memberName) => Add(NextFieldNumber, memberName);

    /// <inheritdoc cref="Add(string)"/>
    public MetaType Add(string memberName, out ValueMember member) => Add(NextFieldNumber, memberName, out member);

    /// <inheritdoc cref="Add(string)"/>
    public MetaType Add(int fieldNumber, string memberName) => Add(fieldNumber, memberName, out _);

    /// <inheritdoc cref="Add(string)"/>
    public MetaType Add(int fieldNumber, string memberName, out ValueMember member)
    {
        const BindingFlags instance = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;
        var found = (MemberInfo?)Type.GetField(memberName, instance) ?? Type.GetProperty(memberName, instance)
            ?? throw new ArgumentException($"Unable to determine member: {memberName}", nameof(memberName));
        member = Add(fieldNumber, found);
        return this;
    }

    /// <summary>Adds members under the next free numbers.</summary>
    public MetaType Add(string[] memberNames)
    {
        ArgumentNullException.ThrowIfNull(memberNames);
        foreach (var name in memberNames)
            Add(name);
        return this;
    }

    /// <param name="fieldNumber">The field of this type that holds the members of the derived one.</param>
    public MetaType AddSubType(int fieldNumber, Type derivedType, DataFormat dataFormat = DataFormat.Default)
    {
        ArgumentNullException.ThrowIfNull(derivedType);
        ArgumentOutOfRangeException.ThrowIfLessThan(fieldNumber, 1);
        if (Type.IsValueType || Type.IsSealed)
            throw new InvalidOperationException("Sub-types can only be added to non-sealed classes");
        if (!Type.IsAssignableFrom(derivedType))
            throw new ArgumentException($"{derivedType} is not a valid sub-type of {Type}", nameof(derivedType));
        var derived = Model[derivedType];
        Model.Change(() =>
        {
            ThrowIfFrozen();
            derived.SetBaseType(this);
            subTypes = [.. subTypes, new(fieldNumber, derived, dataFormat)];
            Model.ResetKeyCache("AddSubType", Type, derivedType);
        });
        return this;
    }

    internal void ThrowIfFrozen()
    {
        Model.ThrowIfFrozen();
        if (serializer is not null)
            throw new InvalidOperationException(
                $"The type cannot be changed once a serializer has been generated for {Type}");
    }

    private int NextFieldNumber =>
        fields.Select(static one => one.FieldNumber).Concat(subTypes.Select(static one => one.FieldNumber)).Append(0).Max() + 1;

    private ValueMember Add(int fieldNumber, MemberInfo member)
    {
        var added = new ValueMember(this, fieldNumber, member);
        if (Model.UseImplicitZeroDefaults)
            added.DefaultValue = GetZero(added.MemberType);
        Model.Change(() =>
        {
            ThrowIfFrozen();
            fields.Add(added);
        });
        return added;
    }

    private void SetBaseType(MetaType baseType)
    {
        ThrowIfFrozen();
        if (BaseType is not null && BaseType != baseType)
            throw new InvalidOperationException($"Type '{Type}' can only participate in one inheritance hierarchy");
        if (baseType == this || baseType.BaseTypes.Contains(this))
            throw new InvalidOperationException($"Cyclic inheritance of '{Type}' is not allowed");
        BaseType = baseType;
    }

    private IProtoSerializer BuildOnce()
    {
        MakeFreshObjects();
        Model.Change(() => serializer ??= BuildSerializer());
        return serializer!;
    }

    private IProtoSerializer BuildSerializer()
    {
        if (Type.IsEnum)
            return new RootValueSerializer(Model, Type);
        if (Surrogate is not null)
            return SurrogateSerializer.Create(Type, Surrogate, Model[Surrogate].Root.Serializer);
        if (fields.Count == 0 && TupleTypes.TryResolve(Type, out var constructor, out var members))
            return new TupleSerializer(Model, constructor, members);
        var derived = subTypes;
        return new TypeSerializer(
            this,
            [.. fields.Select(static one => one.FieldNumber), .. derived.Select(static one => one.FieldNumber)],
            [.. fields.Select(static one => one.BuildSerializer()), .. derived.Select(static one => one.BuildSerializer())]);
    }

    private T Changed<T>(T value)
    {
        ThrowIfFrozen();
        return value;
    }
}
