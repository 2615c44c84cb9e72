using System.Numerics;

namespace Engine;

/// <summary>A thing in a hand. Bows and slings bend, and their strings follow the other hand.</summary>
internal sealed class FigureHeld
{
    private static readonly string[] blades = ["w.sword", "w.twin", "w.saber", "w.cleaver"];

    private readonly FigurePart? part, arrow;
    private readonly FigureSkeleton.Bow? bow;
    private readonly float size;
    private readonly Channel direction;
    private readonly bool isBlade;
    private Cord cord;
    private bool isDrawn;

    public FigureHeld(FigureData data, string? name, float size, Channel direction, string? load)
    {
        (this.size, this.direction) = (size, direction);
        if (name is null)
            return;
        part = data.Part(name);
        isBlade = Array.Exists(blades, blade => name.StartsWith(blade, StringComparison.Ordinal));
        if (data.Skeleton.Strings.TryGetValue(name, out bow) && (load ?? bow.Load) is { } lies)
            arrow = data.Part(lies);
    }

    public void Draw(FigurePen pen, FigurePose pose, Vector2 elbow, Vector2 hand, Vector2 otherHand, bool stowsBlades)
    {
        isDrawn = false;
        if (part is null || (isBlade && stowsBlades))
            return;
        var palm = hand + (hand - elbow).Normalized * 1.6f;
        var before = pen.Move(palm.x, palm.y, 90 - pose[direction], size);
        if (bow is null)
        {
            pen.Part(part);
        }
        else
        {
            var draw = MathF.Max(0, pose[Channel.Draw]);
            Bend(pen, bow, draw, otherHand);
            pen.Part(part);
            isDrawn = draw >= 0.03f;
            if (!isDrawn)
                DrawCord(pen, bow);
        }
        pen.Matrix = before;
    }

    /// <summary>The string of a drawn bow lies over the body with the arrow on it, so it is drawn later than the bow.</summary>
    public void DrawString(FigurePen pen)
    {
        if (!isDrawn || bow is null)
            return;
        isDrawn = false;
        var before = pen.Matrix;
        pen.Matrix = cord.Matrix;
        DrawCord(pen, bow);
        var aim = new Vector2(bow.Aim[0], bow.Aim[1]) - cord.Nock;
        pen.Move(cord.Nock.x, cord.Nock.y, MathF.Atan2(aim.y, aim.x) * 180 / MathF.PI);
        pen.Part(arrow);
        pen.Matrix = before;
    }

    private void Bend(FigurePen pen, FigureSkeleton.Bow bow, float draw, Vector2 otherHand)
    {
        Span<Knot> limb = stackalloc Knot[bow.Limb.Length];
        for (var i = 0; i < limb.Length; i++)
            limb[i] = new(bow.Limb[i][0] + (bow.Bent[i][0] - bow.Limb[i][0]) * draw, bow.Limb[i][1] + (bow.Bent[i][1] - bow.Limb[i][1]) * draw);
        var line = pen.Smooth(limb, false, 4);
        pen.Stroke(line, bow.Width, Paint.Line, taper: 0.05f);
        pen.Stroke(line, bow.Width - 1.5f, Paint.Wood, taper: 0.05f);

        Matrix3x2.Invert(pen.Matrix, out var inverse);
        var fingers = System.Numerics.Vector2.Transform(new(otherHand.x, otherHand.y), inverse);
        var rest = new Vector2(bow.Rest[0], bow.Rest[1]);
        cord = new(pen.Matrix, limb[0], rest + (new Vector2(fingers.X, fingers.Y) - rest) * draw, limb[^1]);
    }

    private void DrawCord(FigurePen pen, FigureSkeleton.Bow bow)
    {
        ReadOnlySpan<Vector2> line = [cord.Upper, cord.Nock, cord.Lower];
        pen.Stroke(line, bow.Cord * 2, Paint.Line, taper: 0.01f);
        pen.Stroke(line, bow.Cord, Paint.String, taper: 0.01f);
    }

    private readonly record struct Cord(Matrix3x2 Matrix, Vector2 Upper, Vector2 Nock, Vector2 Lower);
}
