/*
 * Checks that a requested screenshot is written by the next window step and not by the call
 * itself, as a PNG with no other file beside it.
 */
namespace Engine.Desktop.Tests;

public sealed class CaptureTests : OffscreenTest
{
    [GraphicsFact]
    public void The_next_picture_is_saved_whole()
    {
        var file = Path.Combine(Directory.CreateTempSubdirectory().FullName, "picture.png");
        World.Screen.Capture(file);
        Assert.False(File.Exists(file));
        Window.Step(1 / 60f);
        Assert.Equal([0x89, .. "PNG"u8], File.ReadAllBytes(file)[..4]);
        Assert.Single(Directory.GetFiles(Path.GetDirectoryName(file)!));
        Directory.Delete(Path.GetDirectoryName(file)!, true);
    }
}
