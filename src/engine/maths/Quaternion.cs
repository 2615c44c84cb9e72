/*
 * Makes rotations from Euler degrees, from an axis and an angle or from a direction, and joins,
 * blends, measures and applies them. FromEuler multiplies three AngleAxis results, and Euler
 * undoes exactly that order. Inverse and the product with a vector count on length 1, which the
 * constructor does not check. The default value is all zero and not Identity. A quaternion and its
 * negative are the same rotation: Angle and Slerp allow for that, equality does not.
 */
using System.Globalization;

namespace Engine;

/// <summary>
/// A rotation in the left-handed world: a positive yaw turns forward (+z) toward right (+x).
/// Euler angles are degrees and act about z, then x, then y.
/// </summary>
public struct Quaternion(float x, float y, float z, float w) : IEquatable<Quaternion>
{
    private const float ToRadians = MathF.PI / 180;
    private const float ToDegrees = 180 / MathF.PI;

    public float x = x;
    public float y = y;
    public float z = z;
    public float w = w;

    public static Quaternion Identity => new(0, 0, 0, 1);

    /// <summary>Degrees in 0 to 360 on each axis.</summary>
    public readonly Vector3 Euler
    {
        get
        {
            // Asin and the formulas below need length 1. An all-zero value becomes Identity here
            // and so gives three zeros.
            var unit = Normalized;
            // With a pitch of 90, x and w are both 0.7071, so this is 2 * 0.5 = 1.
            var sinPitch = 2 * (unit.w * unit.x - unit.y * unit.z);
            float pitch, yaw, roll;
            if (MathF.Abs(sinPitch) > 0.99999f)
            {
                // Looking straight up or down, yaw and roll turn about the same axis: all of it counts as yaw.
                pitch = MathF.CopySign(90, sinPitch);
                yaw = 2 * MathF.Atan2(unit.y, unit.w) * ToDegrees;
                roll = 0;
            }
            else
            {
                pitch = MathF.Asin(sinPitch) * ToDegrees;
                // Both arguments carry the cosine of the pitch as a factor. It is positive here,
                // so Atan2 still finds the right quarter: a yaw of 90 gives Atan2(1, 0).
                yaw = MathF.Atan2(2 * (unit.w * unit.y + unit.x * unit.z), 1 - 2 * (unit.x * unit.x + unit.y * unit.y)) * ToDegrees;
                roll = MathF.Atan2(2 * (unit.w * unit.z + unit.x * unit.y), 1 - 2 * (unit.x * unit.x + unit.z * unit.z)) * ToDegrees;
            }
            // The formulas give negative angles too: a pitch of -30 comes out as 330.
            return new(Positive(pitch), Positive(yaw), Positive(roll));
        }
    }

    public readonly Quaternion Normalized
    {
        get
        {
            var length = MathF.Sqrt(x * x + y * y + z * z + w * w);
            return length > 1e-12f ? new(x / length, y / length, z / length, w / length) : Identity;
        }
    }

    /// <summary>
    /// Flipping the axis undoes the turn only at length 1; normalise anything else first.
    /// </summary>
    public readonly Quaternion Inverse => new(-x, -y, -z, w);

    /// <summary>
    /// The rightmost factor acts first, so z, then x, then y. Another order is another rotation,
    /// and Euler would no longer give the angles back.
    /// </summary>
    public static Quaternion FromEuler(float x, float y, float z) =>
        AngleAxis(y, Vector3.Up) * AngleAxis(x, Vector3.Right) * AngleAxis(z, Vector3.Forward);

    public static Quaternion FromEuler(Vector3 degrees) => FromEuler(degrees.x, degrees.y, degrees.z);

    /// <summary>
    /// The axis may have any length that Vector3.Normalized can still give a direction for.
    /// </summary>
    public static Quaternion AngleAxis(float degrees, Vector3 axis)
    {
        var unit = axis.Normalized;
        // Half the angle, because a rotation applies the quaternion twice. 90 degrees about Up is
        // (0, 0.7071, 0, 0.7071).
        var (sin, cos) = MathF.SinCos(degrees * ToRadians / 2);
        return new(unit.x * sin, unit.y * sin, unit.z * sin, cos);
    }

    /// <summary>Turns +z to <paramref name="forward"/> with the head toward <paramref name="up"/>; identity without a direction.</summary>
    public static Quaternion LookRotation(Vector3 forward, Vector3 up)
    {
        var f = forward.Normalized;
        if (f == default)
            return Identity;
        // The right-hand side: Up and +z give +x. It is zero when up is missing or parallel to f;
        // then another axis stands in, Forward if f is steep and else Up, so that the second
        // product cannot vanish as well.
        var r = Vector3.Cross(up, f).Normalized;
        if (r == default)
            r = Vector3.Cross(MathF.Abs(f.y) > 0.9f ? Vector3.Forward : Vector3.Up, f).Normalized;
        // f and r are perpendicular and of length 1, so this needs no normalising. It is the given
        // up, tilted until it is square to f.
        var u = Vector3.Cross(f, r);

        // r, u and f are the columns of the rotation matrix, whose trace is 4w² - 1. Above zero, w
        // is more than 0.5 and can be the divisor.
        var trace = r.x + u.y + f.z;
        if (trace > 0)
        {
            var s = MathF.Sqrt(trace + 1) * 2;
            return new((u.z - f.y) / s, (f.x - r.z) / s, (r.y - u.x) / s, s / 4);
        }
        // Here w is at most 0.5, so the largest diagonal entry picks the largest of x, y and z.
        // That one is at least 0.5, which keeps s, four times as much, away from zero.
        if (r.x > u.y && r.x > f.z)
        {
            var s = MathF.Sqrt(1 + r.x - u.y - f.z) * 2;
            return new(s / 4, (u.x + r.y) / s, (f.x + r.z) / s, (u.z - f.y) / s);
        }
        if (u.y > f.z)
        {
            // Looking along -z ends here: r.x = -1, u.y = 1 and f.z = -1 give s = 4 and (0, 1, 0,
            // 0), half a turn about Up.
            var s = MathF.Sqrt(1 + u.y - r.x - f.z) * 2;
            return new((u.x + r.y) / s, s / 4, (f.y + u.z) / s, (f.x - r.z) / s);
        }
        else
        {
            var s = MathF.Sqrt(1 + f.z - r.x - u.y) * 2;
            return new((f.x + r.z) / s, (f.y + u.z) / s, s / 4, (r.y - u.x) / s);
        }
    }

