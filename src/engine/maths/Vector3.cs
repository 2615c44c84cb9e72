/*
 * The vector type behind rotations, rays and boxes, with its whole-number companion Vector3Int,
 * which widens to it implicitly. Lengths, directions and distances all come down to LengthSquared.
 * Quaternion builds on Cross and Normalized, and relies on Normalized giving exactly zero when
 * there is no direction. Operations return new values, but the fields are open and can be set in
 * place. Equality is exact, while IsNear allows for rounding.
 */
using System.Globalization;
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>Three floats; in the world x points right, y up and z away from the viewer.</summary>
public struct Vector3(float x, float y, float z) : IEquatable<Vector3>
{
    public float x = x;
    public float y = y;
    public float z = z;

    public Vector3(float x, float y) : this(x, y, 0) { }

    public static Vector3 Zero => default;
    public static Vector3 One => new(1, 1, 1);
    public static Vector3 Up => new(0, 1, 0);
    public static Vector3 Right => new(1, 0, 0);
    public static Vector3 Forward => new(0, 0, 1);

    public readonly float Length => MathF.Sqrt(LengthSquared);
    public readonly float LengthSquared => x * x + y * y + z * z;

    /// <summary>The direction with length 1, or zero when this is too short to have one.</summary>
    public readonly Vector3 Normalized
    {
        get
        {
            var length = Length;
            // Below the limit, dividing would blow up rounding noise or give NaN. LookRotation
            // tests for this exact zero to choose its fallback.
            return length > 0.00001f ? this / length : default;
        }
    }

    public static Vector3 operator +(Vector3 a, Vector3 b) => new(a.x + b.x, a.y + b.y, a.z + b.z);
    public static Vector3 operator -(Vector3 a, Vector3 b) => new(a.x - b.x, a.y - b.y, a.z - b.z);
    public static Vector3 operator -(Vector3 a) => new(-a.x, -a.y, -a.z);
    /// <summary>
    /// Scales each axis by its own factor; it is neither Dot nor Cross.
    /// </summary>
    public static Vector3 operator *(Vector3 a, Vector3 b) => new(a.x * b.x, a.y * b.y, a.z * b.z);
    public static Vector3 operator *(Vector3 a, float s) => new(a.x * s, a.y * s, a.z * s);
    public static Vector3 operator *(float s, Vector3 a) => a * s;
    public static Vector3 operator /(Vector3 a, float s) => new(a.x / s, a.y / s, a.z / s);
    public static bool operator ==(Vector3 a, Vector3 b) => a.Equals(b);
    public static bool operator !=(Vector3 a, Vector3 b) => !a.Equals(b);

    /// <summary>
    /// With this and its counterpart below, values pass to and from System.Numerics without a cast,
    /// component by component.
    /// </summary>
    public static implicit operator System.Numerics.Vector3(Vector3 v) => new(v.x, v.y, v.z);
    public static implicit operator Vector3(System.Numerics.Vector3 v) => new(v.X, v.Y, v.Z);

    /// <summary>
    /// For two vectors of length 1 this is the cosine of the angle between them: 1 along, 0 square,
    /// -1 opposite.
    /// </summary>
    public static float Dot(Vector3 a, Vector3 b) => a.x * b.x + a.y * b.y + a.z * b.z;
    /// <summary>
    /// Square to both inputs, and zero when they are parallel. The order matters: Up with Forward
    /// gives Right, Forward with Up gives the opposite.
    /// </summary>
    public static Vector3 Cross(Vector3 a, Vector3 b) =>
        new(a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x);
    public static float Distance(Vector3 a, Vector3 b) => (a - b).Length;
    /// <summary>
    /// The clamp stops at the ends, so no t runs past b.
    /// </summary>
    public static Vector3 Lerp(Vector3 a, Vector3 b, float t) => a + (b - a) * Math.Clamp(t, 0, 1);

    /// <summary>
    /// Goes at most step along the straight line and never past the target. From zero to (10, 0, 0)
    /// with step 3 the factor is 0.3 and the result (3, 0, 0); with step 12 it is the target.
    /// </summary>
    public static Vector3 MoveTowards(Vector3 from, Vector3 to, float step)
    {
        var way = to - from;
        var length = way.Length;
        // Returning the target itself, not a computed point, lets a caller test arrival with ==.
        // The check for zero matters when step is negative, as the first test then fails and the
        // division would be by zero. A negative step moves away from the target.
        return length <= step || length == 0 ? to : from + way * (step / length);
    }

    /// <summary>Equal within the rounding that positions gather, for "did it move" questions.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public readonly bool IsNear(Vector3 other) => (this - other).LengthSquared < 1e-10f;

    /// <summary>
    /// Exact, so two positions reached by different sums may differ; IsNear is meant for those. NaN
    /// equals NaN here.
    /// </summary>
    public readonly bool Equals(Vector3 other) => x.Equals(other.x) && y.Equals(other.y) && z.Equals(other.z);
    public override readonly bool Equals(object? obj) => obj is Vector3 other && Equals(other);
    public override readonly int GetHashCode() => HashCode.Combine(x, y, z);
    /// <summary>
    /// The invariant culture keeps the decimal point a point, whatever the system's language.
    /// </summary>
    public override readonly string ToString() =>
        string.Create(CultureInfo.InvariantCulture, $"({x:F2}, {y:F2}, {z:F2})");
}

/// <summary>
/// Three whole numbers with exact equality and a matching hash, so they can serve as a key.
/// </summary>
public struct Vector3Int(int x, int y, int z) : IEquatable<Vector3Int>
{
    public int x = x;
    public int y = y;
    public int z = z;

    public static Vector3Int operator +(Vector3Int a, Vector3Int b) => new(a.x + b.x, a.y + b.y, a.z + b.z);
    public static Vector3Int operator -(Vector3Int a, Vector3Int b) => new(a.x - b.x, a.y - b.y, a.z - b.z);
    public static bool operator ==(Vector3Int a, Vector3Int b) => a.Equals(b);
    public static bool operator !=(Vector3Int a, Vector3Int b) => !a.Equals(b);
    /// <summary>
    /// Implicit, so it can be handed to anything that takes a Vector3; beyond 16,777,216 a
    /// component may be rounded.
    /// </summary>
    public static implicit operator Vector3(Vector3Int v) => new(v.x, v.y, v.z);

    public readonly bool Equals(Vector3Int other) => x == other.x && y == other.y && z == other.z;
    public override readonly bool Equals(object? obj) => obj is Vector3Int other && Equals(other);
    public override readonly int GetHashCode() => HashCode.Combine(x, y, z);
    public override readonly string ToString() => string.Create(CultureInfo.InvariantCulture, $"({x}, {y}, {z})");
}
