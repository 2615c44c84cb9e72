using System.Diagnostics;
using System.Runtime.InteropServices;
using Corvane.ResourceManager;
using K7.ServerAPI;

namespace QinglanValley;

/// <summary>
/// The game host of those who play without a server: a process beside the game that keeps the players of this machine. It
/// holds the other end of a pipe, and so ends with the game however that ends.
/// </summary>
public sealed class LocalGameHost : IDisposable
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger("GameHost");

    private readonly Func<Process?> launch;
    private Process? process;
    private Task<string?>? address;

    private LocalGameHost(Func<Process?> launch) => this.launch = launch;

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
        var host = new LocalGameHost(() => Launch(gameFolder, dataFolder, forDevelopers));
        if (Server is not null)
            return host;
        Current = host;
        if (!later)
            Begin();
        return host;
    }

    /// <summary>If there is one and it doesn't run yet.</summary>
    public static void Begin()
    {
        if (Current is not { address: null } host)
            return;
        host.process = host.launch();
        host.address = host.process is null ? Task.FromResult<string?>(null) : ReadAddress(host.process.StandardOutput);
    }

    /// <summary>From then on the login window reaches it, or knows that there is none.</summary>
    public static async Task Ready()
    {
        if (Server is { } server)
        {
            LoginLogic.FirstAddress = server;
            return;
        }
        Begin();
        var found = Current is null ? null : await Current.address!;
        if (Current is not null && found is null)
            logger.Error("本地服务没有启动，无法登录");
        LoginLogic.FirstAddress = found ?? "";
    }

    public void Dispose()
    {
        if (process is null)
            return;
        process.StandardInput.Close();
        // It finishes what it is saving.
        process.WaitForExit(TimeSpan.FromSeconds(5));
        process.Dispose();
        Current = null;
    }

    private static Process? Launch(string folder, string dataFolder, bool forDevelopers)
    {
        var runtime = Path.Combine(RuntimeEnvironment.GetRuntimeDirectory(), "../../..", OperatingSystem.IsWindows() ? "dotnet.exe" : "dotnet");
        // A game that brings its own runtime has none of that name, and a host that is a program by itself.
        var start = File.Exists(runtime)
            ? new ProcessStartInfo(Path.GetFullPath(runtime), [Path.Combine(folder, "GameHost.dll")])
            : new ProcessStartInfo(Path.Combine(folder, OperatingSystem.IsWindows() ? "GameHost.exe" : "GameHost"));
        start.ArgumentList.Add("--data");
        start.ArgumentList.Add(dataFolder);
        if (HotPatch.TryGetFilePathInPatch(KXEngineEnv.CEValuesABNameListVer) is { } tables)
        {
            start.ArgumentList.Add("--tables");
            start.ArgumentList.Add(tables);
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
        try
        {
            return Process.Start(start);
        }
        catch (Exception e) when (e is System.ComponentModel.Win32Exception or IOException)
        {
            logger.NoTouch().Error(e, "无法启动本地服务");
            return null;
        }
    }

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
