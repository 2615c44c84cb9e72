using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// Draws filled shapes, lines of a flat nib and tapered limbs, as coloured triangles from back to front. x points right,
/// y down. Everything it needs meanwhile is kept for the next drawing.
/// </summary>
internal sealed class FigurePen
{
    private static readonly (float Sin, float Cos) nib = MathF.SinCos(40 * MathF.PI / 180);

    /// <summary>How far a line may miss its points, in half pixels, and how many of them in a row.</summary>
    private const float Unseen = 0.3f;
    private const int MostPassed = 3;

    private readonly List<Soft> softs = [];
    private Vector2[] room = new Vector2[4096];
    private int used, soft;

    public FigureMesh Body { get; } = new();

    /// <summary>A border around all that is filled, to be drawn behind the body.</summary>
    public FigureMesh Rim { get; } = new();

    /// <summary>0.6 is enough for small figures, 3 for portraits: the higher, the more details.</summary>
    public float Fine { get; set; } = 1;

    /// <summary>How many lines curves have, against the usual: 0.6 is enough for small figures, 3 for portraits.</summary>
    public float Smoothness { get; set; } = 1;

    /// <summary>Half the width over which the edges of lines fade out: half a pixel of the screen, seen from the figure.</summary>
    public float Blur { get; set; }

    /// <summary>How wide the border is; without any, none is made.</summary>
    public float RimWidth { get; set; }
    public uint RimColor { get; set; }

    /// <summary>By number of <see cref="Paint"/>.</summary>
    public uint[] Colors { get; set; } = [];

    /// <summary>From the coordinates that are drawn with to those of the figure.</summary>
    public Matrix3x2 Matrix { get; set; }

    /// <summary>Multiplies the width of lines.</summary>
    public float Line { get; set; }

    public void Begin(float line)
    {
        Body.Clear();
        Rim.Clear();
        (used, soft, Matrix, Line) = (0, 0, Matrix3x2.Identity, line);
    }

    /// <summary>Somebody else is drawn from now on.</summary>
    public void Forget()
    {
        foreach (var one in softs)
            one.Points = 0;
    }

    /// <summary>Has room for what was drawn before, and a little more, since other poses may need it.</summary>
    public void Reserve(in Size before)
    {
        Body.Reserve(before.Points * 5 / 4, before.Corners * 5 / 4);
        Rim.Reserve(before.RimPoints * 5 / 4, before.RimCorners * 5 / 4);
    }

    /// <summary>The size of what the pen has drawn.</summary>
    public Size Drawn => new(Body.Points.Length, Body.Corners.Length, Rim.Points.Length, Rim.Corners.Length);

    /// <summary>Moves, turns and scales what follows; gives back what was before.</summary>
    public Matrix3x2 Move(float x, float y, float degrees = 0, float scaleX = 1, float? scaleY = null)
    {
        var before = Matrix;
        Matrix = Matrix3x2.CreateScale(scaleX, scaleY ?? scaleX) * Matrix3x2.CreateRotation(degrees * MathF.PI / 180) * Matrix3x2.CreateTranslation(x, y) * before;
        return before;
    }

    /// <summary>Scratch space until the drawing is done.</summary>
    public Span<Vector2> Room(int count)
    {
        if (used + count > room.Length)
            (room, used) = (new Vector2[Math.Max(room.Length * 2, count)], 0);
        used += count;
        return room.AsSpan(used - count, count);
    }

