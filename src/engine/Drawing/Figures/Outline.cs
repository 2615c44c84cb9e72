using System.Globalization;

namespace Engine;

/// <summary>Reads drawn paths.</summary>
internal static class Outline
{
    /// <summary>
    /// The points of each part of a path that uses M, L, Q, C and Z with absolute coordinates; curves become
    /// <paramref name="steps"/> lines.
    /// </summary>
    public static List<(Vector2[] Points, bool IsClosed)> Read(string path, int steps)
    {
        var found = new List<(Vector2[], bool)>();
        var points = new List<Vector2>();
        var isClosed = false;
        var at = 0;
        var command = ' ';
        while (SkipTo(path, ref at))
        {
            if (char.IsAsciiLetter(path[at]))
                command = path[at++];
            switch (command)
            {
                case 'Z':
                    isClosed = true;
                    break;
                case 'M':
                    End();
                    points.Add(Point());
                    command = 'L';
                    break;
                case 'L':
                    points.Add(Point());
                    break;
                case 'Q':
                    Curve(points[^1], Point(), default, Point());
                    break;
                case 'C':
                    Curve(points[^1], Point(), Point(), Point());
                    break;
                default:
                    throw new InvalidDataException($"The path {path} has an unknown command at {at}");
            }
        }
        End();
        return found;

        void End()
        {
            if (points.Count > 0)
                found.Add(([.. points], isClosed));
            points.Clear();
            isClosed = false;
        }

        Vector2 Point() => new(Number(path, ref at), Number(path, ref at));

        void Curve(Vector2 from, Vector2 first, Vector2 second, Vector2 to)
        {
            for (var step = 1; step <= steps; step++)
            {
                float t = step / (float)steps, u = 1 - t;
                points.Add(command == 'Q'
                    ? from * (u * u) + first * (2 * u * t) + to * (t * t)
                    : from * (u * u * u) + first * (3 * u * u * t) + second * (3 * u * t * t) + to * (t * t * t));
            }
        }
    }

    /// <summary>
    /// The same shape without points that its outline passes anyway, or misses by no more than <paramref name="most"/>. Those beside
    /// a corner stay, since a line that goes along the outline needs them to turn.
    /// </summary>
    public static Vector2[] Thin(Vector2[] points, float most)
    {
        var left = new List<Vector2>();
        for (int from = 0, i = 0; i < points.Length; i++)
        {
            if (i > 0 && i + 1 < points.Length && !IsCorner(points, i - 1) && !IsCorner(points, i + 1) && IsNear(points.AsSpan(from..(i + 2)), most))
                continue;
            left.Add(points[i]);
            from = i;
        }
        return left.Count < 3 ? points : [.. left];
    }

    private static bool IsCorner(Vector2[] points, int at)
    {
        Vector2 before = points[at] - points[at > 0 ? at - 1 : ^1], after = points[at + 1 < points.Length ? at + 1 : 0] - points[at];
        return Vector2.Dot(before, after) < 0.85f * before.Length * after.Length;
    }

    /// <summary>Do all points lie beside the way from the first to the last?</summary>
    private static bool IsNear(ReadOnlySpan<Vector2> points, float most)
    {
        var way = points[^1] - points[0];
        var length = way.Length;
        foreach (var point in points[1..^1])
        {
            var at = point - points[0];
            var along = (at.x * way.x + at.y * way.y) / MathF.Max(length, 1e-6f);
            if (along < 0 || along > length || MathF.Abs(at.x * way.y - at.y * way.x) > most * length)
                return false;
        }
        return true;
    }

    private static bool SkipTo(string path, ref int at)
    {
        while (at < path.Length && path[at] is ' ' or ',' or '\n')
            at++;
        return at < path.Length;
    }

    private static float Number(string path, ref int at)
    {
        SkipTo(path, ref at);
        var start = at;
        // "1.5-2" are two numbers.
        while (at < path.Length && (char.IsAsciiDigit(path[at]) || path[at] == '.' || (path[at] == '-' && at == start)))
            at++;
        return float.Parse(path.AsSpan(start, at - start), CultureInfo.InvariantCulture);
    }
}
