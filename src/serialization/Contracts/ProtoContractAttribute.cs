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
