/// <summary>Marks something of a card as a button.</summary>
[AttributeUsage(AttributeTargets.All)]
public sealed class CardButtonAttribute(string label = "") : Attribute
{
    public string Label { get; } = label;
}