    /// <summary>A smooth line through points.</summary>
    /// <param name="steps">Lines from one to the next, at smoothness 1.</param>
    public Span<Vector2> Smooth(ReadOnlySpan<Knot> knots, bool isClosed, float steps)
    {
        var count = Math.Max(2, (int)MathF.Floor(steps * Smoothness + 0.5f));
        var parts = isClosed ? knots.Length : knots.Length - 1;
        var line = Room(parts * count + (isClosed ? 0 : 1));
        for (var i = 0; i < parts; i++)
        {
            Knot b = At(knots, i), c = At(knots, i + 1);
            Vector2 from = b, to = c, before = b.IsSharp ? b : At(knots, i - 1), after = c.IsSharp ? c : At(knots, i + 2);
            for (var step = 0; step < count; step++)
            {
                var t = step / (float)count;
                line[i * count + step] = 0.5f * (2 * from + (to - before) * t
                    + (2 * before - 5 * from + 4 * to - after) * (t * t) + (3 * from - before - 3 * to + after) * (t * t * t));
            }
        }
        if (!isClosed)
            line[^1] = knots[^1];
        return line;

        Knot At(ReadOnlySpan<Knot> knots, int i) =>
            knots[isClosed ? (i + knots.Length) % knots.Length : Math.Clamp(i, 0, knots.Length - 1)];
    }

    /// <summary>A polygon in one colour, or washed from one at its top to another at its bottom.</summary>
    /// <param name="triangles">How to cut it, where that is known.</param>
    public void Fill(ReadOnlySpan<Vector2> polygon, int color, int color2 = -1, float alpha = 1, ushort[]? triangles = null)
    {
        if (polygon.Length < 3)
            return;
        var to = Body.AddPoints(polygon.Length, out var first);
        var from = Fade(Colors[color], alpha);
        float top = float.MaxValue, bottom = float.MinValue;
        for (var i = 0; i < to.Length; i++)
        {
            var place = Apply(polygon[i]);
            to[i] = (place, from);
            top = MathF.Min(top, place.y);
            bottom = MathF.Max(bottom, place.y);
        }
        if (color2 >= 0 && color2 != color && bottom > top)
        {
            var end = Fade(Colors[color2], alpha);
            foreach (ref var point in to)
                point.Color = Mix(from, end, (point.Place.y - top) / (bottom - top));
        }

        var cut = triangles ?? Cut(polygon);
        var corners = Body.AddCorners(cut.Length);
        for (var i = 0; i < corners.Length; i++)
            corners[i] = first + cut[i];

        if (RimWidth > 0 && alpha > 0.9f)
            Border(to);
    }

    /// <summary>A line whose width follows its direction, like that of a flat nib, and that thins out at open ends.</summary>
    public void Stroke(ReadOnlySpan<Vector2> line, float width, int color, bool isClosed = false, float alpha = 1, float taper = 0.3f)
    {
        Span<Vector2> places;
        if (line.Length == 2 && !isClosed)
        {
            // A straight line needs points where it begins to thin out.
            var end = MathF.Max(0.03f, taper);
            places = Room(4);
            (places[0], places[3]) = (Apply(line[0]), Apply(line[1]));
            (places[1], places[2]) = (places[0] + (places[3] - places[0]) * end, places[3] + (places[0] - places[3]) * end);
        }
        else
        {
            places = Room(line.Length + (isClosed ? 2 : 0));
            for (var i = 0; i < line.Length; i++)
                places[i] = Apply(line[i]);
            if (isClosed)
                (places[^2], places[^1]) = (places[0], places[1]);
        }

        Strip(places, width * Line / 2, Fade(Colors[color], alpha), isClosed ? 0 : taper);
    }

    /// <summary>Lets the rim reach out from a filled shape.</summary>
    private void Border(ReadOnlySpan<(Vector2 Place, uint Color)> shape)
    {
        var outside = Outside(shape);
        float near = (RimWidth / 2 - Blur) * outside, far = (RimWidth / 2 + Blur) * outside;
        var to = Rim.AddPoints((shape.Length + 1) * 3, out var first);
        for (var i = 0; i < shape.Length; i++)
        {
            var (at, aside) = (shape[i].Place, Aside(shape, i));
            (to[i * 3], to[i * 3 + 1], to[i * 3 + 2]) = ((at, RimColor), (at + aside * near, RimColor), (at + aside * far, RimColor & 0xFFFFFF));
        }
        to[..3].CopyTo(to[^3..]);
        Strips(Rim, first, shape.Length, 3);
    }

