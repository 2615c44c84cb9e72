namespace MLib;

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
