/*
 * Lets the same layout code serve widths and heights, picked by axis.
 */
namespace Engine;

internal enum Axis { X, Y }

internal static class AxisExtensions
{
    public static float Along(this Vector2 v, Axis axis) => axis == Axis.X ? v.x : v.y;
    /// <summary>
    /// Returns a copy, so callers must store the result.
    /// </summary>
    public static Vector2 With(this Vector2 v, Axis axis, float value) => axis == Axis.X ? new(value, v.y) : new(v.x, value);
}
