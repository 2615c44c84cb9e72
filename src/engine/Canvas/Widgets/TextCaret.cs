namespace Engine;

/// <summary>Lies over the text of a field: the caret, what is selected, a line below what is being composed.</summary>
internal sealed class TextCaret : Graphic
{
    private const float Width = 2;

    private Label label = null!;
    private TextEntry? entry;
    private Color selection;
    private double shownSince;

    public TextCaret() => BlocksPointer = false;

    /// <param name="writing">Null while the field hasn't the focus.</param>
    public void Show(Label over, TextEntry? writing, Color selectionColor)
    {
        (label, entry, selection, shownSince) = (over, writing, selectionColor, Time.UnscaledNow);
        Nudge = label.Nudge = writing is null ? default : Shifted();
    }

    /// <summary>Where the next character appears, in pixels of the window; null while nobody writes.</summary>
    public Rect? InWindow
    {
        get
        {
            if (entry is null)
                return null;
            var place = Place;
            var canvas = Owner.GetAbove<Canvas>()!;
            Vector2 low = canvas.ToPixels(Rect.ToWorld(new Vector2(place.x, place.y) + Nudge));
            Vector2 high = canvas.ToPixels(Rect.ToWorld(new Vector2(place.x + Width, place.Top) + Nudge));
            return new(low.x, low.y, high.x - low.x, high.y - low.y);
        }
    }

    private Rect Place => label.Block.PlaceOf(entry!.Caret + entry.Composing.Length);

    protected internal override void Draw(Painter painter, Rect area, Color color)
    {
        if (entry is null)
            return;
        var clip = painter.Clip;
        painter.ClipTo(Rect.Local);
        if (entry.Composing.Length > 0)
            Mark(painter, entry.Caret, entry.Caret + entry.Composing.Length, label.Color, 1.5f);
        else
            Mark(painter, entry.Start, entry.End, selection, null);
        if ((Time.UnscaledNow - shownSince) % 1 < 0.55)
        {
            var place = Place;
            Fill(painter, new(place.x - Width / 2, place.y, Width, place.height), label.Color);
        }
        painter.Clip = clip;
    }

    /// <summary>Covers characters, or only draws a line below them.</summary>
    private void Mark(Painter painter, int start, int end, Color color, float? line)
    {
        for (var i = start; i < end; i++)
        {
            var place = label.Block.PlaceOf(i);
            Fill(painter, place with { height = line ?? place.height }, color);
        }
    }

    private void Fill(Painter painter, Rect area, Color color) =>
        painter.Picture(Painter.White, new(area.x + Nudge.x, area.y + Nudge.y, area.width, area.height), new(0, 0, 1, 1), color);

    /// <summary>Moves the text so far that its caret is seen, and no further than it reaches.</summary>
    private Vector2 Shifted()
    {
        var (place, room, size, shift) = (Place, Rect.Local, label.Block.Size, label.Nudge);
        return new(
            Shift(shift.x, place.x - Width, place.x + Width, room.x, room.Right, size.x + Width, (int)label.Style.Across / 2f),
            Shift(shift.y, place.y, place.Top, room.y, room.Top, size.y, 1 - (int)label.Style.Down / 2f));

        static float Shift(float shift, float start, float end, float from, float to, float size, float align)
        {
            if (start + shift < from)
                shift = from - start;
            else if (end + shift > to)
                shift = to - end;
            var over = MathF.Max(0, size - (to - from));
            return Math.Clamp(shift, -over * (1 - align), over * align);
        }
    }
}
