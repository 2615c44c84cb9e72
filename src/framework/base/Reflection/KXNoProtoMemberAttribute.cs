namespace MLib;

/// <summary>The member isn't stored with the rows of its table although its XML has a place for it.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class KXNoProtoMemberAttribute : Attribute;
