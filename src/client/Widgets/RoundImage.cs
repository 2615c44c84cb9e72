/*
 * Draws the sprite as a fan of 48 triangles around its middle instead of a rectangle; an area that
 * isn't square gives an ellipse.
 */
namespace QinglanValley;

/// <summary>A picture cut to a circle, for heads in a ring.</summary>
public sealed class RoundImage : Image
{
    private const int Corners = 48;
    /// <summary>
    /// Vertex 0 is the middle. The remainder closes the ring: i = 1 gives 0, 1, 2 and i = 48 gives
    /// 0, 48, 1.
    /// </summary>
    private static readonly uint[] triangles = [.. Enumerable.Range(1, Corners).SelectMany(i => (uint[])[0, (uint)i, (uint)(i % Corners + 1)])];

    protected override void Draw(Painter painter, Rect area, Color color)
    {
        if (Sprite.IsGone())
            return;
        var (uv, tint) = (Sprite.Uv, painter.Tint(color));
        var to = painter.Triangles(Sprite.Texture, Corners + 1, triangles);
        to[0] = At(0.5f, 0.5f);
        for (var i = 1; i <= Corners; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / Corners);
            // For i = 12 the sine is 1 and the cosine 0: the middle of the right edge.
            to[i] = At(0.5f + sin / 2, 0.5f + cos / 2);
        }

        Vertex At(float across, float down) => new(
            System.Numerics.Vector3.Transform(new(area.x + across * area.width, area.Top - down * area.height, 0), painter.Matrix),
            new(uv.x + across * uv.width, uv.y + down * uv.height),
            tint);
    }
}
