namespace QinglanValley;

/// <summary>The sign that stands before a value.</summary>
public sealed class StatSign
{
    public string Name = "";
    public Sprite Sign = null!;
}
