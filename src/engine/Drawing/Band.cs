namespace Engine;

/// <summary>A strip along points of the world that changes width and colour from its start to its end. The picture's upper edge lies at the end.</summary>
/// <param name="IsFlat">It lies level like a path on the ground; else it turns its breadth to the camera.</param>
internal readonly record struct Band(Sprite? Sprite, float StartWidth, float EndWidth, Color StartColor, Color EndColor, bool IsFlat)
{
    public void Draw(Painter painter, Camera camera, ReadOnlySpan<Vector3> points)
    {
        if (points.Length < 2)
            return;
        var uv = Sprite?.Uv ?? new(0, 0, 1, 1);
        var to = painter.Quads(Sprite?.Texture ?? Painter.White, points.Length - 1);
        for (var i = 0; i < points.Length; i++)
        {
            var t = i / (float)(points.Length - 1);
            var way = points[Math.Min(i + 1, points.Length - 1)] - points[Math.Max(i - 1, 0)];
            var front = IsFlat ? Vector3.Up : camera.Transform.Position - points[i];
            var aside = Vector3.Cross(front, way).Normalized * ((StartWidth + (EndWidth - StartWidth) * t) / 2);
            var color = painter.Tint(painter.Shade.Of(Color.Lerp(StartColor, EndColor, t)));
            var v = uv.Top - uv.height * t;
            Vertex left = new(points[i] - aside, new(uv.x, v), color), right = new(points[i] + aside, new(uv.Right, v), color);
            if (i > 0)
                (to[(i - 1) * 4], to[(i - 1) * 4 + 1]) = (left, right);
            if (i + 1 < points.Length)
                (to[i * 4 + 3], to[i * 4 + 2]) = (left, right);
        }
    }
}
