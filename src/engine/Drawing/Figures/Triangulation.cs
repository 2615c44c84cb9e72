/*
 * Turns outlines into lists of triangle indices in two ways. Band knows the order of its points
 * beforehand and needs only their counts, so its results are cached. Cut looks at the points
 * themselves and clips ears until three corners are left, with Cross telling which way a corner
 * turns and IsEmpty whether another point is in the way. Error measures how well given triangles
 * fit a set of points.
 */
using System.Collections.Concurrent;

namespace Engine;

/// <summary>Cuts polygons into triangles, three indices each.</summary>
internal static class Triangulation
{
    /// <summary>
    /// Callers with the same counts get the same array, so nobody may change its contents.
    /// </summary>
    private static readonly ConcurrentDictionary<(int, int, int), ushort[]> bands = [];

    /// <summary>
    /// One list for each thread, reused between cuts. It is made on first use, as an initializer
    /// would run for one thread only.
    /// </summary>
    [ThreadStatic] private static List<ushort>? scratch;

    /// <summary>
    /// Of a band whose outline runs along one edge (<paramref name="edge"/> points), a cap, the other edge backwards and a
    /// second cap.
    /// </summary>
    public static ushort[] Band(int edge, int cap = 0, int otherCap = 0) => bands.GetOrAdd((edge, cap, otherCap), static key =>
    {
        var (edge, cap, otherCap) = key;
        var triangles = new List<int>();
        // The last point of the way back, opposite point 0. With 3 points an edge and no caps it
        // is 5, and the first pair of triangles is 0, 5, 1 and 1, 5, 4.
        var last = 2 * edge + cap - 1;
        for (var i = 0; i + 1 < edge; i++)
            triangles.AddRange([i, last - i, i + 1, i + 1, last - i, last - i - 1]);
        for (var i = 1; i <= cap; i++)
            triangles.AddRange([edge - 1, edge - 1 + i, edge + i]);
        // A fan around the last point, whose final triangle closes the outline at point 0.
        for (var i = 1; i <= otherCap; i++)
            triangles.AddRange([last, last + i, i < otherCap ? last + i + 1 : 0]);
        return [.. triangles.Select(static i => (ushort)i)];
    });

    public static ushort[] Cut(ReadOnlySpan<Vector2> points)
    {
        var triangles = new List<ushort>();
        Cut(points, triangles);
        return [.. triangles];
    }

    /// <summary>Cuts off one ear after the other. Where a polygon touches or crosses itself, the flattest corners are dropped.</summary>
    public static void Cut(ReadOnlySpan<Vector2> points, List<ushort> triangles)
    {
        triangles.Clear();
        var left = scratch ??= [];
        left.Clear();
        // Indices are listed so that the area is positive, reversed if need be. Only then does a
        // positive Cross mean a corner that bulges outwards.
        var isForward = Area(points) > 0;
        for (var i = 0; i < points.Length; i++)
            left.Add((ushort)(isForward ? i : points.Length - 1 - i));
        int at = 0, missed = 0;
        while (left.Count > 3)
        {
            var count = left.Count;
            ushort a = left[(at + count - 1) % count], b = left[at % count], c = left[(at + 1) % count];
            var turn = Cross(points[a], points[b], points[c]);
            var isEar = turn > 1e-9 && IsEmpty(points, left, a, b, c);
            // A corner goes if it is an ear, if it is flat, or if a whole round found neither. The
            // last case makes sure that the loop ends; a corner that turns inwards then goes
            // without a triangle.
            if (isEar || Math.Abs(turn) <= 1e-9 || missed > count)
            {
                if (turn > 1e-9)
                    triangles.AddRange((ReadOnlySpan<ushort>)[a, b, c]);
                left.RemoveAt(at % count);
                missed = 0;
                // Steps back by one, since the corner before has a new neighbour and may have
                // become an ear.
                at = Math.Max(0, at % count - 1);
            }
            else
            {
                at = (at + 1) % count;
                missed++;
            }
        }
        // The remaining three are the last triangle, so a square gives two in all. Fewer than
        // three points would leave an incomplete one here.
        triangles.AddRange(left);
    }

    /// <summary>How much of the polygon these triangles cover the wrong way round, as a share of all.</summary>
    public static float Error(ReadOnlySpan<Vector2> points, ReadOnlySpan<ushort> triangles)
    {
        double right = 0, wrong = 0;
        for (var i = 0; i < triangles.Length; i += 3)
        {
            var area = Cross(points[triangles[i]], points[triangles[i + 1]], points[triangles[i + 2]]);
            if (area > 0)
                right += area;
            else
                wrong -= area;
        }
        // Either direction may be the right one, so the larger sum counts as right and the other
        // is measured against it: 9 and 1 give 1/9.
        if (right < wrong)
            (right, wrong) = (wrong, right);
        return right > 0 ? (float)(wrong / right) : 0;
    }

    private static bool IsEmpty(ReadOnlySpan<Vector2> points, List<ushort> left, ushort a, ushort b, ushort c)
    {
        Vector2 p = points[a], q = points[b], r = points[c];
        foreach (var i in left)
        {
            var s = points[i];
            // Points on an edge block the ear too, but not those that coincide with one of its
            // corners, as they do where an outline touches itself.
            if (i != a && i != b && i != c && Cross(p, q, s) >= 0 && Cross(q, r, s) >= 0 && Cross(r, p, s) >= 0
                && !Same(s, p) && !Same(s, q) && !Same(s, r))
                return false;
        }
        return true;
    }

    private static bool Same(Vector2 a, Vector2 b) => MathF.Abs(a.x - b.x) < 1e-5f && MathF.Abs(a.y - b.y) < 1e-5f;

    private static double Cross(Vector2 a, Vector2 b, Vector2 c) =>
        ((double)b.x - a.x) * ((double)c.y - a.y) - ((double)b.y - a.y) * ((double)c.x - a.x);

    /// <summary>
    /// Twice the area, with a sign for the direction; Cut needs only the sign.
    /// </summary>
    private static double Area(ReadOnlySpan<Vector2> points)
    {
        double area = 0;
        for (int i = 0, before = points.Length - 1; i < points.Length; before = i++)
            area += (double)points[before].x * points[i].y - (double)points[i].x * points[before].y;
        return area;
    }
}