    /// <summary>Fades out the edge of a shape that no line covers.</summary>
    private void Soften(uint firstPoint, int count)
    {
        var to = Body.AddPoints((count + 1) * 2, out var first);
        var shape = Body.Points.Slice((int)firstPoint, count);
        var reach = Outside(shape) * Blur * 2;
        for (var i = 0; i < count; i++)
            (to[i * 2], to[i * 2 + 1]) = (shape[i], (shape[i].Place + Aside(shape, i) * reach, shape[i].Color & 0xFFFFFF));
        to[..2].CopyTo(to[^2..]);
        Strips(Body, first, count, 2);
    }

    /// <summary>Which way <see cref="Aside"/> has to be taken to leave a shape.</summary>
    private static float Outside(ReadOnlySpan<(Vector2 Place, uint Color)> shape)
    {
        var area = 0f;
        for (int i = 0, last = shape.Length - 1; i < shape.Length; last = i++)
            area += shape[last].Place.x * shape[i].Place.y - shape[i].Place.x * shape[last].Place.y;
        return area > 0 ? -1 : 1;
    }

    private static Vector2 Aside(ReadOnlySpan<(Vector2 Place, uint Color)> shape, int at)
    {
        var way = shape[at + 1 < shape.Length ? at + 1 : 0].Place - shape[at > 0 ? at - 1 : shape.Length - 1].Place;
        return new Vector2(-way.y, way.x) / MathF.Max(way.Length, 1e-6f);
    }

    /// <summary>Joins rows of points that run side by side.</summary>
    private static void Strips(FigureMesh mesh, uint first, int length, uint rows)
    {
        var corners = mesh.AddCorners(length * (int)(rows - 1) * 6);
        for (var i = first; corners.Length > 0; i += rows)
        {
            for (var at = i; at < i + rows - 1; at++, corners = corners[6..])
                (corners[0], corners[1], corners[2], corners[3], corners[4], corners[5]) = (at, at + 1, at + rows, at + rows, at + 1, at + rows + 1);
        }
    }

    private void Strip(ReadOnlySpan<Vector2> line, float half, uint color, float taper)
    {
        var total = 0f;
        for (var i = 1; taper > 0 && i < line.Length; i++)
            total += (line[i] - line[i - 1]).Length;

        var to = Body.AddPoints(line.Length * 4, out var first);
        var clear = color & 0xFFFFFF;
        var (before, gone, coming, bent, passed) = (0f, 0f, 0f, 0f, 0);
        var (behind, here, ahead) = (default(Turn), default(Turn), Turn.At(line, 0));
        for (var i = 0; i < line.Length; i++)
        {
            (behind, here, ahead) = (here, ahead, i + 1 < line.Length ? Turn.At(line, i + 1) : default);
            (before, gone) = (gone, coming);
            coming += total > 0 && i + 1 < line.Length ? (line[i + 1] - line[i]).Length : 0;
            // Where a line keeps its width and hardly bends, nobody sees whether it has a point. Corners need those beside them.
            bent += here.Bend;
            if (WidthAt(before) + WidthAt(coming) == 2 && i > 0 && i < line.Length - 1 && passed < MostPassed && bent < Blur * Unseen && behind.Bend + ahead.Bend < Blur)
            {
                passed++;
                continue;
            }
            (bent, passed) = (0, 0);
            var (way, length) = (here.Way, here.Length);
            var reach = WidthAt(gone) * half * (0.42f + 0.58f * MathF.Abs(way.y * nib.Cos + way.x * nib.Sin) / length);
            // Lines thinner than a pixel are paler instead.
            var core = MathF.Max(0, reach - Blur);
            var ink = reach >= Blur ? color : Fade(color, 2 * reach / (reach + Blur));
            var aside = new Vector2(-way.y / length, way.x / length);
            to[0] = (line[i] + aside * (reach + Blur), clear);
            to[1] = (line[i] + aside * core, ink);
            to[2] = (line[i] - aside * core, ink);
            to[3] = (line[i] - aside * (reach + Blur), clear);
            to = to[4..];
        }

        Body.RemovePoints(to.Length);
        Strips(Body, first, line.Length - to.Length / 4 - 1, 4);

        // It thins out toward its ends.
        float WidthAt(float way) => total > 0 ? MathF.Min(1, MathF.Min(way, total - way) / total / taper + 0.12f) : 1;
    }

