namespace KXProtoBuf;

/// <summary>A message whose objects don't come back as they went, for good reasons: checks leave it out.</summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Struct | AttributeTargets.Enum, Inherited = false)]
public sealed class PBTestSkipAttribute : Attribute;
