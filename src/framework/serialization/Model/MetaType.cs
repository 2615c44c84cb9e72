using System.ComponentModel;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace KXProtoBuf;

/// <summary>A type of a model, with what its message consists of. It can be changed until it is used.</summary>
public sealed class MetaType : ISerializerProxy
{
    private readonly List<ValueMember> fields = [];
    private volatile SubType[] subTypes = [];
    private volatile IProtoSerializer? serializer;
    private object? freshObject;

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

    // What the marks on the type say, taken over when the model gets to know it.

    internal void ReadMarks()
    {
        // A base or interface may list this type as derived from it.
        for (var parent = Type.BaseType; parent is not null; parent = parent.BaseType)
            AddParent(parent);
        foreach (var parent in Type.GetInterfaces())
            AddParent(parent);

        var contract = Type.GetCustomAttribute<ProtoContractAttribute>(inherit: false);
        EnumPassthru = contract?.EnumPassthruIfSet ?? Type.IsDefined(typeof(FlagsAttribute));
        if (Type.IsEnum)
            return;
        if (contract is not null)
        {
            UseConstructor = !contract.SkipConstructor;
            IsGroup = contract.IsGroup;
            Surrogate = contract.Surrogate;
        }
        foreach (var include in Type.GetCustomAttributes<ProtoIncludeAttribute>(inherit: false))
            AddSubType(include.Tag, include.KnownType, include.DataFormat);
        foreach (var marked in new ContractMarks(Type, Model.InferTagFromNameDefault).GetMembers())
            AddMarked(marked);
        Callbacks.ReadMarks();
    }

    /// <summary>Null when any number is allowed.</summary>
    internal EnumPair[]? GetEnumMap() => EnumPassthru
        ? null
        : [.. Type.GetFields(BindingFlags.Public | BindingFlags.Static).Select(one =>
        {
            var raw = one.GetRawConstantValue()!;
            var wireValue = one.GetCustomAttribute<ProtoEnumAttribute>()?.Value ?? unchecked((int)Convert.ToInt64(raw, null));
            return new EnumPair(wireValue, raw, Type);
        })];

    private void AddParent(Type parent)
    {
        if (parent.IsDefined(typeof(ProtoIncludeAttribute), inherit: false))
            _ = Model[parent];
    }

    private void AddMarked(ContractMarks.Marked marked)
    {
        var (member, tag, settings) = marked;
        var added = Add(tag, member);
        if (settings is not null)
        {
            added.DataFormat = settings.DataFormat;
            added.IsRequired = settings.IsRequired;
            added.IsPacked = settings.IsPacked;
            added.OverwriteList = settings.OverwriteList;
            added.AsReference = settings.AsReference;
            added.DynamicType = settings.DynamicType;
        }
        if (member.GetCustomAttribute<ProtoMapAttribute>() is { } map)
        {
            added.MapKeyFormat = map.KeyFormat;
            added.MapValueFormat = map.ValueFormat;
        }
        if (member.GetCustomAttribute<DefaultValueAttribute>() is { Value: { } value })
            added.DefaultValue = ParseDefault(added.MemberType, value);
        FindSpecified(added);
    }

    /// <summary>A member X can be switched by a method ShouldSerializeX or by a bool XSpecified.</summary>
    private void FindSpecified(ValueMember added)
    {
        const BindingFlags instance = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;
        var name = added.Member!.Name;
        if (Type.GetMethod("ShouldSerialize" + name, instance, []) is { } method && method.ReturnType == typeof(bool))
            added.GetSpecified = owner => (bool)method.Invoke(owner, BindingFlags.DoNotWrapExceptions, null, null, null)!;
        else if (Type.GetField(name + "Specified", instance) is { } field && field.FieldType == typeof(bool))
            SwitchBy(new(field), canSet: true);
        else if (Type.GetProperty(name + "Specified", instance) is { CanRead: true } property && property.PropertyType == typeof(bool))
            SwitchBy(new(property, property.GetSetMethod(nonPublic: true)), property.CanWrite);

        void SwitchBy(MemberAccess<bool> access, bool canSet)
        {
            added.GetSpecified = access.Get;
            added.SetSpecified = canSet ? access.Set : null;
        }
    }

    private static object? ParseDefault(Type type, object value)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        return type.IsInstanceOfType(value) ? value
            : value is string text ? TypeDescriptor.GetConverter(type).ConvertFromInvariantString(text)
            : type.IsEnum ? Enum.ToObject(type, value)
            : Convert.ChangeType(value, type, System.Globalization.CultureInfo.InvariantCulture);
    }

    // A member isn't written if a new object has its value anyway. That isn't always zero.

    private IEnumerable<MetaType> WithDerivedTypes =>
        subTypes.SelectMany(static one => one.DerivedType.WithDerivedTypes).Prepend(this);

    /// <summary>The value that is left out by default; null for a type that has none.</summary>
    internal static object? GetZero(Type type) =>
        type.IsPrimitive || type.IsEnum || type == typeof(decimal) || type == typeof(TimeSpan) || type == typeof(Guid)
            ? RuntimeHelpers.GetUninitializedObject(type)
            : null;

    /// <summary>Whether all new objects have this value, also those of derived types. Where that can't be told: no.</summary>
    internal bool StartsWith(MemberInfo member, object value)
    {
        try
        {
            return WithDerivedTypes.All(one => one.Type.IsAbstract || one.freshObject is { } fresh
                && value.Equals(member is FieldInfo field ? field.GetValue(fresh) : ((PropertyInfo)member).GetValue(fresh)));
        }
        catch (TargetInvocationException)
        {
            return false;
        }
    }

    /// <summary>Comes before the model's lock is taken: constructors may wait for others who need it.</summary>
    private void MakeFreshObjects()
    {
        if (!Type.IsEnum && fields.Exists(static one => one.DefaultValue is not null))
            foreach (var one in WithDerivedTypes)
                one.MakeFreshObject();
    }

    private void MakeFreshObject()
    {
        if (Type.IsAbstract || freshObject is not null)
            return;
        var type = ConstructType ?? Type;
        try
        {
            freshObject = UseConstructor ? Activator.CreateInstance(type, nonPublic: true) : RuntimeHelpers.GetUninitializedObject(type);
        }
        catch (Exception e) when (e is MissingMethodException or TargetInvocationException)
        {
            // Then all members are written, whatever they are.
        }
    }
}

/// <summary>A derived type, and the field of its base that holds its own members.</summary>
public sealed record SubType(int FieldNumber, MetaType DerivedType, DataFormat DataFormat)
{
    internal ProtoDecoratorBase BuildSerializer()
    {
        var wireType = DataFormat == DataFormat.Group ? WireType.StartGroup : WireType.String;
        var node = new SubItemSerializer(DerivedType.Type, DerivedType.Key, DerivedType, recursionCheck: false);
        return new TagDecorator(FieldNumber, wireType, strict: false, node);
    }
}
