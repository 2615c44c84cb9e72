using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using System.Runtime.InteropServices;
using Corvane.ResourceManager;
using Corvane.ResourceManager.Impl;
using K7.ServerAPI;
using KXFrameWork.Rpc.SignalR;
using MLib.Files;

namespace QinglanValley;

/// <summary>
/// The game host of those who play without a server: a process beside the game that keeps the players of this machine. It
/// holds the other end of a pipe, and so ends with the game however that ends. If it ends before, another one takes its place.
/// </summary>
public sealed class LocalGameHost : IDisposable
{
    /// <summary>What it ends with when another one has the same folder.</summary>
    private const int FolderIsTaken = 1;

    /// <summary>What it ends with when it can't read or write its files.</summary>
    private const int FilesAreShut = 3;

    private static readonly IKXLogger logger = KXLogManager.GetLogger("GameHost");
    private static readonly TimeSpan aWhile = TimeSpan.FromSeconds(10);

    private readonly Func<ProcessStartInfo> describe;
    private readonly string dataFolder;
    private readonly TaskCompletionSource hasTried = new(TaskCreationOptions.RunContinuationsAsynchronously);
    private readonly Lock gate = new();

    /// <summary>All that could be reached until now, in their order.</summary>
    private readonly List<(Process Host, int Port)> hosts = [];

    private Process? process;
    private bool hasBegun, isOver;

    private LocalGameHost(Func<ProcessStartInfo> describe, string dataFolder) => (this.describe, this.dataFolder) = (describe, dataFolder);

    /// <summary>For those who want to see what is left when it ends without warning.</summary>
    internal int? ProcessId => process?.Id;

    private static LocalGameHost? Current { get; set; }

    private static string? Server => KXEngineEnv.GetRuntimeConfig("loginhost")?.Trim() is { Length: > 0 } named ? named : null;

    /// <summary>Early, since it takes its time, while the game takes its own. The packed setting "loginhost" names a server instead.</summary>
    /// <param name="gameFolder">Holds the program of the host, too.</param>
    /// <param name="dataFolder">Keeps the players.</param>
    /// <param name="forDevelopers">It also does what only they may ask for, such as giving a player whatever they want to try.</param>
    /// <param name="later">Not before <see cref="Begin"/>: its tables may be about to change.</param>
    public static LocalGameHost Start(string gameFolder, string dataFolder, bool forDevelopers = false, bool later = false)
    {
        var host = new LocalGameHost(() => Describe(gameFolder, dataFolder, forDevelopers), dataFolder);
        if (Server is not null)
            return host;
        (Current, LoginLogic.FirstAddress) = (host, "");
        if (!later)
            Begin();
        return host;
    }

    /// <summary>If there is one and it doesn't run yet. It reckons with the rows of mods, too, so these have to be loaded before.</summary>
    public static void Begin()
    {
        if (ModPathHelper.AllModNamesRuntime.Count == 0 && !ModFacadeInner.ModsInstallFile.ExistsAsFile())
            Run();
    }

    private static void Run()
    {
        if (Current is not { hasBegun: false } host)
            return;
        host.hasBegun = true;
        var start = host.describe();
        // Starting a program takes a while, and the caller has other things to do.
        Task.Run(() => host.Keep(start)).CatchAndLog(logger);
    }

    /// <summary>From then on the login window reaches it, or knows that there is none.</summary>
    public static async Task Ready()
    {
        if (Server is { } server)
        {
            LoginLogic.FirstAddress = server;
            return;
        }
        if (Current is null)
        {
            // Whoever wants a picture, say, has none.
            LoginLogic.FirstAddress = "";
            return;
        }
        Run();
        await Current.hasTried.Task;
        if (LoginLogic.FirstAddress.Length == 0)
            logger.Error("本地服务没有启动，无法登录");
    }

    public void Dispose()
    {
        if (Current == this)
            Current = null;
        lock (gate)
        {
            isOver = true;
            process?.StandardInput.Close();
        }
        // It finishes what it is saving.
        process?.WaitForExit(TimeSpan.FromSeconds(5));
    }

    /// <summary>Starts one after the other, as long as the game runs. Those that don't live long have to wait longer and longer.</summary>
    private async Task Keep(ProcessStartInfo start)
    {
        var rest = TimeSpan.Zero;
        while (Launch(start) is { } running)
        {
            var began = Stopwatch.GetTimestamp();
            var address = await ReadAddress(running.StandardOutput).ConfigureAwait(false);
            if (address is not null)
            {
                var place = new Uri(address);
                lock (gate)
                    hosts.Add((running, place.Port));
                if (LoginLogic.FirstAddress.Length == 0)
                {
                    RpcClientBySignalROptions.Connect = Connect;
                    // The next one answers as this one did: the game goes on as after a broken link.
                    start.Environment["GameHostPath"] = place.AbsolutePath[1..];
                    LoginLogic.FirstAddress = address;
                }
                hasTried.TrySetResult();
            }
            await running.WaitForExitAsync().ConfigureAwait(false);
            // While the other game has the folder, each try ends like this.
            if (!isOver && running.ExitCode != FolderIsTaken)
                logger.Error("本地服务意外结束 [{0}]", running.ExitCode);
            if (address is null)
            {
                LoginLogic.NoServer =
                    running.ExitCode == FolderIsTaken ? "游戏已经打开，请回到先打开的窗口。"
                    : FileSaveCleaner.IsDiskFull(dataFolder) ? "存储空间不足，请清理后重试。"
                    : running.ExitCode == FilesAreShut || !EngineFacts.CanWrite(dataFolder) ? "游戏文件无法读写，请检查文件夹权限和存储空间。"
                    : LoginLogic.NoServer;
                hasTried.TrySetResult();
            }
            rest = Stopwatch.GetElapsedTime(began) > aWhile ? TimeSpan.Zero
                : rest < aWhile ? rest + TimeSpan.FromSeconds(1)
                : rest;
            await Task.Delay(rest).ConfigureAwait(false);
        }
        hasTried.TrySetResult();
    }

