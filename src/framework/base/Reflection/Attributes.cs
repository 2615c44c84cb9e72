namespace MLib;

/// <summary>The member is stored with the rows of its table although its XML has no place for it.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class KXProtoMemberAttribute : Attribute;

/// <summary>The member isn't stored with the rows of its table although its XML has a place for it.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class KXNoProtoMemberAttribute : Attribute;

/// <summary>Samples of whole object graphs leave out this type or member.</summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Struct | AttributeTargets.Field | AttributeTargets.Property, Inherited = false)]
public sealed class KXNoDeepCreateAttribute : Attribute;

/// <summary>Says between which whole numbers a value lies, both included.</summary>
[AttributeUsage(AttributeTargets.All)]
public sealed class ValueRangeAttribute : Attribute
{
    public ValueRangeAttribute(long from, long to) => (From, To) = (from, to);
    public ValueRangeAttribute(ulong from, ulong to) => (From, To) = (from, to);
    public ValueRangeAttribute(long value) : this(value, value) { }
    public ValueRangeAttribute(ulong value) : this(value, value) { }

    /// <summary>A long or a ulong, as it was written.</summary>
    public object From { get; }
    public object To { get; }
}

/// <summary>Says that a number is never below zero.</summary>
[AttributeUsage(AttributeTargets.All)]
public sealed class NonNegativeValueAttribute : Attribute;

/// <summary>Says that a property holds the style of the items in a list control.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class XamlItemStyleOfItemsControlAttribute : Attribute;
