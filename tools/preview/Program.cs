/*
 * Runs the preview from the command line. Content is packed first, then opened in a world, then
 * the exhibit is shown with a Guest or with just the basic links. After that the program either
 * takes one shot and ends, or opens a window and follows content changes until it is closed. It
 * returns 0 on success and 1 for wrong arguments, failed packing or something that can't be shown.
 */
using Engine;
using Engine.Desktop;
using Preview;
using QinglanValley;

// Without arguments the name becomes "-", which the next test treats as a missing name.
var name = args.FirstOrDefault("-");
// The first test also keeps AsSpan(1) from running on an empty array, where it would throw.
var problem = name.StartsWith('-') ? "Say what you want to see."
    : CommandLine.Problem(args.AsSpan(1), ["--clip", "--over", "--png", "--size", "--seconds"], "--player");
if (problem is not null)
{
    Console.WriteLine($"""
        Shows a template, a scene or a demo in a window, and again whenever content is saved:

            dotnet run --project tools/preview -- content/Assets/BuildSource/Prefabs/UI/Common/Buttons/RedButton.prefab
            dotnet run --project tools/preview -- content/Assets/Scenes/Title.scene --clip attack

        a window over the scene behind it, with a player who has just entered the game:

            dotnet run --project tools/preview -- content/Assets/BuildSource/Prefabs/UI/MainPanel.prefab --over MainScene --player

        or saves what it looks like after a time. Changed content is packed before; without changed code, the program
        itself is much faster than "dotnet run":

            dotnet artifacts/bin/Preview/debug/Preview.dll Lobby --over MainScene --png lobby.png --size 1920x1080 --seconds 2.5

        Demos: {Exhibit.Demos}
        """);
    Console.Error.WriteLine($"\n{problem}");
    return 1;
}

try
{
    var shot = Shot.From(args);
    if (!Packing.Run())
        return 1;
    using var world = new World();
    var exhibit = new Exhibit(world, name, CommandLine.Option(args, "--clip"), CommandLine.Option(args, "--over"));
    // What is saved meanwhile is shown, too.
    var opened = new TaskCompletionSource();
    // Content can be packed before the window is ready. The continuation holds each reload back
    // until opened is set, then posts it to the main thread, where the world is used.
    using var watch = shot is null ? new ContentWatch(packed: () => opened.Task.ContinueWith(_ => world.MainThread.Post(exhibit.ShowAgain))) : null;
    GameContent.Open(world, Assets.Folder);
    // Declared after the world and so disposed before it: the guest closes windows and logs out
    // while the world still exists.
    using var guest = args.Contains("--player") || exhibit.NeedsPlayer ? new Guest(world) : null;
    // A Guest binds the framework by itself, so this is only for runs without one.
    if (guest is null)
        LinkBasics();
    exhibit.Show();
    // The wait is skipped when the connecting window itself was asked for, since it would stay
    // open and the wait would have no end.
    if (shot is not null)
    {
        // What a window asks the host for belongs to the picture.
        if (!name.Contains(nameof(ConnectingPanel)))
            world.Complete(Frame.Until(static () => UIManager.Instance.GetWindow<ConnectingPanel>() is null).AsTask());
        shot.Take(world);
        return 0;
    }
    using var window = new GameWindow(world, name);
    world.System<Sounds>().Output = new SdlAudio();
    // Reloads that were held back may go ahead from here.
    opened.SetResult();
    window.Run();
    return 0;
}
catch (Exception e) when (e is DesktopException or FormatException)
{
    Console.Error.WriteLine(e.Message);
    return 1;
}

// What windows and demos ask of the framework, without a game around them.
static void LinkBasics()
{
    KXBasicConfig.NoLogo = KXLogManagerConfig.UseDefaultMiniLogManager = true;
    ContainerImpl.ColdBind();
    NJson.Link();
}
