/*
 * Checks rotations, parenting and anchored rectangles against results worked out by hand.
 * Floating-point positions and turns are compared by distance or angle with a small tolerance,
 * while rectangles must match exactly. Each test gets its own world, which is disposed of
 * afterwards.
 */
namespace Engine.Tests;

public sealed class TransformTests : IDisposable
{
    private readonly World world = new();

    public void Dispose() => world.Dispose();

    [Theory]
    [InlineData(0, 90, 0, 1, 0, 0)]     // yaw turns forward toward right
    [InlineData(90, 0, 0, 0, -1, 0)]    // pitch looks down
    [InlineData(0, 180, 45, 0, 0, -1)]
    public void Euler_angles_turn_forward(float x, float y, float z, float fx, float fy, float fz)
    {
        var forward = Quaternion.FromEuler(x, y, z) * Vector3.Forward;
        Assert.True(Vector3.Distance(forward, new(fx, fy, fz)) < 1e-5f, forward.ToString());
    }

    [Fact]
    public void Euler_angles_and_look_rotations_read_back()
    {
        var random = new Random(5);
        for (var i = 0; i < 500; i++)
        {
            // The pitch stays within 85 degrees of level, because near 90 yaw and roll turn about
            // the same axis and can't be told apart.
            var turn = Quaternion.FromEuler(random.NextSingle() * 170 - 85, random.NextSingle() * 360, random.NextSingle() * 360);
            Assert.True(Quaternion.Angle(turn, Quaternion.FromEuler(turn.Euler)) < 0.2f);
            Assert.InRange(turn.Euler.y, 0, 360);
            Assert.True(Quaternion.Angle(turn, Quaternion.LookRotation(turn * Vector3.Forward, turn * Vector3.Up)) < 0.2f);
        }
    }

    [Fact]
    public void A_new_parent_keeps_the_place_in_the_world_or_the_local_one()
    {
        var parent = new SceneObject("parent").Transform;
        parent.Position = new(10, 0, 0);
        parent.Euler = new(0, 90, 0);
        parent.LocalScale = new(2, 2, 2);
        var child = new SceneObject("child").Transform;
        child.Position = new(1, 2, 3);

        child.SetParent(parent);
        Assert.True(Vector3.Distance(child.Position, new(1, 2, 3)) < 1e-4f);
        // The offset from the parent is (-9, 2, 3). Undoing the yaw of 90 gives (-3, 2, -9), and
        // halving it for the scale of 2 gives (-1.5, 1, -4.5).
        Assert.True(Vector3.Distance(child.LocalPosition, new(-1.5f, 1, -4.5f)) < 1e-4f, child.LocalPosition.ToString());
        Assert.Equal(0.5f, child.LocalScale.x, 4);

        // Leaving the parent keeps the world place, so the local position is (1, 2, 3) again.
        // Scaled and turned under the parent it becomes (6, 4, -2), and adding (10, 0, 0) gives
        // (16, 4, -2).
        child.SetParent(null);
        child.SetParent(parent, keepWorld: false);
        Assert.True(Vector3.Distance(child.Position, new(16, 4, -2)) < 1e-3f, child.Position.ToString());
    }

    [Fact]
    public void Rectangles_follow_their_anchors()
    {
        var root = SceneObject.Detached("canvas", rectangle: true);
        root.Enter(world.Scenes.Active);
        root.Rect.Size = new(1000, 500);
        var child = new SceneObject("child", root.Transform).Rect;

        child.Stretch(left: 10, top: 20, right: 30, bottom: 40);
        // The canvas is centred on zero, so its left edge is -500 and its bottom -250. The margins
        // give -500 + 10 and -250 + 40, and leave 1000 - 40 by 500 - 60.
        Assert.Equal(new Rect(-490, -210, 960, 440), child.WorldRect);
        root.Rect.Size = new(2000, 500);
        Assert.Equal(new Rect(-990, -210, 1960, 440), child.WorldRect);

        (child.AnchorMin, child.AnchorMax, child.Pivot) = (Vector2.One, Vector2.One, Vector2.One);
        (child.SizeDelta, child.AnchoredPosition) = (new(100, 50), new(-5, -5));
        // The anchor is the canvas corner (1000, 250). The pivot, the child's own top right
        // corner, lies 5 inside it at (995, 245), and the size is taken off from there.
        Assert.Equal(new Rect(895, 195, 100, 50), child.WorldRect);
        child.LocalPosition = default;
        // A local position of zero puts the pivot at the canvas centre, which is (-1000, -250)
        // from the corner anchor.
        Assert.Equal(new Vector2(-1000, -250), child.AnchoredPosition);
    }
}
