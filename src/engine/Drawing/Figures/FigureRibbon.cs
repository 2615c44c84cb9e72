/*
 * Turns a ribbon's settings, a pose and a starting point into a filled band with a line around it.
 * Draw first lays a chain of knots from the top down, has the pen smooth it, then sets an edge off
 * to either side. Nothing is kept between calls: the waving comes from the pose's time alone.
 */
namespace Engine;

/// <summary>Hair or cloth that hangs down, streams back with the flow of a pose and waves with time.</summary>
internal sealed class FigureRibbon(FigureCharacter.Ribbon ribbon, float usualBelly = 0)
{
    private const int Points = 6;

    private readonly int color = Paint.Of(ribbon.Color), color2 = Paint.Of(ribbon.Color2);
    /// <summary>
    /// A belly of 0 in the settings stays 0; only a missing one takes the usual value.
    /// </summary>
    private readonly float belly = ribbon.Belly ?? usualBelly;

    /// <summary>Where it hangs: the meaning is that of the person who wears it.</summary>
    public Vector2 Place { get; } = new(ribbon.X, ribbon.Y);

    public void Draw(FigurePen pen, FigurePose pose, Vector2 from)
    {
        Span<Knot> knots = stackalloc Knot[Points];
        knots[0] = from;
        var flow = Math.Clamp(pose[Channel.Flow] + ribbon.Wind, -1.2f, 1.5f);
        for (var i = 1; i < Points; i++)
        {
            var t = i / (float)(Points - 1);
            // The ribbon's own angle fades towards the tip while the flow takes over: at the tip,
            // a flow of 1 gives -78 degrees, almost straight back. The wave grows from top to tip,
            // up to 14 degrees there.
            var angle = ribbon.Angle * (1 - t) - flow * 78 * MathF.Pow(t, 0.35f)
                + MathF.Sin(pose.Time * 4.2f - t * 3.4f + ribbon.Phase) * (6 + 8 * t) * ribbon.Wave;
            from += FigureJoints.Down(angle) * (ribbon.Length / (Points - 1));
            knots[i] = from;
        }

        var middle = pen.Smooth(knots, false, 4);
        var count = middle.Length;
        var outline = pen.Room(count * 2);
        for (var i = 0; i < count; i++)
        {
            var t = i / (float)(count - 1);
            // Half of the breadth: widths 1.1 and 1.9 with a belly of 0.1 give 1.6 in the middle,
            // so 3.2 across.
            var half = ribbon.Width + (ribbon.EndWidth - ribbon.Width) * t + MathF.Sin(t * MathF.PI) * belly;
            var aside = FigurePen.Aside(middle, i) * half;
            outline[i] = middle[i] + aside;
            // Filled from the end, so that the outline goes down one edge and back up the other,
            // the order that Triangulation.Band expects.
            outline[^(i + 1)] = middle[i] - aside;
        }
        pen.Fill(outline, color, color2, 1, Triangulation.Band(count));
        pen.Stroke(outline, ribbon.Line, Paint.Line, isClosed: true);

        if (pen.Fine < 2 || ribbon.Width + ribbon.EndWidth <= 3)
            return;
        foreach (var strand in (ReadOnlySpan<float>)[0.36f, -0.432f])
        {
            var line = pen.Room(count - 1);
            for (var i = 1; i < count; i++)
                line[i - 1] = middle[i] + (outline[i] - middle[i]) * strand;
            pen.Stroke(line, 0.5f, color == Paint.Hair ? Paint.HairHighlight : Paint.Fold, alpha: 0.45f);
        }
    }
}