    /// <summary>A smooth tube through points with a half width each, filled and outlined.</summary>
    public void Limb(ReadOnlySpan<Knot> through, ReadOnlySpan<float> halfWidths, int color, int color2 = -1, float line = 1.1f)
    {
        var middle = Smooth(through, false, 6);
        var count = middle.Length;
        var cap = Math.Max(3, (int)MathF.Floor(5 * Smoothness + 0.5f)) - 1;
        var outline = Room(2 * (count + cap));
        for (var i = 0; i < count; i++)
        {
            var at = i / (float)(count - 1) * (halfWidths.Length - 1);
            var before = Math.Min(halfWidths.Length - 2, (int)at);
            var half = halfWidths[before] + (halfWidths[before + 1] - halfWidths[before]) * (at - before);
            var aside = Aside(middle, i) * half;
            outline[i] = middle[i] + aside;
            outline[^(cap + 1 + i)] = middle[i] - aside;
        }
        Cap(middle[^1], middle[^2], outline[count - 1], outline.Slice(count, cap));
        Cap(middle[0], middle[1], outline[^(cap + 1)], outline[^cap..]);
        Fill(outline, color, color2, 1, Triangulation.Band(count, cap, cap));
        if (line > 0)
            Stroke(outline, line, Paint.Line, isClosed: true);
    }

    public void Part(FigurePart? part, float steps = 6)
    {
        if (part is null)
            return;
        foreach (var piece in part.Pieces(Math.Max(3, (int)MathF.Floor(steps * Smoothness + 0.5f)), Fine))
        {
            if (piece.Paints.Fill >= 0)
            {
                Fill(piece.Points, piece.Paints.Fill, piece.Paints.Fill2, piece.Alpha, piece.Triangles);
                if (piece.Paints.Ink < 0 && piece.Points.Length > 2)
                    Soften((uint)(Body.Points.Length - piece.Points.Length), piece.Points.Length);
            }
            if (piece.Paints.Ink >= 0)
                Stroke(piece.Points, piece.Width, piece.Paints.Ink, piece.IsClosed, piece.InkAlpha, piece.Taper);
        }
    }

    /// <summary>The unit vector across a line at one of its points.</summary>
    public static Vector2 Aside(ReadOnlySpan<Vector2> line, int at)
    {
        var way = line[Math.Min(at + 1, line.Length - 1)] - line[Math.Max(at - 1, 0)];
        var length = way.Length;
        return length == 0 ? default : new(-way.y / length, way.x / length);
    }

    /// <summary>A half circle around the end of a tube, away from its body.</summary>
    private static void Cap(Vector2 end, Vector2 body, Vector2 start, Span<Vector2> cap)
    {
        var spoke = start - end;
        var away = end - body;
        // Turn toward the side that lies outside.
        var turn = MathF.PI / (cap.Length + 1) * (away.x * -spoke.y + away.y * spoke.x > 0 ? 1 : -1);
        for (var i = 0; i < cap.Length; i++)
        {
            var (sin, cos) = MathF.SinCos(turn * (i + 1));
            cap[i] = end + new Vector2(spoke.x * cos - spoke.y * sin, spoke.x * sin + spoke.y * cos);
        }
    }

