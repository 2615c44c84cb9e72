using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using System.Runtime.InteropServices;
using System.Text.Json;
using Engine.Desktop.Tests;
using KXFrameWork.DTO.Common;
using KXFrameWork.WebHost;
using StbImageSharp;

namespace App.Tests;

/// <summary>Starts the program as players have it, beside its packed content.</summary>
public sealed class ProgramTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory().FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    private (int Exit, string Errors) Start(params string[] arguments) => StartWith(null, arguments);

    private (int Exit, string Errors) StartWith(string? key, params string[] arguments)
    {
        var start = Program(arguments);
        start.Environment["ShippedFileKey"] = key;
        using var process = Process.Start(start)!;
        var errors = process.StandardError.ReadToEnd();
        process.WaitForExit();
        return (process.ExitCode, errors);
    }

    private ProcessStartInfo Program(params string[] arguments)
    {
        var configuration = Path.GetFileName(Path.TrimEndingDirectorySeparator(AppContext.BaseDirectory));
        var program = Path.GetFullPath(Path.Combine(AppContext.BaseDirectory, "../../App", configuration, "QinglanValley.dll"));
        var start = new ProcessStartInfo("dotnet", [program, .. arguments]) { RedirectStandardError = true };
        // Where the player's files go.
        start.Environment["XDG_DATA_HOME"] = start.Environment["XDG_CONFIG_HOME"] = folder;
        return start;
    }

    private void Option(string name, string text = "")
    {
        var options = Directory.CreateDirectory(Path.Combine(folder, "QinglanValley/_KXRuntimeOptions")).FullName;
        File.WriteAllText(Path.Combine(options, name), text);
    }

    [GraphicsFact]
    public void The_title_is_drawn()
    {
        var file = Path.Combine(folder, "title.png");
        Assert.Equal((0, ""), Start("--png", file, "--size", "640x360", "--seconds", "0.5"));

        var picture = ImageResult.FromMemory(File.ReadAllBytes(file), ColorComponents.RedGreenBlueAlpha);
        Assert.Equal((640, 360), (picture.Width, picture.Height));
        var colors = MemoryMarshal.Cast<byte, uint>(picture.Data).ToArray().Distinct().Count();
        Assert.InRange(colors, 5_000, 640 * 360);
    }

    [GraphicsFact]
    public void A_developer_reaches_the_game_on_a_device_of_his_own()
    {
        int port;
        using (var probe = new TcpListener(IPAddress.Loopback, 0))
        {
            probe.Start();
            port = ((IPEndPoint)probe.LocalEndpoint).Port;
        }
        Option("WebHostConfigByRemote");
        Option("WebHostPort.txt", $"{port}");
        Option("Developer.txt", "WebHost.AccessKey=secret");
        using var process = Process.Start(Program("--png", Path.Combine(folder, "title.png"), "--size", "320x180", "--seconds", "600"))!;
        try
        {
            KXWebHostDefaultServerConfig.AccessKey = "secret";
            KXAppComplexInfo? info = null;
            // As long as it is busy starting, it answers without the facts that its main thread has to tell.
            Assert.True(SpinWait.SpinUntil(() => process.HasExited || (info = Ask())?.AppName is not null, TimeSpan.FromMinutes(2)));
            Assert.NotNull(info);
            Assert.Equal(("QinglanValley", 1), (info.AppName, info.StartCount));
            // Each library's services are known.
            Assert.Equal("success", KXWebHostRPCClient.Call<string>(false, "127.0.0.1", (uint)port, "ClearManualHotPatch"));
        }
        finally
        {
            KXWebHostDefaultServerConfig.AccessKey = null;
            process.Kill();
            process.WaitForExit();
        }

        KXAppComplexInfo? Ask()
        {
            try
            {
                return KXWebHostRPCClient.Call<KXAppComplexInfo>(false, "127.0.0.1", (uint)port, "_KX_Pellix_GetAppComplexInfo");
            }
            catch (HttpRequestException)
            {
                Thread.Sleep(100);
                return null;
            }
        }
    }

    [GraphicsFact]
    public void A_battle_begins_at_once_for_who_names_it()
    {
        var (title, battle) = (Path.Combine(folder, "title.png"), Path.Combine(folder, "battle.png"));
        Assert.Equal((0, ""), Start("--battle", "BattleTest", "--team", "shi_pan,qi_ye+huxin@3", "--png", battle, "--size", "640x360", "--seconds", "4"));
        Assert.Equal((0, ""), Start("--png", title, "--size", "640x360"));
        Assert.NotEqual(File.ReadAllBytes(title), File.ReadAllBytes(battle));
    }

    [Fact]
    public void Nonsense_on_the_command_line_is_named()
    {
        var (exit, errors) = Start("--png", "title.png", "--size", "large");
        Assert.Equal(1, exit);
        Assert.Equal("--size large: write the width and height in pixels, 1920x1080", errors.Trim());
        (exit, errors) = Start("--battle", "beigu", "--team", "shi_pan,huxin", "--png", "battle.png");
        Assert.Equal((1, "huxin is a card, and stands behind a +"), (exit, errors.Trim()));
    }

    [GraphicsFact]
    public void The_whole_framework_boots_in_its_order()
    {
        Option("Dump_BootHistory");
        Option("Boot_CheckOrderedManual");
        Assert.Equal((0, ""), Start("--png", Path.Combine(folder, "title.png"), "--size", "64x36"));

        var steps = File.ReadAllLines(Path.Combine(folder, "QinglanValley/_KXTemp/BootHistory.txt"));
        Assert.EndsWith(" 0错误]", steps[^1]);
        // Logs can't be read about before they are there, tables need the loggers, and who waits for all of it comes last.
        string[] expected =
        [
            "#0016 EngineAC", "#0016 EngineHigh", "#0016 EngineLow", "#0063 MemLogBooter", "#0127 ContainerExceptionWakeup",
            "#0128 ContainerImpl", "#1024 AppRunCountHolder", "#1024 KXLogManagerBinder", "#1024 LogSysBooter", "#1024 UTaskScheduler",
            "#1025 XmlLogHelper", "#1034 LogCatcherBooter", "#1054 ConfigTableConfigure", "#4086 KXBooterSummaryShared",
            "#4096 KXActionMB", "#4096 KXBootRuntimeSummary", "#4096 KXSharedMB",
        ];
        Assert.Equal(expected, steps.Where(step => step.Contains("√√")).Select(step => step[7..]).Intersect(expected));
    }

    [Fact]
    public void A_game_without_its_tables_doesnt_begin()
    {
        var (exit, errors) = StartWith("another key", "--png", Path.Combine(folder, "title.png"));
        Assert.Equal(1, exit);
        Assert.Contains("配置表", errors);
    }

    /// <summary>Until the login window is there, which nobody sees.</summary>
    private Process Play()
    {
        Option("Dump_BootProgress");
        var start = Program();
        (start.Environment["XDG_RUNTIME_DIR"], start.Environment["SDL_VIDEO_DRIVER"], start.Environment["SDL_AUDIO_DRIVER"]) = (folder, "offscreen", "dummy");
        var game = Process.Start(start)!;
        var progress = Path.Combine(folder, "QinglanValley/_KXTemp/BootProgress.txt");
        Assert.True(SpinWait.SpinUntil(() => File.Exists(progress) || game.HasExited, TimeSpan.FromMinutes(1)));
        Assert.False(game.HasExited, "The game ended by itself");
        return game;
    }

    [GraphicsFact]
    public void What_a_developer_sends_counts_for_the_host_too()
    {
        const string Rules = "battleassets.bundle";
        var sent = Directory.CreateDirectory(Path.Combine(folder, "QinglanValley/corvan_hotpatch_manual_new")).FullName;
        File.Copy(Path.Combine(Path.GetDirectoryName(Program().ArgumentList[0])!, "StreamingAssets", Rules), Path.Combine(sent, Rules));
        using var game = Play();
        game.Kill();
        game.WaitForExit();
        // Where the host finds them.
        Assert.Single(Directory.GetDirectories(Path.Combine(folder, "QinglanValley/_KXTemp/Battles")));
    }

    [GraphicsFact]
    public void The_host_of_a_game_ends_with_it_even_if_that_is_killed()
    {
        using var game = Play();
        Assert.False(HostIsGone());
        game.Kill();
        Assert.True(SpinWait.SpinUntil(HostIsGone, TimeSpan.FromMinutes(1)));

        bool HostIsGone()
        {
            try
            {
                File.Open(Path.Combine(folder, "QinglanValley/Host/host.lock"), FileMode.Open, FileAccess.ReadWrite, FileShare.None).Dispose();
                return true;
            }
            catch (IOException)
            {
                return false;
            }
        }
    }
}

