/*
 * Keeps a corner and a size and works out the far edges from them, so changing x or y moves the
 * whole rectangle. Contains leaves out the far edges, Touches counts them in, and Intersect never
 * gives a negative size. The tests presume that width and height are not negative.
 */
using System.Globalization;

namespace Engine;

/// <summary>A rectangle whose (x, y) is the corner with the smallest coordinates.</summary>
public struct Rect(float x, float y, float width, float height) : IEquatable<Rect>
{
    public float x = x;
    public float y = y;
    public float width = width;
    public float height = height;

    public readonly float Right => x + width;
    public readonly float Top => y + height;
    public readonly Vector2 Position => new(x, y);
    public readonly Vector2 Size => new(width, height);
    public readonly Vector2 Center => new(x + width / 2, y + height / 2);

    /// <summary>
    /// With the right and top edges left out, a point on the border of two neighbours belongs to
    /// just one, and a rectangle without width or height contains nothing.
    /// </summary>
    public readonly bool Contains(Vector2 point) => point.x >= x && point.x < Right && point.y >= y && point.y < Top;

    /// <summary>Rectangles that only share an edge overlap too.</summary>
    public readonly bool Touches(Rect other) => x <= other.Right && other.x <= Right && y <= other.Top && other.y <= Top;

    /// <summary>What both cover; empty when they are apart.</summary>
    public readonly Rect Intersect(Rect other)
    {
        float left = MathF.Max(x, other.x), bottom = MathF.Max(y, other.y);
        float right = MathF.Min(Right, other.Right), top = MathF.Min(Top, other.Top);
        // Ranges 0 to 2 and 5 to 6 give left 5 and right 2, so the width is 0 and x stays 5.
        // Rectangles that share only an edge touch, yet their intersection is empty too.
        return new(left, bottom, MathF.Max(0, right - left), MathF.Max(0, top - bottom));
    }

    public static bool operator ==(Rect a, Rect b) => a.Equals(b);
    public static bool operator !=(Rect a, Rect b) => !a.Equals(b);

    public readonly bool Equals(Rect other) =>
        x.Equals(other.x) && y.Equals(other.y) && width.Equals(other.width) && height.Equals(other.height);
    public override readonly bool Equals(object? obj) => obj is Rect other && Equals(other);
    public override readonly int GetHashCode() => HashCode.Combine(x, y, width, height);
    public override readonly string ToString() =>
        string.Create(CultureInfo.InvariantCulture, $"({x:F2}, {y:F2}, {width:F2}, {height:F2})");
}
