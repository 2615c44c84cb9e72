/*
 * Supplies vector arithmetic that returns new values and leaves its inputs as they were.
 * GetClosest compares squared lengths, which order points as lengths do, and makes them nullable
 * so that an empty sequence yields null instead of an exception.
 */
namespace Extensions;

public static class VectorExtensions
{
    /// <summary>The nearest of some points; the origin if there are none.</summary>
    public static Vector3 GetClosest(this Vector3 position, IEnumerable<Vector3> others) =>
        others.Select(other => (Vector3?)other).MinBy(other => (other!.Value - position).LengthSquared) ?? Vector3.Zero;

    public static Vector2 XY(this Vector3 v) => new(v.x, v.y);

    public static Vector3 WithX(this Vector3 v, float x) => new(x, v.y, v.z);
    public static Vector3 WithY(this Vector3 v, float y) => new(v.x, y, v.z);
    public static Vector3 WithZ(this Vector3 v, float z) => new(v.x, v.y, z);
    public static Vector2 WithX(this Vector2 v, float x) => new(x, v.y);
    public static Vector2 WithY(this Vector2 v, float y) => new(v.x, y);
    /// <summary>
    /// Lifts a 2D vector into 3D, unlike the overload above, which replaces z.
    /// </summary>
    public static Vector3 WithZ(this Vector2 v, float z) => new(v.x, v.y, z);

    public static Vector3 WithAddX(this Vector3 v, float x) => new(v.x + x, v.y, v.z);
    public static Vector3 WithAddY(this Vector3 v, float y) => new(v.x, v.y + y, v.z);
    public static Vector3 WithAddZ(this Vector3 v, float z) => new(v.x, v.y, v.z + z);
    public static Vector2 WithAddX(this Vector2 v, float x) => new(v.x + x, v.y);
    public static Vector2 WithAddY(this Vector2 v, float y) => new(v.x, v.y + y);

    /// <summary>On an axis through the origin.</summary>
    public static Vector3 NearestPointOnAxis(this Vector3 axisDirection, Vector3 point, bool isNormalized = false)
    {
        // Pass isNormalized only for a unit axis, since the result scales with its squared length.
        // Axis (2,0,0) and point (3,4,0) give (1,0,0) * 3 = (3,0,0).
        var axis = isNormalized ? axisDirection : axisDirection.Normalized;
        return axis * Vector3.Dot(point, axis);
    }

    /// <summary>
    /// Shifts the line to the origin, projects, and shifts back.
    /// </summary>
    public static Vector3 NearestPointOnLine(this Vector3 lineDirection, Vector3 point, Vector3 pointOnLine, bool isNormalized = false) =>
        pointOnLine + lineDirection.NearestPointOnAxis(point - pointOnLine, isNormalized);
}
