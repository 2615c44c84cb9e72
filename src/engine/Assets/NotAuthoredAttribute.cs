namespace Engine;

/// <summary>Keeps a public member from authors: it belongs to the running game.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class NotAuthoredAttribute : Attribute;
