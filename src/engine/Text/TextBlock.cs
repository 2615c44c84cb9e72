using System.Globalization;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// A text that knows its lines, its size and the place of each character, and draws itself. What it works out stays until
/// text, style or area change. Characters are counted without tags.
/// </summary>
public sealed class TextBlock
{
    private readonly List<Letter> letters = [];
    private readonly List<TextLine> lines = [];
    private readonly Lettering lettering = new();
    private string text = "";
    private string plain = "";
    private TextStyle style = new();
    private Rect area;
    private Vector2 natural;
    private (float Width, float Height) measured;
    private bool isShaped, isArranged, awaitsFonts;

    public string Text
    {
        get => text;
        set
        {
            isShaped &= text == value;
            text = value;
        }
    }

    /// <summary>Whether tags are obeyed. Off for what players type.</summary>
    public bool HasMarkup
    {
        get;
        set
        {
            isShaped &= field == value;
            field = value;
        }
    } = true;

    /// <summary>Whether tags colour it. Off where the ground already has the colour that they name.</summary>
    public bool HasTagColors
    {
        get;
        set
        {
            isShaped &= field == value;
            field = value;
        }
    } = true;

    public TextStyle Style
    {
        get => style;
        set
        {
            // Colours are only needed for drawing.
            isShaped &= style with { Color = value.Color, Outline = value.Outline } == value;
            style = value;
        }
    }

    /// <summary>The room for the text, y up. Without a width or a height it takes what it needs.</summary>
    public Rect Area
    {
        get => area;
        set
        {
            isArranged &= value.Size == area.Size;
            area = value;
        }
    }

    /// <summary>The text without its tags.</summary>
    public string Plain
    {
        get
        {
            Shape();
            return plain;
        }
    }

    public int Length => Plain.Length;

    /// <summary>What it takes when lines end only where the text says so.</summary>
    public Vector2 NaturalSize
    {
        get
        {
            Shape();
            return natural;
        }
    }

    public ReadOnlySpan<TextLine> Lines
    {
        get
        {
            Arrange();
            return CollectionsMarshal.AsSpan(lines);
        }
    }

    /// <summary>What the lines take in the present area.</summary>
    public Vector2 Size
    {
        get
        {
            Arrange();
            return SizeOf(lines);
        }
    }

    internal ReadOnlySpan<Letter> Letters => CollectionsMarshal.AsSpan(letters);

    /// <summary>Below 1 where the text was shrunk to fit its area.</summary>
    internal float Scale { get; private set; } = 1;

    /// <summary>What the lines would take in an area of that width.</summary>
    public float HeightFor(float width)
    {
        Shape();
        if (!style.Wrap || width >= natural.x)
            return natural.y;
        if (measured.Width != width)
        {
            var trial = new List<TextLine>();
            LineBreaker.Break(Letters, style, width, 1, trial);
            measured = (width, trial[^1].Bottom);
        }
        return measured.Height;
    }

    /// <summary>The room of a character in the coordinates of <see cref="Area"/>; after the last one, where the next would begin.</summary>
    public Rect PlaceOf(int character)
    {
        Arrange();
        var at = lines.Count - 1;
        while (at > 0 && lines[at].First > character)
            at--;
        var line = lines[at];
        var corner = LeftTop(line);
        if (line.Count == 0)
            return new(corner.x, corner.y - line.Height, 0, line.Height);
        var isInside = character < line.End;
        ref readonly var letter = ref Letters[isInside ? Math.Max(character, 0) : line.End - 1];
        var x = (isInside ? letter.X : letter.End) - letters[line.First].X;
        return new(corner.x + x * Scale, corner.y - line.Height, isInside ? letter.Advance * Scale : 0, line.Height);
    }

    /// <summary>Before which character a caret goes that is set at a point of the area.</summary>
    public int CharacterAt(Vector2 point)
    {
        Arrange();
        var at = 0;
        while (at < lines.Count - 1 && point.y < LeftTop(lines[at + 1]).y)
            at++;
        var line = lines[at];
        // The place after the last character of a line belongs to the next line.
        var last = at < lines.Count - 1 ? line.End - 1 : line.End;
        var x = (point.x - LeftTop(line).x) / Scale;
        var character = line.First;
        while (character < last && x > (letters[character].X + letters[character].End) / 2 - letters[line.First].X)
            character++;
        return character;
    }

    /// <summary>The text is about to grow or shrink to the size that it has in the painter now: its letters are made for that.</summary>
    public void Expect(Painter painter)
    {
        Arrange();
        lettering.Expect(painter, this);
    }

    /// <summary>Draws the first <paramref name="characters"/>, for texts that are typed out.</summary>
    public void Draw(Painter painter, int characters = int.MaxValue)
    {
        Arrange();
        lettering.Draw(painter, this, characters);
    }