    /// <summary>Polygons that change shape are cut anew only when the last way to cut them no longer fits.</summary>
    private ReadOnlySpan<ushort> Cut(ReadOnlySpan<Vector2> polygon)
    {
        if (soft == softs.Count)
            softs.Add(new());
        var known = softs[soft++];
        var triangles = CollectionsMarshal.AsSpan(known.Triangles);
        if (known.Points == polygon.Length && Triangulation.Error(polygon, triangles) <= known.Error)
            return triangles;
        Triangulation.Cut(polygon, known.Triangles);
        triangles = CollectionsMarshal.AsSpan(known.Triangles);
        // One that crosses itself never fits quite.
        (known.Points, known.Error) = (polygon.Length, Triangulation.Error(polygon, triangles) * 1.5f + 0.002f);
        return triangles;
    }

    private Vector2 Apply(Vector2 point) => new(
        point.x * Matrix.M11 + point.y * Matrix.M21 + Matrix.M31, point.x * Matrix.M12 + point.y * Matrix.M22 + Matrix.M32);

    private static uint Fade(uint color, float alpha) =>
        alpha >= 1 ? color : (color & 0xFFFFFF) | ((uint)((color >> 24) * alpha + 0.5f) << 24);

    private static uint Mix(uint a, uint b, float t)
    {
        // Two channels at a time.
        var share = (uint)(t * 256 + 0.5f);
        var even = ((a & 0xFF00FF) * (256 - share) + (b & 0xFF00FF) * share) >> 8 & 0xFF00FF;
        var odd = ((a >> 8 & 0xFF00FF) * (256 - share) + (b >> 8 & 0xFF00FF) * share) & 0xFF00FF00;
        return even | odd;
    }

    internal readonly record struct Size(int Points, int Corners, int RimPoints, int RimCorners);

    /// <summary>How a line goes on at one of its points, and how far it would miss the point without it.</summary>
    private readonly record struct Turn(Vector2 Way, float Length, float Bend)
    {
        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        public static Turn At(ReadOnlySpan<Vector2> line, int i)
        {
            var before = line[Math.Max(i - 1, 0)];
            var way = line[Math.Min(i + 1, line.Length - 1)] - before;
            var length = MathF.Max(way.Length, 1e-6f);
            return new(way, length, MathF.Abs((line[i].x - before.x) * way.y - (line[i].y - before.y) * way.x) / length);
        }
    }

    private sealed class Soft
    {
        public readonly List<ushort> Triangles = [];
        public int Points;
        public float Error;
    }
}

/// <summary>A point that a smooth line runs through, or turns sharply at.</summary>
internal readonly record struct Knot(float X, float Y, bool IsSharp = false)
{
    public static implicit operator Knot(Vector2 point) => new(point.x, point.y);
    public static implicit operator Vector2(Knot knot) => new(knot.X, knot.Y);
}

/// <summary>
/// Pens that wait to be used again: one holds half a megabyte once it has drawn somebody, and in a fight figures come and go.
/// </summary>
internal sealed class FigurePens
{
    private const int Most = 16;

    /// <summary>The most points that a pen keeps: the largest pictures are rare.</summary>
    private const int MostPoints = 40_000;

    private readonly List<FigurePen> free = new(Most);

    /// <param name="points">What it will draw: of those with room for it the smallest is taken, or else the largest.</param>
    public FigurePen Take(int points)
    {
        FigurePen? best = null;
        foreach (var pen in free)
        {
            var (room, bestRoom) = (pen.Body.Capacity, best?.Body.Capacity ?? -1);
            if (bestRoom < points ? room > bestRoom : room >= points && room < bestRoom)
                best = pen;
        }
        if (best is null)
            return new();
        free.Remove(best);
        return best;
    }

    /// <summary>Gives up all that wait: others may be drawn now who need fewer.</summary>
    public void Clear() => free.Clear();

    public void Return(FigurePen pen)
    {
        if (free.Count == Most || pen.Body.Points.Length > MostPoints)
            return;
        pen.Forget();
        free.Add(pen);
    }
}
