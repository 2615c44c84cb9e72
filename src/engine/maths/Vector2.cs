/*
 * Two small value types for the plane, one of floats and one of whole numbers. Vector2Int widens
 * to Vector2 by itself, and Vector2 goes to and from Vector3, gaining a zero z or losing its z.
 * Normalized and Distance rest on Length, and that on LengthSquared. Equality is exact; IsNear is
 * the test with a tolerance.
 */
using System.Globalization;
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>Two floats. The lower-case fields are part of stored files and messages.</summary>
public struct Vector2(float x, float y) : IEquatable<Vector2>
{
    public float x = x;
    public float y = y;

    public static Vector2 Zero => default;
    public static Vector2 One => new(1, 1);
    public static Vector2 Up => new(0, 1);
    public static Vector2 Right => new(1, 0);

    public readonly float Length => MathF.Sqrt(LengthSquared);
    /// <summary>
    /// Comparing squares saves the root: the 1e-10 in IsNear stands for a distance of 0.00001.
    /// </summary>
    public readonly float LengthSquared => x * x + y * y;

    /// <summary>The direction with length 1, or zero when this is too short to have one.</summary>
    public readonly Vector2 Normalized
    {
        get
        {
            var length = Length;
            // The limit keeps a zero vector from being divided by zero, which would give NaN.
            // Callers can compare the result with default to learn that there was no direction.
            return length > 0.00001f ? this / length : default;
        }
    }

    public static Vector2 operator +(Vector2 a, Vector2 b) => new(a.x + b.x, a.y + b.y);
    public static Vector2 operator -(Vector2 a, Vector2 b) => new(a.x - b.x, a.y - b.y);
    public static Vector2 operator -(Vector2 a) => new(-a.x, -a.y);
    /// <summary>
    /// Multiplies component by component, as for scaling; Dot gives the single number.
    /// </summary>
    public static Vector2 operator *(Vector2 a, Vector2 b) => new(a.x * b.x, a.y * b.y);
    public static Vector2 operator *(Vector2 a, float s) => new(a.x * s, a.y * s);
    public static Vector2 operator *(float s, Vector2 a) => a * s;
    /// <summary>
    /// Division by zero does not throw: it leaves infinities or NaN in the components.
    /// </summary>
    public static Vector2 operator /(Vector2 a, float s) => new(a.x / s, a.y / s);
    public static bool operator ==(Vector2 a, Vector2 b) => a.Equals(b);
    public static bool operator !=(Vector2 a, Vector2 b) => !a.Equals(b);

    public static implicit operator Vector3(Vector2 v) => new(v.x, v.y, 0);
    /// <summary>
    /// Drops z without a cast in the calling code, so a Vector3 passed where a Vector2 is wanted
    /// loses its depth unnoticed.
    /// </summary>
    public static implicit operator Vector2(Vector3 v) => new(v.x, v.y);

    public static float Dot(Vector2 a, Vector2 b) => a.x * b.x + a.y * b.y;
    public static float Distance(Vector2 a, Vector2 b) => (a - b).Length;
    /// <summary>
    /// Outside 0 to 1, t stops at the ends. From (0, 0) to (8, 4) with t = 0.25 gives (2, 1).
    /// </summary>
    public static Vector2 Lerp(Vector2 a, Vector2 b, float t) => a + (b - a) * Math.Clamp(t, 0, 1);

    /// <summary>Equal within the rounding that positions gather, for "did it move" questions.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public readonly bool IsNear(Vector2 other) => (this - other).LengthSquared < 1e-10f;

    /// <summary>
    /// float.Equals takes NaN as equal to NaN, so a vector equals itself whatever it holds, as
    /// hashed collections need.
    /// </summary>
    public readonly bool Equals(Vector2 other) => x.Equals(other.x) && y.Equals(other.y);
    public override readonly bool Equals(object? obj) => obj is Vector2 other && Equals(other);
    public override readonly int GetHashCode() => HashCode.Combine(x, y);
    /// <summary>
    /// Two decimals only, so different vectors can print alike; this is no form to read back from.
    /// </summary>
    public override readonly string ToString() => string.Create(CultureInfo.InvariantCulture, $"({x:F2}, {y:F2})");
}

/// <summary>
/// Whole-number pair with exact equality, fit for a key. Being mutable, it must be changed only as
/// a copy once it serves as one.
/// </summary>
public struct Vector2Int(int x, int y) : IEquatable<Vector2Int>
{
    public int x = x;
    public int y = y;

    public static Vector2Int operator +(Vector2Int a, Vector2Int b) => new(a.x + b.x, a.y + b.y);
    public static Vector2Int operator -(Vector2Int a, Vector2Int b) => new(a.x - b.x, a.y - b.y);
    public static Vector2Int operator *(Vector2Int a, int s) => new(a.x * s, a.y * s);
    public static bool operator ==(Vector2Int a, Vector2Int b) => a.Equals(b);
    public static bool operator !=(Vector2Int a, Vector2Int b) => !a.Equals(b);
    /// <summary>
    /// Floats hold whole numbers exactly up to 16,777,216; beyond that the result may be rounded.
    /// </summary>
    public static implicit operator Vector2(Vector2Int v) => new(v.x, v.y);

    public readonly bool Equals(Vector2Int other) => x == other.x && y == other.y;
    public override readonly bool Equals(object? obj) => obj is Vector2Int other && Equals(other);
    public override readonly int GetHashCode() => HashCode.Combine(x, y);
    public override readonly string ToString() => string.Create(CultureInfo.InvariantCulture, $"({x}, {y})");
}
