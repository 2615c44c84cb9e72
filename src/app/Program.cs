using Engine;
using Engine.Desktop;
using QinglanValley;

try
{
    using var world = new World();
    GameContent.Open(world);
    // It is read while the window opens.
    var title = world.Scenes.Load("Title");
    if (Shot.From(args) is { } shot)
    {
        Open(title);
        shot.Take(world);
        return 0;
    }
    var settings = Environment.GetFolderPath(Environment.SpecialFolder.ApplicationData, Environment.SpecialFolderOption.Create);
    world.Preferences = new(Path.Combine(settings, "QinglanValley", "preferences.json"));
    using var window = new GameWindow(world, "青岚谷");
    if (world.Assets.BuiltIn.Get<Texture>("Icon") is { } icon)
        window.SetIcon(icon);
    world.System<Sounds>().Output = new SdlAudio();
    Open(title);
    window.Run();
    return 0;
}
catch (Exception e) when (e is DesktopException or FormatException)
{
    Console.Error.WriteLine(e.Message);
    return 1;
}

static void Open(Loading<Scene> title)
{
    _ = title.Result;
    UIManager.Instance.ShowWindow<LoginPanel>();
}
