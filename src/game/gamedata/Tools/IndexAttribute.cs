namespace RV58.Server.Shared;

/// <summary>Stored records are looked up by this member, or on a class by these together.</summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Property, AllowMultiple = true)]
public sealed class IndexAttribute(params string[] members) : Attribute
{
    public IReadOnlyList<string> Members { get; } = members;
}
