using KXFrameWork.Dynamic;
using Mods;

KXBasicConfig.NoLogo = true;
if (args is not [var folder, .. var rest] || rest.Length > 1 || !folder.ExistsAsFolder())
{
    if (args is [var missing, ..] && !missing.ExistsAsFolder())
        Console.Error.WriteLine($"{missing}: there is no such folder");
    Console.Error.WriteLine("""
        usage: Mods FOLDER [ARCHIVE]

        Makes a mod of what its author has in FOLDER, and puts it among those of the game on this machine; or into ARCHIVE, for
        others. What is wrong is told with its file and line, and leaves the old mod as it was.
        """);
    return 2;
}
EngineHost.Use(EngineFacts.OfGame("QinglanValley"));
CrossPlatform.Link();
try
{
    var mod = new ModProject(folder);
    foreach (var note in mod.Make())
        Console.WriteLine(note);
    Console.WriteLine(rest is [var archive] ? mod.Pack(archive) : mod.Install());
    return 0;
}
catch (Exception e) when (e is InvalidDataException or IOException or UnauthorizedAccessException)
{
    Console.Error.WriteLine(e.Message);
    return 1;
}
