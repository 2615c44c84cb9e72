/*
 * Publishes the game with the dotnet command line into a temporary folder, runs the result and
 * checks how its output ends. The local Run starts both processes: with arguments it is the build,
 * without any it is the game, which gets its own environment. The folder holds the published files
 * and the game's data, and Dispose deletes it.
 */
using System.Diagnostics;
using System.Runtime.InteropServices;
using Engine.Desktop.Tests;

namespace QinglanValley.Tests;

public sealed class PublishedGameTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory().FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [GraphicsFact]
    public void A_newcomer_wins_a_fight_in_a_published_game()
    {
        // With a separator at the end, GetFileName would return an empty name instead of the
        // configuration.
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
                // The runtime runs a startup hook before the game's own Main, so the published
                // files stay as they are.
                start.Environment["DOTNET_STARTUP_HOOKS"] = Path.Combine(here, "../../Newcomer", configuration, "Newcomer.dll");
                start.Environment["XDG_DATA_HOME"] = start.Environment["XDG_CONFIG_HOME"] = start.Environment["XDG_RUNTIME_DIR"] = folder;
                (start.Environment["SDL_VIDEO_DRIVER"], start.Environment["SDL_AUDIO_DRIVER"]) = ("offscreen", "dummy");
            }
            using var process = Process.Start(start)!;
            // The output is read to its end before the wait, as a process that fills the pipe
            // would block and never exit.
            var said = process.StandardOutput.ReadToEnd();
            process.WaitForExit();
            Assert.True(process.ExitCode == 0, said);
            return said;
        }
    }
}
