namespace Engine;

/// <summary>
/// Draws over everything without any object: whoever wants to be seen calls again each frame. Areas are in pixels, from
/// the top left of the screen down.
/// </summary>
public sealed class ImmediateGui
{
    private readonly List<TextBlock> labels = [];
    private readonly Painter painter;
    private int height, used;

    internal ImmediateGui(Painter painter) => this.painter = painter;

    public void Label(Rect area, string text, TextStyle style)
    {
        var block = Next(text, style);
        block.Area = new(area.x, height - area.Top, area.width, area.height);
        block.Draw(painter);
    }

    public Vector2 Measure(string text, TextStyle style) => Next(text, style).NaturalSize;

    internal void Begin(int screenHeight) => (height, used) = (screenHeight, 0);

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
