namespace KXProtoBuf;

/// <summary>The application makes the list or array, in its full size; reading fills it and never replaces it.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class KXFullCollectionAttribute : Attribute;
