namespace Engine.Tests;

public sealed class CameraTests : IDisposable
{
    private readonly World world = new();
    private readonly Camera camera = new SceneObject("camera").Add<Camera>();

    public void Dispose() => world.Dispose();

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Points_go_to_the_screen_and_back(bool orthographic)
    {
        camera.IsOrthographic = orthographic;
        camera.Viewport = new(0.5f, 0.25f, 0.5f, 0.5f);
        camera.Transform.Position = new(1, 12.8f, -20.4f);
        camera.Transform.LookAt(new(1, 0, -0.95f));
        foreach (var point in new Vector3[] { new(3, 0, 1), new(-5, 2, 4), new(1, 0, -0.95f) })
        {
            var screen = camera.ToScreen(point);
            Assert.True((camera.ToWorld(screen) - point).Length < 0.001f);
            Assert.True(Vector3.Cross(camera.RayAt(screen).Direction, point - camera.RayAt(screen).Origin).Length < 0.01f);

            // What is drawn there appears there.
            var painter = new Painter();
            painter.Begin();
            painter.BeginPass(null, 1920, 1080, Color.Black);
            painter.SetCamera(camera.Matrix);
            var pixel = painter.ToPixel(point);
            Assert.Equal(screen.x, pixel.x, 0.1f);
            Assert.Equal(1080 - screen.y, pixel.y, 0.1f);
        }
        Assert.True(((Vector2)camera.ToScreen(new(1, 0, -0.95f)) - new Vector2(1440, 540)).Length < 0.1f);
    }

    [Fact]
    public void Without_depth_all_points_of_a_perspective_are_the_camera()
    {
        camera.Transform.Position = new(1.3f, 12.8f, -20.4f);
        camera.Transform.Euler = new(33, 17, 5);
        Assert.Equal(camera.Transform.Position, camera.ToWorld(new(0, 0, 0)));
        Assert.Equal(camera.ToWorld(new(0, 0, 0)), camera.ToWorld(new(1920, 1080, 0)));
    }

    [Fact]
    public void The_main_camera_is_the_active_one_that_is_marked()
    {
        Assert.Null(Camera.Main);
        camera.Owner.Tag = Camera.MainTag;
        var next = new SceneObject("next") { Tag = Camera.MainTag }.Add<Camera>();
        Assert.Equal(camera, Camera.Main);
        camera.Owner.Destroy();
        Assert.Equal(next, Camera.Main);
        next.Enabled = false;
        Assert.Null(Camera.Main);
    }
}
