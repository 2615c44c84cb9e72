/*
 * Three whole numbers that add, subtract and compare exactly, and turn into a Vector3 where floats
 * are needed.
 */
using System.Globalization;

namespace Engine;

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
    /// The way back is not offered here, since it would need a choice of rounding. Components
    /// beyond 16,777,216 may lose their last digits.
    /// </summary>
    public static implicit operator Vector3(Vector3Int v) => new(v.x, v.y, v.z);

    public readonly bool Equals(Vector3Int other) => x == other.x && y == other.y && z == other.z;
    public override readonly bool Equals(object? obj) => obj is Vector3Int other && Equals(other);
    /// <summary>
    /// Built from the same three fields as Equals; a new field must go into both.
    /// </summary>
    public override readonly int GetHashCode() => HashCode.Combine(x, y, z);
    public override readonly string ToString() => string.Create(CultureInfo.InvariantCulture, $"({x}, {y}, {z})");
}
