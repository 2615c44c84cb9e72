/*
 * Reduces a capsule to a line through its middle and a rounding around it, which the base class
 * measures against after Settle has run Place.
 */
namespace Engine;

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
        // With the defaults at scale 1 this is 2 / 2 - 0.5 = 0.5 upwards; a height below twice the
        // rounding leaves a ball.
        half = Transform.Up * MathF.Max(0, Height * scale.y / 2 - Rounding);
        Reach = half.Length + Rounding;
    }

    private protected override Vector3 Nearest(Vector3 point)
    {
        var length = half.LengthSquared;
        return length == 0 ? Middle : Middle + half * Math.Clamp(Vector3.Dot(point - Middle, half) / length, -1, 1);
    }
}
