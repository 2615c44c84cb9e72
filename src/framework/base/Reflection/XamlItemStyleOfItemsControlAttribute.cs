namespace MLib;

/// <summary>Says that a property holds the style of the items in a list control.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class XamlItemStyleOfItemsControlAttribute : Attribute;
