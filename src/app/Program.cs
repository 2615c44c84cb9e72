using Engine;
using Engine.Desktop;
using QinglanValley;

using var world = new World();
GameContent.Open(world);
var title = world.Scenes.Load("Title");
try
{
    if (Shot.From(args) is { } shot)
    {
        _ = title.Result;
        shot.Take(world);
        return 0;
    }
    using var window = new GameWindow(world, "青岚谷");
    world.System<Sounds>().Output = new SdlAudio();
    window.Run();
    return 0;
}
catch (Exception e) when (e is DesktopException or FormatException)
{
    Console.Error.WriteLine(e.Message);
    return 1;
}
