using System.Numerics;

namespace Engine;

/// <summary>A drawn person or creature on a canvas, standing on the lower edge of its rectangle.</summary>
public sealed class FigureImage : Graphic, IPosable
{
    private FigureDrawing? drawing;
    private bool isAnimated;

    /// <summary>Who it is, by the key in the book.</summary>
    [Authored(Main = true)]
    [NamedIn("figure")]
    public string Character { get; set; } = "";

    /// <summary><see cref="FigureBook.Default"/> when it is null.</summary>
    public FigureBook? Book { get; set; }

    /// <summary>How tall a grown person is, in units of the canvas; 0 takes the height of the rectangle.</summary>
    public float Size { get; set; }

    public bool LooksLeft { get; set; }

    /// <summary>Seconds by which he is ahead of others, so that a row of people doesn't breathe as one.</summary>
    public float Ahead { get; set; }

    /// <summary>A border that sets it off from a dark ground.</summary>
    public Color RimColor { get; set; }

    /// <summary>In units of the canvas.</summary>
    public float RimWidth { get; set; }

    /// <inheritdoc cref="FigureDrawing.Detail"/>
    public float Detail { get; set; } = 1;

    /// <summary>Null while nobody of that name is known.</summary>
    public FigureDrawing? Drawing => drawing = FigureDrawing.Of(Character, Book, drawing);

    public AnimationClip? Clip(string name) => Drawing?.Clip(name);

    public void Pose(ReadOnlySpan<ClipShare> clips)
    {
        isAnimated = true;
        Drawing?.Pose(clips, (float)World.Time.Now);
    }

    public void LookAt(Vector3 point, float weight) { }

    protected internal override void OnDisabled()
    {
        base.OnDisabled();
        drawing?.Rest();
    }

    protected internal override void OnUpdate()
    {
        if (isAnimated)
            return;
        Drawing?.Advance(Time.Delta + Ahead);
        Ahead = 0;
    }

    protected internal override void Draw(Painter painter, Rect area, Color color)
    {
        var unit = (Size > 0 ? Size : area.height) / FigureDrawing.Height;
        painter.Matrix = Matrix4x4.CreateScale(LooksLeft ? -unit : unit, unit, 1) * Matrix4x4.CreateTranslation(area.Center.x, area.y, 0) * painter.Matrix;
        painter.Shade = new(color, default);
        if (Drawing is { } figure)
        {
            (figure.RimColor, figure.RimWidth, figure.Detail) = (RimColor, RimWidth / unit, Detail);
            figure.Draw(painter);
        }
        painter.Shade = Shade.None;
    }
}
