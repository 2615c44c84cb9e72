namespace RV58.Server.Shared;

/// <summary>What a stored record has there when nothing else is said. On the way to others nothing is left out for it.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class ColumnDefaultAttribute(object value) : Attribute
{
    public object Value { get; } = value;
}
