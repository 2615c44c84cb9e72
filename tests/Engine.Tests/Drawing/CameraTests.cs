/*
 * Checks the mapping between world and screen, the choice of the main camera, and the virtual
 * cameras that a CameraBrain follows and blends. CameraTests compares Camera with itself and with
 * what Painter would draw. VirtualCameraTests puts cameras at telling x positions, lets the world
 * step by 0.1 seconds and reads where the real camera has got to. Both classes make a world of
 * their own and dispose of it after each test.
 */
namespace Engine.Tests;

public sealed class CameraTests : IDisposable
{
    private readonly World world = new();
    /// <summary>
    /// Initialisers run from top to bottom and SceneObject is not handed a world, so world has to
    /// stay declared above.
    /// </summary>
    private readonly Camera camera = new SceneObject("camera").Add<Camera>();

    public void Dispose() => world.Dispose();

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Points_go_to_the_screen_and_back(bool orthographic)
    {
        camera.IsOrthographic = orthographic;
        // The right half and the middle half in height: x from 960 to 1920 and y from 270 to 810
        // on a screen of 1920 by 1080. The point looked at therefore shows at (1440, 540).
        camera.Viewport = new(0.5f, 0.25f, 0.5f, 0.5f);
        camera.Transform.Position = new(1, 12.8f, -20.4f);
        camera.Transform.LookAt(new(1, 0, -0.95f));
        foreach (var point in new Vector3[] { new(3, 0, 1), new(-5, 2, 4), new(1, 0, -0.95f) })
        {
            var screen = camera.ToScreen(point);
            Assert.True((camera.ToWorld(screen) - point).Length < 0.001f);
            // The cross product vanishes when both directions agree, so the ray leads through the
            // point.
            Assert.True(Vector3.Cross(camera.RayAt(screen).Direction, point - camera.RayAt(screen).Origin).Length < 0.01f);

            // What is drawn there appears there.
            var painter = new Painter();
            painter.Begin();
            painter.BeginPass(null, 1920, 1080, Color.Black);
            painter.SetCamera(camera.Matrix);
            var pixel = painter.ToPixel(point);
            Assert.Equal(screen.x, pixel.x, 0.1f);
            // The painter counts rows from the top, the screen from the bottom.
            Assert.Equal(1080 - screen.y, pixel.y, 0.1f);
        }
        Assert.True(((Vector2)camera.ToScreen(new(1, 0, -0.95f)) - new Vector2(1440, 540)).Length < 0.1f);
    }

    [Fact]
    public void Without_depth_all_points_of_a_perspective_are_the_camera()
    {
        camera.Transform.Position = new(1.3f, 12.8f, -20.4f);
        camera.Transform.Euler = new(33, 17, 5);
        // At depth 0 the rays of a perspective have not parted yet, so whatever the pixel, the
        // answer is the camera's position.
        Assert.Equal(camera.Transform.Position, camera.ToWorld(new(0, 0, 0)));
        Assert.Equal(camera.ToWorld(new(0, 0, 0)), camera.ToWorld(new(1920, 1080, 0)));
    }

    [Fact]
    public void The_main_camera_is_the_active_one_that_is_marked()
    {
        Assert.Null(Camera.Main);
        camera.Owner.Tag = Camera.MainTag;
        var next = new SceneObject("next") { Tag = Camera.MainTag }.Add<Camera>();
        // With two marked cameras the earlier one stays main until it is destroyed.
        Assert.Equal(camera, Camera.Main);
        camera.Owner.Destroy();
        Assert.Equal(next, Camera.Main);
        next.Enabled = false;
        Assert.Null(Camera.Main);
    }
}

public sealed class VirtualCameraTests : IDisposable
{
    private readonly World world = new();
    private readonly Camera lens = new SceneObject("main") { Tag = Camera.MainTag }.Add<Camera>();
    private readonly CameraBrain brain;

    /// <summary>
    /// An initialiser can't use another instance field, so the brain is added here, once lens
    /// exists.
    /// </summary>
    public VirtualCameraTests() => brain = lens.Owner.Add<CameraBrain>();

    public void Dispose() => world.Dispose();

    /// <summary>
    /// The x position serves as the camera's name: reading X tells which one governs, or how far a
    /// blend has come.
    /// </summary>
    private static VirtualCamera Put(float x, int priority = 10, float fieldOfView = 60)
    {
        var camera = new SceneObject($"at {x}").Add<VirtualCamera>();
        camera.Transform.Position = new(x, 0, 0);
        (camera.Priority, camera.FieldOfView) = (priority, fieldOfView);
        return camera;
    }

    private void Step(int frames = 1)
    {
        for (var i = 0; i < frames; i++)
            world.Step(0.1f);
    }

    /// <summary>
    /// Rounded, so that the sums of small float steps can be compared exactly.
    /// </summary>
    private float X => MathF.Round(lens.Transform.Position.x, 3);

