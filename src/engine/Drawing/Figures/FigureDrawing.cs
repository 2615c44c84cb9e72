using System.Runtime.InteropServices;
using Vector = System.Numerics.Vector3;

namespace Engine;

/// <summary>
/// Somebody of a <see cref="FigureBook"/> who takes the poses of clips and draws himself anywhere. He looks to the right;
/// his feet stand on the origin, and a grown person is <see cref="Height"/> units tall.
/// </summary>
public sealed class FigureDrawing
{
    public const float Height = 95;

    private readonly FigureData data;
    private readonly FigureBody body;
    private uint[] colors = [];
    private FigurePen? pen;
    private readonly FigurePose pose = new(), part = new();
    private readonly StateBlend states = new();
    private readonly List<ClipShare> clips = [];
    private float time;
    private (Shade Shade, float Opacity) colored;
    private bool isPosed, isDrawn;

    public FigureDrawing(FigureBook book, string id) : this(book.Data, id) { }

    internal FigureDrawing(FigureData data, string id) => (this.data, body, Id) = (data, data.Body(id), id);

    public string Id { get; }

    /// <summary>The drawing of somebody: the one that is there, if it is his.</summary>
    internal static FigureDrawing? Of(string id, FigureBook? book, FigureDrawing? known)
    {
        if (known?.Id == id)
            return known;
        known?.Rest();
        return id.Length > 0 && (book ?? FigureBook.Default) is { } from ? new(from, id) : null;
    }

    /// <summary>Nobody sees him for now: others may use what he is drawn with.</summary>
    internal void Rest()
    {
        if (pen is not null)
            data.Pens.Return(pen);
        (pen, isDrawn) = (null, false);
    }

    /// <summary>Against others of his kind; it is already part of the drawing.</summary>
    public float Scale => body.Scale;

    /// <summary>The colour by which one knows him.</summary>
    public Color Accent => body.Colors[Paint.Accent];

    /// <summary>Puts blades away, for walks through peaceful places.</summary>
    public bool StowsBlades { get; set { isDrawn &= field == value; field = value; } }

    /// <summary>"a", "e" or "o" while he talks; null leaves the mouth to the clip.</summary>
    public string? Mouth { get; set { isDrawn &= field == value; field = value; } }

    /// <summary>Degrees by which he raises his face, below 0 lowers it.</summary>
    public float Nod { get; set { isDrawn &= field == value; field = value; } }

    /// <summary>A border that sets him off from the ground.</summary>
    public Color RimColor { get; set { isDrawn &= field == value; field = value; } }

    /// <summary>In units of the drawing; 0 for none.</summary>
    public float RimWidth { get; set { isDrawn &= field == value; field = value; } }

    /// <summary>Above 1, he shows ornaments and folds that otherwise only larger pictures have.</summary>
    public float Detail { get; set { isDrawn &= field == value; field = value; } } = 1;

    /// <summary>The clip that he has for a common name such as "attack"; null when he can't do that.</summary>
    public AnimationClip? Clip(string name) => body.Clip(name)?.Clip;

    /// <summary>A moment of a clip that he plays has come.</summary>
    public event Action<ClipEvent>? Happened;

    /// <summary>
    /// Begins a clip and goes over to it in <paramref name="fade"/> seconds; null when he doesn't know it.
    /// <see cref="Advance"/> moves it on.
    /// </summary>
    public ClipState? Play(string name, float fade = 0.1f)
    {
        if (Clip(name) is not { } clip)
            return null;
        var state = new ClipState(clip);
        states.Play(state, fade);
        return state;
    }

    public void Advance(float seconds)
    {
        if (states.Top is null)
            Play("idle");
        states.Advance(seconds, Happened);
        clips.Clear();
        states.Collect(clips, 1);
        Pose(CollectionsMarshal.AsSpan(clips), time + seconds);
    }

