namespace Screens.Tests;

public sealed class CameraRotateTests
{
    [Fact]
    public void Dragging_turns_the_role_camera_once_it_is_found()
    {
        using var game = new ScreenTest();
        var camera = new SceneObject("RoleCamera").Add<VirtualCamera>();
        var area = new SceneObject("area", Canvas.Create("canvas").Transform).Add<Image>();
        area.Rect.Size = new(800, 600);
        var turning = area.Owner.Add<CameraRotate>();

        game.World.Drag(area, new Vector2(100, 0));
        Assert.Equal(0, camera.Heading);
        turning.Init();
        game.World.Drag(area, new Vector2(100, 0));
        Assert.True(camera.Heading > 0);
    }
}
