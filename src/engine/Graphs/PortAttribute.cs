namespace Engine;

/// <summary>Declares ports of a node class: on the class by their names, on a member one of that member's name.</summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Field | AttributeTargets.Property, AllowMultiple = true)]
public abstract class PortAttribute(params string[] names) : Attribute
{
    public IReadOnlyList<string> Names { get; } = names;
}
