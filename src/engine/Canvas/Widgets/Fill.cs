namespace Engine;

/// <summary>The way in which a filled picture grows.</summary>
public enum Fill
{
    ToRight,
    ToLeft,
    ToTop,
    ToBottom,
    /// <summary>Like the hand of a clock, from <see cref="Image.FillStart"/> around <see cref="Image.FillCenter"/>.</summary>
    Clockwise,
    Counterclockwise,
}
