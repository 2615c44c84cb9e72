using Engine;
using Engine.Desktop;
using Preview;
using QinglanValley;

if (args is not [var name, ..] || name.StartsWith('-'))
{
    Console.WriteLine($"""
        Shows a template, a scene or a demo in a window, and again whenever content is saved:

            dotnet run --project tools/preview -- content/Assets/BuildSource/Prefabs/UI/Common/Buttons/RedButton.prefab
            dotnet run --project tools/preview -- Title --clip attack

        a window over the scene behind it:

            dotnet run --project tools/preview -- content/Assets/BuildSource/Prefabs/UI/MainPanel.prefab --over MainScene

        with a player who has just entered the game:

            dotnet run --project tools/preview -- DeckPanel --player

        or saves what it looks like after a time. Changed content is packed before; without changed code, the program
        itself is much faster than "dotnet run":

            dotnet artifacts/bin/Preview/debug/Preview.dll MainPanel --over MainScene --png main.png --size 1920x1080 --seconds 2.5

        Demos: {Exhibit.Demos}
        """);
    return 1;
}

try
{
    var shot = Shot.From(args);
    if (!Packing.Run())
        return 1;
    using var world = new World();
    var exhibit = new Exhibit(world, name, Option("--clip"), Option("--over"));
    GameContent.Open(world, Assets.Folder);
    using var guest = args.Contains("--player") || exhibit.NeedsPlayer ? new Guest(world) : null;
    if (!exhibit.Show())
    {
        Console.Error.WriteLine($"There is no template, scene or demo {name}");
        return 1;
    }
    if (shot is not null)
    {
        shot.Take(world);
        return 0;
    }
    using var window = new GameWindow(world, name);
    world.System<Sounds>().Output = new SdlAudio();
    using var watch = new ContentWatch(packed: () => world.MainThread.Post(() => exhibit.Show()));
    window.Run();
    return 0;
}
catch (Exception e) when (e is DesktopException or FormatException)
{
    Console.Error.WriteLine(e.Message);
    return 1;
}

string? Option(string name) => Array.IndexOf(args, name) is > 0 and var at && at + 1 < args.Length ? args[at + 1] : null;
