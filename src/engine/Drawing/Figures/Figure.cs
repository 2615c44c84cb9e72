using System.Numerics;

namespace Engine;

/// <summary>
/// A drawn person or creature that stands in the world and faces the camera, 1.92 units tall when grown. It looks the way
/// its object does, as far as that is left or right. It idles and plays what <see cref="FigureDrawing.Play"/> is told,
/// unless an <see cref="Animator"/> gives it its poses.
/// </summary>
public sealed class Figure : Drawable, IPosable, IColored
{
    private const float Height = 1.92f, Width = 0.9f, UnitsPerPoint = Height / FigureDrawing.Height;

    /// <summary>No cloak and no spear reaches further from the middle of the body.</summary>
    private const float Reach = 3;

    private FigureDrawing? drawing;
    private bool looksLeft, isAnimated;
    private (Vector3 Point, float Weight) look;

    /// <summary>Who it is, by the key in the book.</summary>
    [Authored(Main = true), NamedIn("figure")]
    public string Character { get; set; } = "";

    /// <summary><see cref="FigureBook.Default"/> when it is null.</summary>
    public FigureBook? Book { get; set; }

    public Color Color { get; set; } = Color.White;
    public Color RimColor { get; set; }

    /// <summary>In world units.</summary>
    public float RimWidth { get; set; }
    public bool StowsBlades { get; set; }

    /// <summary>"a", "e" or "o" while it talks; null leaves the mouth to the clip.</summary>
    [NotAuthored]
    public string? Mouth { get; set; }

    /// <summary>Null while nobody of that name is known.</summary>
    public FigureDrawing? Drawing => drawing = FigureDrawing.Of(Character, Book, drawing);

    public AnimationClip? Clip(string name) => Drawing?.Clip(name);

    public void Pose(ReadOnlySpan<ClipShare> clips)
    {
        isAnimated = true;
        // No two wave alike.
        Drawing?.Pose(clips, (float)World.Time.Now + Age * 1.7f);
    }

    public void LookAt(Vector3 point, float weight) => look = (point, weight);

    /// <summary>Looks from now on as another figure does at this moment.</summary>
    public void Freeze(Figure other)
    {
        (Character, Book, StowsBlades, Mouth) = (other.Character, other.Book, other.StowsBlades, other.Mouth);
        (look, looksLeft, isAnimated) = (other.look, other.looksLeft, true);
        if (other.Drawing is { } drawn)
            Drawing?.TakePose(drawn);
    }

    public override bool IsAt(Camera camera, Ray ray) =>
        MeetsFacing(camera, ray) is { } point && new Rect(-Width / 2, 0, Width, Height).Contains(point);

    protected internal override void OnDisabled()
    {
        base.OnDisabled();
        drawing?.Rest();
    }

    protected internal override void OnUpdate()
    {
        if (!isAnimated)
            Drawing?.Advance(Time.Delta);
    }

    protected internal override void Draw(Painter painter, Camera camera)
    {
        if (Drawing is not { } figure || Color.a <= 0)
            return;
        if (!IsInView(camera))
        {
            figure.Rest();
            return;
        }
        // Someone who looks straight at the camera, or away, stays turned as he was.
        var way = look.Weight > 0.5f ? (look.Point - Transform.Position).Normalized : Transform.Forward;
        var aside = Vector3.Dot(way, camera.Transform.Right);
        if (MathF.Abs(aside) > 0.1f)
            looksLeft = aside < 0;
        painter.Matrix = Matrix4x4.CreateScale(looksLeft ? -UnitsPerPoint : UnitsPerPoint, UnitsPerPoint, 1) * Facing(camera);
        painter.Shade = painter.Shade with { Light = painter.Shade.Light * Color };
        (figure.RimColor, figure.RimWidth, figure.StowsBlades, figure.Mouth) = (RimColor, RimWidth / UnitsPerPoint, StowsBlades, Mouth);
        figure.Nod = NodToward(look.Point) * look.Weight;
        figure.Draw(painter);
    }

    /// <summary>Somebody has thousands of triangles, and most of a map's people are elsewhere.</summary>
    private bool IsInView(Camera camera)
    {
        var size = Transform.WorldScale;
        var middle = Transform.Position + camera.Transform.Up * (Height / 2 * size.y);
        var at = camera.ToScreen(middle);
        var reach = camera.ToScreen(middle + camera.Transform.Right * (Reach * MathF.Max(MathF.Abs(size.x), MathF.Abs(size.y)))).x - at.x;
        var area = camera.Area;
        return at.z > 0 && at.x + reach > area.x && at.x - reach < area.Right && at.y + reach > area.y && at.y - reach < area.Top;
    }

    private float NodToward(Vector3 point)
    {
        var way = point - Transform.ToWorld(new(0, 1.6f, 0));
        var level = MathF.Sqrt(way.x * way.x + way.z * way.z);
        return Math.Clamp(MathF.Atan2(way.y, level) * 180 / MathF.PI, -25, 25);
    }
}
