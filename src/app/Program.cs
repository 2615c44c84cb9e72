using System.Net;
using Corvane.ResourceManager;
using Engine.Desktop;
using KXFrameWork.Code;
using MLib.Files;
using QinglanValley;

// Windows begins with an encoding that has no Chinese.
if (OperatingSystem.IsWindows())
    Console.OutputEncoding = System.Text.Encoding.UTF8;
SystemMemory.KeepLittle();
LocalGameHost? host = null;
World? world = null;
try
{
    if (CommandLine.Problem(args, ["--battle", "--team", "--png", "--size", "--seconds"]) is { } problem)
        throw new FormatException($"{problem}\nusage: QinglanValley [--battle FIELD [--team HEROES+CARDS@LEVEL]] [--png FILE [--size 1920x1080] [--seconds 2.5]]");
    var (shot, battle, team) = (Shot.From(args), QuickBattle.From(args), QuickBattle.TeamFrom(args));
    var facts = EngineFacts.OfGame("QinglanValley");
    CompileAhead.Begin(facts.PersistentDataPath, facts.ProductName);
    EngineHost.Use(facts);
    // The boot writes its first lines soon.
    KXLogManagerALogImpl.WarmUp();
    if (shot is not null)
    {
        world = Open();
        if (battle is null)
        {
            world.Complete(KXFrameWork.Code.Program.Run());
            shot.Take(world);
        }
        else
        {
            world.Complete(QuickBattle.Start(battle, team));
            if (Environment.ExitCode == 0)
            {
                QuickBattle.Watch(world, shot.Seconds);
                (shot with { Seconds = 0 }).Take(world);
            }
        }
        ModsAtStart.Left();
        return Environment.ExitCode;
    }

    // A window takes as long to open as the game to boot, so another thread has the world until both are done.
    var boot = Task.Factory.StartNew(() => Open(Boot), TaskCreationOptions.LongRunning);
    using var window = GameContent.OpenWindow(() => world = boot.GetAwaiter().GetResult());
    PlatformAware.ResetMainThreadId();
    if (UpdateServer.IsWanted)
        NewestContent.LookForUpdates(world!);
    window.Run();
    ModsAtStart.Left();
    // A script goes on when the window closes that it waits for, and would miss its player.
    K7.GameMap.LuaExecutor.Reset();
    K7.ServerAPI.GameHostApiCtrl.LoginOut();
    return Environment.ExitCode;

    World Open(Action<World>? goOn = null)
    {
        var opened = new World();
        NewestContent.Open(opened, facts.StreamingAssetsPath);
        // Nobody asks for them before the first frame.
        var defaults = Task.Run(() => GameContent.SetDefaults(opened));
        // Who wants a picture or a battle wants it now.
        UpdateServer.IsSkipped = shot is not null || battle is not null;
        host = UpdateServer.IsSkipped ? null
            : LocalGameHost.Start(AppContext.BaseDirectory, Path.Combine(facts.PersistentDataPath, "Host"), later: UpdateServer.IsWanted);
        KXBootAppEx.ComplexBindPrepareA();
        goOn?.Invoke(opened);
        defaults.GetAwaiter().GetResult();
        return opened;
    }

    void Boot(World opened)
    {
        GameContent.OpenPreferences(opened);
        KXCodeBooterUtils.FtpServer = static port => FTP_Server_VeryBasic.CreateInProjectRoot(port, IPAddress.Loopback.ToString());
        if (battle is not null)
            QuickBattle.Start(battle, team).Forget();
        else if (!UpdateServer.IsWanted)
            KXCodeBooterUtils.Start(null, null).Forget();
    }
}
catch (Exception e) when (Tell(e, isPlayer: args.Length == 0))
{
    return 1;
}
finally
{
    world?.Dispose();
    // Whoever is linked to it has left by now, else it would be reported as lost.
    host?.Dispose();
}

// While the log still takes lines. Without one there is a file for who is asked for help.
static bool Tell(Exception e, bool isPlayer)
{
    // The player can do something about these. What they were caused by doesn't name the folder.
    var cause = e;
    while (!IsKnown(cause) && cause.InnerException is { } inner)
        cause = inner;
    Console.Error.WriteLine(IsKnown(cause) ? cause.Message : e);
    Mini.EatException(() =>
    {
        if (KXLogManager.Binded)
            KXLogManager.ReportCrash(e);
        else if (cause is not FormatException)
            PreBootConfig.BootErrorFilePath.WriteAllText(e.ToString());
    });
    // Who starts the game by a click has no terminal.
    if (isPlayer)
        Mini.EatException(() => GameWindow.Tell("青岚谷", $"{Advice(cause)}\n\n{cause.Message}"));
    return true;

    static bool IsKnown(Exception e) => e is DesktopException or FormatException or UnauthorizedAccessException or IOException;
}

static string Advice(Exception cause) => cause switch
{
    DesktopException => "游戏窗口无法打开，请更新显卡驱动程序。",
    UnauthorizedAccessException or IOException => "游戏文件无法读写，请检查文件夹权限和存储空间。",
    _ => "游戏出现错误，无法继续。",
};
