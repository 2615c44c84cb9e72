namespace Engine;

/// <summary>A point that a smooth line runs through, or turns sharply at.</summary>
internal readonly record struct Knot(float X, float Y, bool IsSharp = false)
{
    public static implicit operator Knot(Vector2 point) => new(point.x, point.y);
    public static implicit operator Vector2(Knot knot) => new(knot.X, knot.Y);
}