    public static Quaternion LookRotation(Vector3 forward) => LookRotation(forward, Vector3.Up);

    /// <summary>The angle between two rotations in degrees, 0 to 180.</summary>
    public static float Angle(Quaternion a, Quaternion b)
    {
        // Abs makes a quaternion and its negative count as the same rotation. Rounding can push
        // the product a little above 1, where Acos gives NaN.
        var dot = MathF.Min(MathF.Abs(Dot(a, b)), 1);
        // Rotations less than about 0.16 degrees apart count as equal.
        return dot > 0.999999f ? 0 : 2 * MathF.Acos(dot) * ToDegrees;
    }

    public static float Dot(Quaternion a, Quaternion b) => a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w;

    /// <summary>Along the shortest arc.</summary>
    public static Quaternion Slerp(Quaternion a, Quaternion b, float t)
    {
        t = Math.Clamp(t, 0, 1);
        var dot = Dot(a, b);
        // The negative is the same rotation but lies on the near side, so the blend goes the short
        // way round.
        if (dot < 0)
        {
            b = new(-b.x, -b.y, -b.z, -b.w);
            dot = -dot;
        }
        float from = 1 - t, to = t;
        // For nearly equal rotations the sine gets too small to divide by; plain weights do, and
        // normalising at the end mends the length. For 90 degrees apart and t = 0.5 the angle is
        // 45 degrees and both weights are 0.5412.
        if (dot < 0.9995f)
        {
            var angle = MathF.Acos(dot);
            var sin = MathF.Sin(angle);
            from = MathF.Sin(from * angle) / sin;
            to = MathF.Sin(to * angle) / sin;
        }
        return new Quaternion(
            a.x * from + b.x * to, a.y * from + b.y * to, a.z * from + b.z * to, a.w * from + b.w * to).Normalized;
    }

    public static Quaternion RotateTowards(Quaternion from, Quaternion to, float degrees)
    {
        var angle = Angle(from, to);
        // An angle of 0 would be a division by zero, and returning the target lets the turn end
        // exactly on it. With 90 degrees to go and 30 allowed, t is a third.
        return angle == 0 ? to : Slerp(from, to, MathF.Min(1, degrees / angle));
    }

    /// <summary>
    /// The right operand acts first; swapping the two gives another rotation in general.
    /// </summary>
    public static Quaternion operator *(Quaternion a, Quaternion b) => new(
        a.w * b.x + a.x * b.w + a.y * b.z - a.z * b.y,
        a.w * b.y + a.y * b.w + a.z * b.x - a.x * b.z,
        a.w * b.z + a.z * b.w + a.x * b.y - a.y * b.x,
        a.w * b.w - a.x * b.x - a.y * b.y - a.z * b.z);

    public static Vector3 operator *(Quaternion q, Vector3 v)
    {
        var axis = new Vector3(q.x, q.y, q.z);
        // Gives the same as q * v * inverse of q with fewer multiplications, for length 1 only. 90
        // degrees about Up on +z: t = (1.4142, 0, 0), and the sum below is (1, 0, 0).
        var t = 2 * Vector3.Cross(axis, v);
        return v + q.w * t + Vector3.Cross(axis, t);
    }

    public static implicit operator System.Numerics.Quaternion(Quaternion q) => new(q.x, q.y, q.z, q.w);
    public static implicit operator Quaternion(System.Numerics.Quaternion q) => new(q.X, q.Y, q.Z, q.W);

    public static bool operator ==(Quaternion a, Quaternion b) => a.Equals(b);
    public static bool operator !=(Quaternion a, Quaternion b) => !a.Equals(b);

    /// <summary>
    /// Compares components, so a quaternion differs from its negative; ask Angle whether two
    /// rotations agree.
    /// </summary>
    public readonly bool Equals(Quaternion other) =>
        x.Equals(other.x) && y.Equals(other.y) && z.Equals(other.z) && w.Equals(other.w);
    public override readonly bool Equals(object? obj) => obj is Quaternion other && Equals(other);
    public override readonly int GetHashCode() => HashCode.Combine(x, y, z, w);
    public override readonly string ToString() =>
        string.Create(CultureInfo.InvariantCulture, $"({x:F2}, {y:F2}, {z:F2}, {w:F2})");

    private static float Positive(float degrees)
    {
        // One turn is added at most, so the input must not be below -360. A tiny negative angle
        // rounds to 360 in the sum, and the last line makes that 0.
        if (degrees < 0)
            degrees += 360;
        return degrees >= 360 ? 0 : degrees;
    }
}
