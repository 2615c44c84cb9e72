/*
 * Gives box, ball and capsule a core and a rounding, from which the base class answers searches,
 * gaps and rays. Setters only mark the shape as outdated; the next Settle calls Place, which works
 * out the world values that Nearest reads, so Nearest needs a Settle first. The box replaces the
 * stepwise ray search with its own calculation.
 */
namespace Engine;

/// <summary>A box, turned with its object. Ground is a wide one without height.</summary>
public sealed class BoxCollider : Collider
{
    private Vector3 half;
    private Quaternion turn, back;

    public Vector3 Center { get; set { field = value; Reshape(); } }
    public Vector3 Size { get; set { field = value; Reshape(); } } = Vector3.One;

    private protected override void Place()
    {
        var scale = Transform.WorldScale;
        half = new(MathF.Abs(Size.x * scale.x) / 2, MathF.Abs(Size.y * scale.y) / 2, MathF.Abs(Size.z * scale.z) / 2);
        turn = Transform.Rotation;
        back = turn.Inverse;
        Middle = Transform.ToWorld(Center);
        // Rounding stays 0 here, so the corners are the farthest points.
        Reach = half.Length;
    }

    private protected override Vector3 Nearest(Vector3 point)
    {
        // Clamping works only along the box's own axes, so the point is turned into them and the
        // result back. A point inside comes out unchanged.
        var local = back * (point - Middle);
        return Middle + turn * new Vector3(
            Math.Clamp(local.x, -half.x, half.x), Math.Clamp(local.y, -half.y, half.y), Math.Clamp(local.z, -half.z, half.z));
    }

    /// <summary>Exact, since people aim at the ground from afar.</summary>
    internal override float? Meet(Ray ray, float length)
    {
        Settle();
        Vector3 start = back * (ray.Origin - Middle), way = back * ray.Direction;
        float enter = float.NegativeInfinity, leave = length;
        // An enter of 0 or less means that the ray starts in the box or has it behind, which
        // counts as a miss.
        if (!Cut(start.x, way.x, half.x) || !Cut(start.y, way.y, half.y) || !Cut(start.z, way.z, half.z) || enter <= 0)
            return null;
        return enter;

        // The part of the ray between two opposite sides.
        bool Cut(float at, float way, float half)
        {
            // Parallel to these sides the division below has no usable result; only a start
            // between them can hit.
            if (way == 0)
                return MathF.Abs(at) <= half;
            // From -5 with way 1 and half 1 this gives 4 and 6; a length of 3 caps leave at 3, so
            // it misses.
            float one = (-half - at) / way, other = (half - at) / way;
            enter = MathF.Max(enter, MathF.Min(one, other));
            leave = MathF.Min(leave, MathF.Max(one, other));
            return enter <= leave;
        }
    }
}

public sealed class SphereCollider : Collider
{
    public Vector3 Center { get; set { field = value; Reshape(); } }
    public float Radius { get; set { field = value; Reshape(); } } = 0.5f;

    private protected override void Place()
    {
        var scale = Transform.WorldScale;
        Middle = Transform.ToWorld(Center);
        // The largest scale counts, so the shape stays a ball under uneven scaling.
        Reach = Rounding = Radius * MathF.Max(scale.x, MathF.Max(scale.y, scale.z));
    }

    private protected override Vector3 Nearest(Vector3 point) => Middle;
}

/// <summary>A standing cylinder with round ends; its height includes them.</summary>
public class CapsuleCollider : Collider
{
    private Vector3 half;

    public Vector3 Center { get; set { field = value; Reshape(); } }
    public float Radius { get; set { field = value; Reshape(); } } = 0.5f;
    public float Height { get; set { field = value; Reshape(); } } = 2;

    private protected override void Place()
    {
        var scale = Transform.WorldScale;
        Middle = Transform.ToWorld(Center);
        Rounding = Radius * MathF.Max(scale.x, scale.z);
        // Height 0.8 and radius 0.5 at scale 1 give 0.4 - 0.5, so the line shrinks to a point.
        half = Transform.Up * MathF.Max(0, Height * scale.y / 2 - Rounding);
        Reach = half.Length + Rounding;
    }

    private protected override Vector3 Nearest(Vector3 point)
    {
        var length = half.LengthSquared;
        // The clamp stops at the line's ends; a line without length would divide by zero.
        return length == 0 ? Middle : Middle + half * Math.Clamp(Vector3.Dot(point - Middle, half) / length, -1, 1);
    }
}
