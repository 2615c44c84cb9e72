namespace Engine;

/// <summary>
/// Draws over everything without any object: whoever wants to be seen calls again each frame. Areas are in pixels, from
/// the top left of the screen down.
/// </summary>
public sealed class ImmediateGui
{
    private static readonly Color face = Color.Parse("#1E2430D0"), lit = Color.Parse("#3A465CE0");

    private readonly List<TextBlock> labels = [];
    private readonly Painter painter;
    private Input input = null!;
    private Vector2 pressedAt;
    private int height, used;

    internal ImmediateGui(Painter painter) => this.painter = painter;

    public void Label(Rect area, string text, TextStyle style)
    {
        var block = Next(text, style);
        block.Area = Upward(area);
        block.Draw(painter);
    }

    /// <summary>True in the frame in which it is let go after a press.</summary>
    public bool Button(Rect area, string text, TextStyle style)
    {
        var place = Upward(area);
        var isOver = place.Contains(input.PointerPosition);
        Fill(place, isOver ? lit : face);
        Label(area, text, style with { Across = Align.Middle, Down = Align.Middle });
        return isOver && input.WasReleased(0) && place.Contains(pressedAt);
    }

    /// <summary>Gives the value, or the one to which it is pulled.</summary>
    public float Slider(Rect area, float value, float least, float most, float knob = 24)
    {
        var place = Upward(area);
        var room = place.width - knob;
        if (input.IsDown(0) && place.Contains(pressedAt))
            value = least + (most - least) * Math.Clamp((input.PointerPosition.x - place.x - knob / 2) / room, 0, 1);
        Fill(new(place.x, place.y + place.height / 2 - 3, place.width, 6), face);
        var at = (Math.Clamp(value, least, most) - least) / (most - least) * room;
        Fill(new(place.x + at, place.y + (place.height - knob) / 2, knob, knob), Color.White);
        return value;
    }

    public Vector2 Measure(string text, TextStyle style) => Next(text, style).NaturalSize;

    internal void Begin(int screenHeight, Input events)
    {
        (height, input, used) = (screenHeight, events, 0);
        if (input.WasPressed(0))
            pressedAt = input.PointerPosition;
    }

    private Rect Upward(Rect area) => new(area.x, height - area.Top, area.width, area.height);

    private void Fill(Rect area, Color color) => painter.Picture(Painter.White, area, new(0, 0, 1, 1), color);

    /// <summary>Calls come in the same order each frame, so each finds its text of the frame before.</summary>
    private TextBlock Next(string text, TextStyle style)
    {
        if (used == labels.Count)
            labels.Add(new());
        var block = labels[used++];
        (block.Text, block.Style) = (text, style);
        return block;
    }
}
