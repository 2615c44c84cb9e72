namespace KXProtoBuf;

/// <summary>A type that travels as a message.</summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Struct | AttributeTargets.Enum | AttributeTargets.Interface, Inherited = false)]
public sealed class ProtoContractAttribute : Attribute
{
    internal bool? InferTagFromNameIfSet { get; private set; }
    internal bool? EnumPassthruIfSet { get; private set; }

    /// <summary>Which members belong to the message without a mark of their own.</summary>
    public ImplicitFields ImplicitFields { get; set; }

    /// <summary>Where the numbers begin that members get by the order of their names.</summary>
    public int ImplicitFirstTag { get; set; } = 1;

    /// <summary>Marked members without a number get one by the order of their names.</summary>
    public bool InferTagFromName
    {
        get => InferTagFromNameIfSet ?? false;
        set => InferTagFromNameIfSet = value;
    }

    /// <summary>Is added to the order numbers of a data contract, which may begin with 0.</summary>
    public int DataMemberOffset { get; set; }

    /// <summary>Objects are read into without running a constructor.</summary>
    public bool SkipConstructor { get; set; }

    /// <summary>The type has items, and yet it is its members that travel.</summary>
    public bool IgnoreListHandling { get; set; }

    /// <summary>For an enumeration: any number is allowed, as flags do without asking.</summary>
    public bool EnumPassthru
    {
        get => EnumPassthruIfSet ?? false;
        set => EnumPassthruIfSet = value;
    }

    /// <summary>Inside others the message ends with a mark, and nobody has to know its length beforehand.</summary>
    public bool IsGroup { get; set; }

    /// <summary>All members that mean such an object do it by <see cref="ProtoMemberAttribute.AsReference"/>.</summary>
    public bool AsReferenceDefault { get; set; }

    /// <summary>The type that travels instead, with conversions in one of the two.</summary>
    public Type? Surrogate { get; set; }
}

public enum ImplicitFields
{
    /// <summary>Only members that are marked.</summary>
    None = 0,

    /// <summary>Public fields, and public properties that can be read back.</summary>
    AllPublic = 1,

    /// <summary>Fields, hidden ones too, and no properties.</summary>
    AllFields = 2,
}

/// <summary>A member of a message.</summary>
/// <param name="tag">
/// Its number, which never changes: stored files and peers know the member by it. 0 leaves it to the contract to number
/// its members by name.
/// </param>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class ProtoMemberAttribute(int tag = 0) : Attribute
{
    public int Tag { get; } = tag;

    /// <summary>Stands for the member's own name where names give numbers, so that a member can be renamed.</summary>
    public string? Name { get; set; }

    public DataFormat DataFormat { get; set; }

    /// <summary>Is written even when it has its default value.</summary>
    public bool IsRequired { get; set; }

    /// <summary>Numbers of a collection follow each other without headers.</summary>
    public bool IsPacked { get; set; }

    /// <summary>What is read replaces a collection instead of being added to it.</summary>
    public bool OverwriteList { get; set; }

    /// <summary>An object that several members mean is one object after reading, too. It may lead back to itself.</summary>
    public bool AsReference { get; set; }

    /// <summary>The object's own type travels with it. It needs a contract, and the reader has to know it.</summary>
    public bool DynamicType { get; set; }
}

/// <summary>On a base type: objects of the derived type can stand for it, with their own members in this field.</summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Interface, AllowMultiple = true, Inherited = false)]
public sealed class ProtoIncludeAttribute(int tag, Type knownType) : Attribute
{
    public int Tag { get; } = tag;
    public Type KnownType { get; } = knownType;
    public DataFormat DataFormat { get; set; }
}

/// <summary>The member never travels.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class ProtoIgnoreAttribute : Attribute;

/// <summary>How the keys and values of a dictionary are laid out.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class ProtoMapAttribute : Attribute
{
    public DataFormat KeyFormat { get; set; }
    public DataFormat ValueFormat { get; set; }
}

/// <summary>The application makes the list or array, in its full size; reading fills it and never replaces it.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class KXFullCollectionAttribute : Attribute;

/// <summary>The number that stands for a member of an enumeration instead of its own.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class ProtoEnumAttribute(int value) : Attribute
{
    public int Value { get; } = value;
}

/// <summary>A static method that converts to or from a surrogate, before any conversion operator.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class ProtoConverterAttribute : Attribute;

/// <summary>A method to call before the object is written.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class ProtoBeforeSerializationAttribute : Attribute;

/// <summary>A method to call after the object was written.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class ProtoAfterSerializationAttribute : Attribute;

/// <summary>A method to call before members are read into the object.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class ProtoBeforeDeserializationAttribute : Attribute;

/// <summary>A method to call after the object was read.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class ProtoAfterDeserializationAttribute : Attribute;
