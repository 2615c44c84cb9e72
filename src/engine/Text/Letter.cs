using System.Globalization;

namespace Engine;

/// <summary>A character of a text with its sign in a font. Lengths are in units of the text.</summary>
internal struct Letter
{
    public char Character;
    public bool IsBold;
    public float Size;

    /// <summary>What a tag says; null is the colour of the style.</summary>
    public Color? Color;

    /// <summary>Null for what takes no room of its own: line ends, second halves of a pair.</summary>
    public Font? Font;
    public int Sign;

    /// <summary>From the beginning of the whole text, as if it were one line.</summary>
    public float X;
    public float Advance;

    public readonly float End => X + Advance;
    public readonly bool IsVisible => Font is not null && !char.IsWhiteSpace(Character);

    public readonly bool HasRoom => !char.IsLowSurrogate(Character) && !char.IsControl(Character)
        && char.GetUnicodeCategory(Character) is not (UnicodeCategory.Format or UnicodeCategory.NonSpacingMark);

    public void Take(Font font, int character)
    {
        Font = (IsBold ? font.Bold ?? font : font).For(character, out Sign);
        Advance = Font.AdvanceOf(Sign) * Size;
    }
}