    /// <summary>Takes the pose that these clips make together.</summary>
    /// <param name="now">Seconds, for hair and cloth, which wave by themselves.</param>
    public void Pose(ReadOnlySpan<ClipShare> shares, float now)
    {
        var weight = 0f;
        foreach (var (clip, at, share) in shares)
        {
            if (share <= 0 || body.Clip(clip.Name) is not { } motion)
                continue;
            // A clip of a common name may be longer or shorter than his own.
            body.Sample(motion, clip == motion.Clip || clip.Length <= 0 ? at : at * motion.Clip.Length / clip.Length, part);
            weight += share;
            if (weight == share)
                pose.CopyFrom(part);
            else
                pose.Blend(part, share / weight);
        }
        isPosed |= weight > 0;
        pose.Time = time = now;
        isDrawn = false;
    }

    /// <summary>Takes the pose of another drawing of the same figure.</summary>
    internal void TakePose(FigureDrawing other)
    {
        pose.CopyFrom(other.pose);
        (isPosed, isDrawn, time) = (other.isPosed, false, other.time);
    }

    public void Draw(Painter painter)
    {
        if (!isPosed)
            Advance(0);
        var scale = body.Scale;
        Vector2 origin = painter.ToPixel(default), right = painter.ToPixel(Vector3.Right), up = painter.ToPixel(Vector3.Up);
        var pixels = MathF.Max((right - origin).Length, (up - origin).Length) * scale;
        if (!(pixels > 0.001f))
            return;
        var pen = Prepare(painter, pixels);

        Vector at = Vector.Transform(Vector.Zero, painter.Matrix);
        Vector across = Vector.TransformNormal(Vector.UnitX, painter.Matrix) * scale, down = Vector.TransformNormal(-Vector.UnitY, painter.Matrix) * scale;
        Copy(pen.Rim);
        Copy(pen.Body);

        void Copy(FigureMesh mesh)
        {
            var points = mesh.Points;
            var to = painter.Triangles(Painter.White, points.Length, mesh.Corners);
            for (var i = 0; i < points.Length; i++)
                to[i] = new(at + across * points[i].Place.x + down * points[i].Place.y, default, points[i].Color);
        }
    }

    private static float FinenessOf(float height) => height switch { < 250 => 0.6f, < 400 => 1, < 600 => 2, _ => 3 };

    private FigurePen Prepare(Painter painter, float pixels)
    {
        // Details hardly need smoother curves, and those take many more triangles.
        var (fine, smoothness) = (FinenessOf(Height * pixels * Detail), FinenessOf(Height * pixels * MathF.Min(1.5f, Detail)));
        var blur = 0.5f / pixels;
        ref var size = ref body.Sizes[(int)fine];
        var isNew = this.pen is null;
        var pen = this.pen ??= data.Pens.Take(size.Points);
        if (isNew)
            pen.Reserve(size);
        isDrawn &= fine == pen.Fine && smoothness == pen.Smoothness && MathF.Abs(blur - pen.Blur) < 0.1f * blur && colored == (painter.Shade, painter.Opacity);
        if (isDrawn)
            return pen;
        isDrawn = true;
        (pen.Fine, pen.Smoothness, pen.Blur, pen.RimWidth) = (fine, smoothness, blur, RimWidth);
        if (colored != (painter.Shade, painter.Opacity) || colors.Length == 0)
        {
            colored = (painter.Shade, painter.Opacity);
            if (colors.Length == 0)
                colors = new uint[body.Colors.Length];
            for (var i = 0; i < colors.Length; i++)
                colors[i] = painter.Tint(painter.Shade.Of(body.Colors[i]));
        }
        pen.Colors = colors;
        pen.RimColor = painter.Tint(painter.Shade.Of(RimColor));
        var (mouth, head) = (pose.Mouth, pose[Channel.Head]);
        (pose.Mouth, pose[Channel.Head]) = (Mouth ?? mouth, head - Nod);
        body.Draw(pen, pose, StowsBlades);
        (pose.Mouth, pose[Channel.Head]) = (mouth, head);
        size = pen.Drawn;
        if (isNew)
            pen.Reserve(size);
        return pen;
    }
}
