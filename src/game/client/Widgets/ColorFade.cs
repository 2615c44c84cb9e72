namespace QinglanValley;

/// <summary>An area whose colour runs out towards one side, such as the shade behind the top row of a screen.</summary>
public sealed class ColorFade : Graphic
{
    /// <summary>The side where nothing is left of it.</summary>
    public Side To { get; set; } = Side.Bottom;

    public ColorFade() => BlocksPointer = false;

    protected override void Draw(Painter painter, Rect area, Color color)
    {
        uint full = painter.Tint(color), none = painter.Tint(color.WithAlpha(0));
        var corners = painter.Quads(Painter.White, 1);
        corners[0] = Corner(area.x, area.Top, To is Side.Left or Side.Top);
        corners[1] = Corner(area.Right, area.Top, To is Side.Right or Side.Top);
        corners[2] = Corner(area.Right, area.y, To is Side.Right or Side.Bottom);
        corners[3] = Corner(area.x, area.y, To is Side.Left or Side.Bottom);

        Vertex Corner(float x, float y, bool isEnd) =>
            new(System.Numerics.Vector3.Transform(new(x, y, 0), painter.Matrix), default, isEnd ? none : full);
    }
}
