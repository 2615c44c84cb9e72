namespace MLib;

/// <summary>The member is stored with the rows of its table although its XML has no place for it.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class KXProtoMemberAttribute : Attribute;
