namespace Engine;

/// <summary>The part of a rectangle that a turning hand has passed over.</summary>
internal static class Sector
{
    /// <param name="center">The point that the hand turns around, as a share of the rectangle.</param>
    /// <param name="start">Degrees clockwise from the top.</param>
    /// <param name="sweep">Degrees, clockwise.</param>
    public static void Draw(Painter painter, Texture texture, Rect area, Rect uv, Vector2 center, float start, float sweep, Color color)
    {
        var middle = new Vector2(area.x + area.width * center.x, area.y + area.height * center.y);
        if (sweep < 0)
            (start, sweep) = (start + sweep, -sweep);
        sweep = MathF.Min(sweep, 360);

        // The outline meets the rectangle's sides where the hand began and is now, and turns at each corner between.
        Span<Vector2> corners = [new(area.Right, area.Top), new(area.Right, area.y), new(area.x, area.y), new(area.x, area.Top)];
        Span<float> angles = stackalloc float[6];
        var count = 0;
        angles[count++] = 0;
        foreach (var corner in corners)
        {
            var angle = (AngleOf(corner - middle) - start) % 360;
            if (angle < 0)
                angle += 360;
            if (angle > 0 && angle < sweep)
                angles[count++] = angle;
        }
        angles[count++] = sweep;
        angles[..count].Sort();

        var packed = painter.Tint(color);
        Span<uint> triangles = stackalloc uint[15];
        for (var i = 0; i < count - 1; i++)
            (triangles[i * 3], triangles[i * 3 + 1], triangles[i * 3 + 2]) = (0, (uint)i + 1, (uint)i + 2);
        var to = painter.Triangles(texture, count + 1, triangles[..((count - 1) * 3)]);
        to[0] = Corner(middle);
        for (var i = 0; i < count; i++)
            to[i + 1] = Corner(Reach(middle, start + angles[i], area));

        Vertex Corner(Vector2 at) => new(
            System.Numerics.Vector3.Transform((Vector3)at, painter.Matrix),
            new(uv.x + (at.x - area.x) / area.width * uv.width, uv.y + (area.Top - at.y) / area.height * uv.height),
            packed);
    }

    private static float AngleOf(Vector2 way) => MathF.Atan2(way.x, way.y) * 180 / MathF.PI;

    /// <summary>Where a ray from a point in the rectangle leaves it.</summary>
    private static Vector2 Reach(Vector2 from, float angle, Rect area)
    {
        var (x, y) = MathF.SinCos(angle * MathF.PI / 180);
        var length = MathF.Min(
            x > 1e-5f ? (area.Right - from.x) / x : x < -1e-5f ? (area.x - from.x) / x : float.MaxValue,
            y > 1e-5f ? (area.Top - from.y) / y : y < -1e-5f ? (area.y - from.y) / y : float.MaxValue);
        return from + new Vector2(x, y) * length;
    }
}
