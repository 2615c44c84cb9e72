namespace MLib;

/// <summary>Says that a number is never below zero.</summary>
[AttributeUsage(AttributeTargets.All)]
public sealed class NonNegativeValueAttribute : Attribute;
