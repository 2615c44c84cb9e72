/*
 * Treats a ball as one point with a rounding; the largest axis scale counts, so scales 1, 2 and 3
 * turn radius 0.5 into 1.5.
 */
namespace Engine;

public sealed class SphereCollider : Collider
{
    public Vector3 Center { get; set { field = value; Reshape(); } }
    public float Radius { get; set { field = value; Reshape(); } } = 0.5f;

    private protected override void Place()
    {
        var scale = Transform.WorldScale;
        Middle = Transform.ToWorld(Center);
        Reach = Rounding = Radius * MathF.Max(scale.x, MathF.Max(scale.y, scale.z));
    }

    private protected override Vector3 Nearest(Vector3 point) => Middle;
}