    /// <summary>
    /// Links keep the address that they were made with. Its port is somebody else's, perhaps, once its host has ended: they are led to
    /// the newest host, and say nothing before it is certain that they have reached it.
    /// </summary>
    private async ValueTask<Stream> Connect(SocketsHttpConnectionContext context, CancellationToken cancel)
    {
        var place = context.DnsEndPoint;
        (Process Host, int Port) newest;
        lock (gate)
            newest = place.Host == IPAddress.Loopback.ToString() && hosts.Exists(one => one.Port == place.Port) ? hosts[^1] : default;
        if (newest.Host is null)
            return await KXDNSCache.Connect(context, cancel).ConfigureAwait(false);
        var socket = new Socket(SocketType.Stream, ProtocolType.Tcp) { NoDelay = true };
        try
        {
            await socket.ConnectAsync(IPAddress.Loopback, newest.Port, cancel).ConfigureAwait(false);
            // This fails once it has ended. As long as it lives, the port is its own.
            lock (gate)
                newest.Host.StandardInput.WriteLine();
            return new NetworkStream(socket, ownsSocket: true);
        }
        catch
        {
            socket.Dispose();
            throw;
        }
    }

    private Process? Launch(ProcessStartInfo start)
    {
        lock (gate)
        {
            if (isOver)
                return null;
            try
            {
                return process = Process.Start(start);
            }
            catch (Exception e) when (e is System.ComponentModel.Win32Exception or IOException)
            {
                logger.NoTouch().Error(e, "无法启动本地服务");
                return null;
            }
        }
    }

    private static ProcessStartInfo Describe(string folder, string dataFolder, bool forDevelopers)
    {
        var runtime = Path.Combine(RuntimeEnvironment.GetRuntimeDirectory(), "../../..", OperatingSystem.IsWindows() ? "dotnet.exe" : "dotnet");
        // A game that brings its own runtime has none of that name, and a host that is a program by itself.
        var start = File.Exists(runtime)
            ? new ProcessStartInfo(Path.GetFullPath(runtime), [Path.Combine(folder, "GameHost.dll")])
            : new ProcessStartInfo(Path.Combine(folder, OperatingSystem.IsWindows() ? "GameHost.exe" : "GameHost"));
        start.ArgumentList.Add("--data");
        start.ArgumentList.Add(dataFolder);
        foreach (var file in NewerFiles())
        {
            start.ArgumentList.Add("--newer");
            start.ArgumentList.Add(file);
        }
        // Who has hundreds of mods has more names than a program takes as arguments.
        foreach (var (option, lines) in new (string, IReadOnlyList<string>)[] { ("--mod-tables", ModTables.Files), ("--mods", ModPathHelper.AllModNamesRuntime) })
        {
            if (lines.Count == 0)
                continue;
            var list = KXAppEngine.InTemp(option[2..] + ".txt");
            list.SafeWriteAllText(string.Join('\n', lines), logger);
            start.ArgumentList.Add(option);
            start.ArgumentList.Add(list);
        }
        if (UpdatedBattles.Folder() is { } battles)
        {
            start.ArgumentList.Add("--battles");
            start.ArgumentList.Add(battles);
        }
        if (forDevelopers)
        {
            start.ArgumentList.Add("--developers");
            start.ArgumentList.Add("yes");
        }
        // It writes its log below the folder that it works in.
        start.WorkingDirectory = Directory.CreateDirectory(dataFolder).FullName;
        (start.RedirectStandardInput, start.RedirectStandardOutput, start.CreateNoWindow) = (true, true, true);
        return start;
    }

    /// <summary>Tables and the like, of which the game doesn't take what was shipped. Bundles are nothing to the host.</summary>
    private static IEnumerable<string> NewerFiles() => ((string[])[KXEngineEnv.HotPatchFolder, KXEngineEnv.ManualHotPatchFolder])
        .SelectMany(static folder => folder.GetTopFiles("*.bytes")).Select(static file => file.Name).Distinct()
        .Select(HotPatch.TryGetFilePathInPatch).OfType<string>();

    /// <summary>Null when it ended without one. What it says later isn't read by anybody, but it has to be able to say it.</summary>
    private static async Task<string?> ReadAddress(StreamReader lines)
    {
        while (await lines.ReadLineAsync().ConfigureAwait(false) is { } line)
        {
            if (!line.StartsWith("http://", StringComparison.Ordinal))
                continue;
            _ = lines.BaseStream.CopyToAsync(Stream.Null);
            return line;
        }
        return null;
    }
}
