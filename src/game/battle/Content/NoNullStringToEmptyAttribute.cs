namespace K7.BattleSystem;

/// <summary>A text that its file leaves empty is "", not null. On a class, this goes for all its texts.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Class)]
public sealed class NoNullStringToEmptyAttribute : Attribute;
