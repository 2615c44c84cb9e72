using Engine.Desktop;
using QinglanValley;

try
{
    var (shot, battle) = (Shot.From(args), QuickBattle.From(args));
    var facts = EngineFacts.OfGame("QinglanValley");
    EngineHost.Use(facts);
    using var world = new World();
    using var host = shot is null && battle is null ? LocalGameHost.Start(AppContext.BaseDirectory, Path.Combine(facts.PersistentDataPath, "Host")) : null;
    GameContent.Open(world, facts.StreamingAssetsPath);
    KXBootAppEx.ComplexBindPrepareA();
    if (shot is not null && battle is not null)
    {
        world.Complete(QuickBattle.Start(battle));
        QuickBattle.Watch(world, shot.Seconds);
        (shot with { Seconds = 0 }).Take(world);
        return 0;
    }
    if (shot is not null)
    {
        world.Complete(KXFrameWork.Code.Program.Run());
        shot.Take(world);
        return 0;
    }
    using var window = GameContent.OpenWindow(world);
    if (battle is null)
        KXFrameWork.Code.Program.Main();
    else
        QuickBattle.Start(battle).Forget();
    window.Run();
    return 0;
}
catch (Exception e)
{
    // The player can do something about the first two.
    Console.Error.WriteLine(e is DesktopException or FormatException ? e.Message : e);
    return 1;
}
