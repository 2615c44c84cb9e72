namespace MLib;

/// <summary>Samples of whole object graphs leave out this type or member.</summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Struct | AttributeTargets.Field | AttributeTargets.Property, Inherited = false)]
public sealed class KXNoDeepCreateAttribute : Attribute;
