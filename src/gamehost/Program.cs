using GameHost;
using GameHost.Hosting;

// Windows begins with an encoding that has no Chinese.
if (OperatingSystem.IsWindows())
    Console.OutputEncoding = System.Text.Encoding.UTF8;
AppDomain.CurrentDomain.UnhandledException += static (_, e) => KXLogManager.ReportCrash(e.ExceptionObject);
if (!HostOptions.TryRead(args, out var options))
{
    Console.Error.WriteLine("usage: GameHost --data FOLDER [--content FOLDER] [--newer FILE]... [--mod-tables LIST] [--mods LIST] [--battles FOLDER] [--port N] [--developers yes]");
    return 2;
}
FolderLock? taken;
try
{
    taken = await FolderLock.Take(options.Data);
    if (taken is null)
    {
        Console.Error.WriteLine($"Another game host works on {options.Data}");
        return 1;
    }
    CompileAhead.Begin(options.Data, nameof(GameHost));
    HostLink.Boot(options);
    Host.Current = new Host(options);
}
catch (Exception e) when (e is IOException or UnauthorizedAccessException)
{
    KXLogManager.ReportCrash(e);
    Console.Error.WriteLine(e.Message);
    return 3;
}
using var folder = taken;
using var host = Host.Current;
await RankedResult.CountLost(host);
var (app, address) = await HostServer.Start(options);
host.Address = address;
Console.WriteLine(address);
CompileAhead.End();
using var end = new CancellationTokenSource();
var work = Task.WhenAll(new Gossip(host).Go(end.Token), new DailyCopies(host).Go(end.Token), StoredReplay.PackOld(host, end.Token));
// The game holds the other end of the input, so this also ends when the game does.
await LifetimeOfGame.End();
// A call that never ends would keep the next host from the players.
using var patience = new Timer(static _ => Environment.Exit(1), null, TimeSpan.FromSeconds(8), Timeout.InfiniteTimeSpan);
await end.CancelAsync();
await work;
await app.DisposeAsync();
return 0;
