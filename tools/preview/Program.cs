using System.Globalization;
using Engine;
using Engine.Desktop;
using Preview;

var demos = typeof(Demo).Assembly.GetTypes().Where(type => type.IsSubclassOf(typeof(Demo)));
var chosen = demos.FirstOrDefault(type => args.Length > 0 && type.Name == args[0]);
if (chosen is null)
{
    Console.WriteLine($"""
        Shows a demo in a window, or draws it to a file without one:

            dotnet run --project tools/preview -- Blends
            dotnet run --project tools/preview -- Blends --png blends.png --size 1920x1080 --time 2.5

        Demos: {string.Join(", ", demos.Select(type => type.Name))}
        """);
    return 1;
}

using var world = new World();
var drawing = world.System<DemoDrawing>();
drawing.Demo = (Demo)Activator.CreateInstance(chosen)!;
drawing.Demo.Build(world);

if (Option("--png") is { } file)
{
    var size = (Option("--size") ?? "1920x1080").Split('x').Select(int.Parse).ToArray();
    using var unseen = GameWindow.Offscreen(world, drawing.Painter, size[0], size[1]);
    for (var left = float.Parse(Option("--time") ?? "0", CultureInfo.InvariantCulture); left >= 0; left -= 1 / 60f)
        unseen.Step(1 / 60f);
    Png.Save(file, unseen.Graphics.ReadScreen(), size[0], size[1]);
}
else
{
    using var window = new GameWindow(world, drawing.Painter, chosen.Name);
    window.Run();
}
return 0;

string? Option(string name) => Array.IndexOf(args, name) is > 0 and var at && at + 1 < args.Length ? args[at + 1] : null;
