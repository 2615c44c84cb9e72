namespace Engine;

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