public sealed class PublishedGameTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory().FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [GraphicsFact]
    public void A_newcomer_wins_a_fight_in_a_published_game()
    {
        var here = Path.TrimEndingDirectorySeparator(AppContext.BaseDirectory);
        var (configuration, root) = (Path.GetFileName(here), Path.GetFullPath(Path.Combine(here, "../../../..")));
        var game = Path.Combine(folder, "game");
        // Machine code that is made ahead changes nothing but the speed. A configuration spelled otherwise would be another one, and all
        // libraries compiled anew.
        Run("dotnet", "publish", Path.Combine(root, "src/app"), "-c", char.ToUpperInvariant(configuration[0]) + configuration[1..], "-r", RuntimeInformation.RuntimeIdentifier, "--no-self-contained",
            "-p:PublishReadyToRun=false", "-p:UseSharedCompilation=false", "-nodeReuse:false", "-o", game);
        var said = Run(Path.Combine(game, "QinglanValley"));
        Assert.EndsWith("阿青 stands before floor 2", said.TrimEnd());

        string Run(string program, params string[] arguments)
        {
            var start = new ProcessStartInfo(program, arguments) { RedirectStandardOutput = true };
            if (arguments.Length == 0)
            {
                start.Environment["DOTNET_STARTUP_HOOKS"] = Path.Combine(here, "../../Newcomer", configuration, "Newcomer.dll");
                start.Environment["XDG_DATA_HOME"] = start.Environment["XDG_CONFIG_HOME"] = start.Environment["XDG_RUNTIME_DIR"] = folder;
                (start.Environment["SDL_VIDEO_DRIVER"], start.Environment["SDL_AUDIO_DRIVER"]) = ("offscreen", "dummy");
            }
            using var process = Process.Start(start)!;
            var said = process.StandardOutput.ReadToEnd();
            process.WaitForExit();
            Assert.True(process.ExitCode == 0, said);
            return said;
        }
    }
}

public sealed class LibrariesTests
{
    [Fact]
    public void Players_can_read_under_which_licence_each_library_comes()
    {
        var here = Path.TrimEndingDirectorySeparator(AppContext.BaseDirectory);
        var game = Path.Combine(here, "../../App", Path.GetFileName(here));
        var named = File.ReadLines(Path.Combine(here, "../../../../src/app/libraries.txt")).Select(line => line.Split("  ")[0]).ToHashSet();
        using var libraries = JsonDocument.Parse(File.ReadAllText(Path.Combine(game, "QinglanValley.deps.json")));
        var packages = libraries.RootElement.GetProperty("libraries").EnumerateObject()
            .Where(library => library.Value.GetProperty("type").GetString() == "package")
            .Select(library => library.Name.Split('/')[0]).ToList();
        Assert.NotEmpty(packages);
        Assert.DoesNotContain(packages, package => !named.Contains(package));
    }
}
