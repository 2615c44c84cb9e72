using Engine.Desktop;
using QinglanValley;

try
{
    var shot = Shot.From(args);
    var facts = EngineFacts.OfGame("QinglanValley");
    EngineHost.Use(facts);
    using var world = new World();
    using var host = shot is null ? LocalGameHost.Start(Path.Combine(facts.PersistentDataPath, "Host")) : null;
    GameContent.Open(world);
    KXBootAppEx.ComplexBindPrepareA();
    if (shot is not null)
    {
        world.Complete(KXFrameWork.Code.Program.Run());
        shot.Take(world);
        return 0;
    }
    using var window = GameContent.OpenWindow(world);
    KXFrameWork.Code.Program.Main();
    window.Run();
    return 0;
}
catch (Exception e)
{
    // The player can do something about the first two.
    Console.Error.WriteLine(e is DesktopException or FormatException ? e.Message : e);
    return 1;
}