    /// <summary>A line's top left corner in the coordinates of <see cref="Area"/>.</summary>
    internal Vector2 LeftTop(in TextLine line) => new(
        area.x + Offset(style.Across, area.width, line.Width),
        area.Top - Offset(style.Down, area.height, lines[^1].Bottom) - line.Top);

    private static float Offset(Align align, float room, float size) => align switch
    {
        Align.Start => 0,
        Align.Middle => (room - size) / 2,
        _ => room - size,
    };

    private static Vector2 SizeOf(List<TextLine> lines)
    {
        var width = 0f;
        foreach (var line in lines)
            width = MathF.Max(width, line.Width);
        return new(width, lines[^1].Bottom);
    }

    /// <summary>Finds sign, size and colour of every character.</summary>
    private void Shape()
    {
        if (isShaped && !(awaitsFonts && SystemFonts.AreLoaded))
            return;
        var areFontsLoaded = SystemFonts.AreLoaded;
        (isShaped, isArranged, measured) = (true, false, default);
        awaitsFonts = false;
        letters.Clear();
        var reader = new MarkupReader(text, HasMarkup, style.Size);
        while (reader.Next(out var character))
            letters.Add(new() { Character = character, IsBold = reader.IsBold, Size = reader.Size, Color = HasTagColors ? reader.Color : null });
        plain = letters.Count == text.Length ? text : string.Create(letters.Count, letters, static (to, from) =>
        {
            for (var i = 0; i < to.Length; i++)
                to[i] = from[i].Character;
        });

        var font = (style.Font ?? Font.Default).ForWhole(plain);
        var x = 0f;
        var all = CollectionsMarshal.AsSpan(letters);
        for (var i = 0; i < all.Length; i++)
        {
            all[i].X = x;
            if (!all[i].HasRoom)
                continue;
            all[i].Take(font, char.IsHighSurrogate(plain[i]) && i + 1 < plain.Length ? char.ConvertToUtf32(plain, i) : plain[i]);
            x = all[i].End + style.Spacing;
            awaitsFonts |= all[i].Sign == 0 && !areFontsLoaded;
        }
        LineBreaker.Break(all, style, float.PositiveInfinity, 1, lines);
        natural = SizeOf(lines);
    }

    /// <summary>Lays the lines out for the present area.</summary>
    private void Arrange()
    {
        Shape();
        if (isArranged)
            return;
        isArranged = true;
        lettering.Forget();
        Break(style.Size);
        if (style.SmallestSize > 0 && style.SmallestSize < style.Size && !Fits())
        {
            float fitting = style.SmallestSize, large = style.Size;
            // Between sizes beyond all measure there is none that lies closer.
            for (var tries = 0; tries < 16 && large - fitting > 0.25f; tries++)
            {
                var size = (fitting + large) / 2;
                Break(size);
                (fitting, large) = Fits() ? (size, large) : (fitting, size);
            }
            Break(fitting);
        }
        if (style.Overflow != TextOverflow.Show && !Fits())
            CutOff();
    }

    private float Width => area.width > 0 ? area.width + 0.01f : float.PositiveInfinity;
    private float Height => area.height > 0 ? area.height + 0.01f : float.PositiveInfinity;

    private void Break(float size)
    {
        Scale = size / style.Size;
        LineBreaker.Break(Letters, style, style.Wrap ? Width : float.PositiveInfinity, Scale, lines);
    }

    private bool Fits()
    {
        var size = SizeOf(lines);
        return size.x <= Width && size.y <= Height;
    }

    private void CutOff()
    {
        var kept = 1;
        while (kept < lines.Count && lines[kept].Bottom <= Height)
            kept++;
        if (kept < lines.Count)
        {
            lines.RemoveRange(kept, lines.Count - kept);
            lines[^1] = lines[^1] with { IsCut = true };
        }
        var dots = style.Overflow == TextOverflow.Dots ? Dots.Advance * Scale : 0;
        for (var i = 0; i < lines.Count; i++)
        {
            var line = lines[i];
            if (!line.IsCut && line.Width <= Width)
                continue;
            var end = line.End;
            float RightOf(int last) => (letters[last].End - letters[line.First].X) * Scale + dots;
            while (end > line.First && (!letters[end - 1].IsVisible || RightOf(end - 1) > Width))
                end--;
            lines[i] = line with { Count = end - line.First, Width = end > line.First ? RightOf(end - 1) : dots, IsCut = true };
        }
    }

    /// <summary>What stands for the rest of a cut line.</summary>
    internal Letter Dots
    {
        get
        {
            var dots = new Letter { Character = '…', Size = style.Size };
            dots.Take(style.Font ?? Font.Default, '…');
            return dots;
        }
    }
}

/// <summary>A line of a <see cref="TextBlock"/>: its characters, and its place below the top of the text.</summary>
public readonly record struct TextLine(int First, int Count, float Width, float Top, float Height)
{
    public int End => First + Count;
    public float Bottom => Top + Height;

    /// <summary>Whether the text goes on, but there was no room.</summary>
    public bool IsCut { get; init; }
}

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