    [Fact]
    public void The_first_camera_is_there_at_once_and_the_next_one_blends_in()
    {
        var first = Put(1);
        Step();
        Assert.Equal((1f, first), (X, brain.ActiveCamera));

        var second = Put(5, fieldOfView: 20);
        // Set after the switch, yet it governs it.
        brain.DefaultBlend = new(BlendStyle.EaseIn, 1);
        Step();
        // The frame of the switch is the start of the blend, so nothing has moved yet.
        Assert.Equal((1f, true), (X, brain.IsBlending));
        Step(5);
        // Half of the second has passed, and easing in squares it: 0.25 of the way from 1 to 5 is
        // 2, and from 60 to 20 is 50.
        Assert.Equal((2f, 50f), (X, lens.FieldOfView));
        second.Owner.Active = false;
        brain.DefaultBlend = new(BlendStyle.Linear, 0.2f);
        Step(2);
        // The way back starts from where the broken blend stood, at 2. The first of the two frames
        // is its beginning, the second brings half of 0.2 seconds: 1.5.
        Assert.Equal(1.5f, X);
        Step(2);
        Assert.Equal((1f, 60f, false), (X, lens.FieldOfView, brain.IsBlending));
        second.Owner.Active = true;
        // The default blend takes no time, so one step is enough to arrive.
        brain.DefaultBlend = default;
        Step();
        Assert.Equal(5, X);
    }

    [Fact]
    public void Priority_decides_then_the_latest_activation_and_solo_over_all()
    {
        brain.DefaultBlend = default;
        VirtualCamera low = Put(1, priority: 1), high = Put(2, priority: 100), other = Put(3);
        Step();
        Assert.Equal(2, X);
        high.Enabled = false;
        var equal = Put(4);
        Step();
        // Cameras 3 and 4 share priority 10, and the one activated later wins.
        Assert.Equal(4, X);
        other.Owner.Active = false;
        // Switching it off and on makes it the latest activation again.
        other.Owner.Active = true;
        Step();
        Assert.Equal(3, X);
        brain.Solo = low;
        Step();
        Assert.Equal(1, X);
        low.Owner.Destroy();
        equal.Owner.Destroy();
        Step();
        // A destroyed solo camera no longer counts, and the choice falls back to the usual order.
        Assert.Equal(3, X);
    }

    [Fact]
    public void It_follows_around_a_target_and_looks_at_it()
    {
        var hero = new SceneObject("hero").Transform;
        (hero.Position, hero.Euler) = (new(10, 0, 0), new(0, 90, 0));
        var camera = Put(0);
        (camera.Follow, camera.LookAt) = (hero, hero);
        (camera.FollowOffset, camera.LookAtOffset) = (new(0, 1.6f, 5), new(0, 1.6f, 0));
        Step();
        // Face to face.
        Assert.True(Vector3.Distance(new(15, 1.6f, 0), lens.Transform.Position) < 1e-4f, lens.Transform.Position.ToString());
        Assert.True(Vector3.Distance(new(-1, 0, 0), lens.Transform.Forward) < 1e-4f);
        camera.Heading = 90;
        Step();
        // Heading turns the offset by another 90 degrees, to 180 in all, which puts it at z = -5.
        Assert.True(Vector3.Distance(new(10, 1.6f, -5), lens.Transform.Position) < 1e-4f, lens.Transform.Position.ToString());
        (camera.FollowsTurn, camera.Heading) = (false, 0);
        hero.Position = default;
        Step();
        // Without FollowsTurn the offset is laid along the world's axes, although the hero is
        // still turned.
        Assert.True(Vector3.Distance(new(0, 1.6f, 5), lens.Transform.Position) < 1e-4f, lens.Transform.Position.ToString());

        var room = new SceneObject("room").Add<BoxCollider>();
        room.Size = new(10, 10, 6);
        room.IsTrigger = true;
        camera.Bounds = room;
        Step();
        // The room reaches 3 to either side in z, so the wanted 5 is held at 3, while the view
        // stays on the hero.
        Assert.Equal(3, lens.Transform.Position.z, 4);
        Assert.True(Vector3.Distance(new(0, 0, -1), lens.Transform.Forward) < 1e-4f);
    }

    [Fact]
    public void The_pointer_reaches_what_a_camera_sees_and_what_listens()
    {
        lens.Owner.Add<ColliderPicker>();
        lens.HiddenLayers = ["Ghost"];
        var card = new SceneObject("card");
        card.Transform.Position = new(0, 0, 5);
        card.Add<BoxCollider>();
        card.Add<EventTrigger>();
        var zone = new SceneObject("zone").Add<SphereCollider>();
        (zone.Radius, zone.IsTrigger) = (4, true);
        var ghost = new SceneObject("ghost") { Layer = "Ghost" };
        ghost.Transform.Position = new(0, 0, 2);
        ghost.Add<BoxCollider>();
        ghost.Add<EventTrigger>();
        var router = world.System<InputRouter>();
        // The ghost is nearer but on a hidden layer, so the centre of the screen finds the card
        // behind it.
        Assert.Same(card, router.Find(new(960, 540)));
        // Off to the left there is just the zone, which doesn't listen.
        Assert.Null(router.Find(new(100, 540)));
    }
}
