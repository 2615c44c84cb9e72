using System.Runtime.InteropServices;

namespace Engine;

/// <summary>A line through points of the world.</summary>
public sealed class LineRenderer : Drawable, IColored
{
    /// <summary>In the world, whatever the object's own place.</summary>
    public List<Vector3> Points { get; set; } = [];

    public float Width { get; set; } = 0.1f;
    public Color Color { get; set; } = Color.White;
    public Blend Blend { get; set; }

    /// <summary>Stretched along the line, its upper edge at the end.</summary>
    public Sprite? Sprite { get; set; }

    /// <summary>Lies level like a path on the ground; else it turns its breadth to the camera.</summary>
    public bool IsFlat { get; set; }

    protected internal override Vector3 Foot => Points.Count > 0 ? (Points[0] + Points[^1]) * 0.5f : base.Foot;

    protected internal override void Draw(Painter painter, Camera camera)
    {
        painter.Blend = Blend;
        new Band(Sprite, Width, Width, Color, Color, IsFlat).Draw(painter, camera, CollectionsMarshal.AsSpan(Points));
    }
}

/// <summary>An arrow from one point of the world to another, flat on the ground or in an arc. It fades in from its beginning.</summary>
public sealed class ArrowRenderer : Drawable, IColored
{
    private const int Pieces = 16;

    /// <summary>After so many of them it can be seen well.</summary>
    private const int Dim = 5;

    public ArrowRenderer() => Material.Queue = 2001;

    [NotAuthored] public Vector3 Start { get; set; }
    [NotAuthored] public Vector3 End { get; set; }

    /// <summary>How far its middle rises above the straight line.</summary>
    public float Height { get; set; }

    /// <summary>The width of the shaft, where it meets the head.</summary>
    public float Width { get; set; } = 0.32f;

    /// <summary>The colour of the head. The shaft goes over to it from <see cref="StartColor"/>.</summary>
    public Color Color { get; set; } = Color.White;
    public Color StartColor { get; set; } = Color.White;

    /// <summary>Pictures that point up; without them it is a plain shape.</summary>
    public Sprite? Shaft { get; set; }
    public Sprite? Head { get; set; }

    protected internal override Vector3 Foot => (Start + End) * 0.5f;

    protected internal override void Draw(Painter painter, Camera camera)
    {
        var length = (End - Start).Length;
        if (length < 0.01f)
            return;
        var neck = MathF.Max(0, 1 - Width * 2.8f / length);
        Span<Vector3> points = stackalloc Vector3[Pieces + 1];
        for (var i = 0; i <= Pieces; i++)
            points[i] = At(neck * i / Pieces);
        var (narrow, middle, faint) = (Width * 0.4f, Width * (0.4f + 0.6f * Dim / Pieces), StartColor.WithAlpha(StartColor.a * 0.55f));
        new Band(Shaft, narrow, middle, StartColor.WithAlpha(0), faint, true).Draw(painter, camera, points[..(Dim + 1)]);
        new Band(Shaft, middle, Width, faint, Color, true).Draw(painter, camera, points[Dim..]);

        (points[0], points[1]) = (At(neck), End);
        new Band(Head, Width * 2.5f, Head is null ? 0 : Width * 2.5f, Color, Color, true).Draw(painter, camera, points[..2]);

        Vector3 At(float t) => Start + (End - Start) * t + Vector3.Up * (4 * Height * t * (1 - t));
    }
}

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
