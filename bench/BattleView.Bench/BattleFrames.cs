using System.Globalization;
using System.Runtime.CompilerServices;
using Engine;
using K7;
using K7.BattleGUI;
using KXFrameWork.Common;
using K7Engine.Runtime;
using QinglanValley;

/// <summary>
/// Every frame of a whole battle of four against four with summons, up to the graphics call: half of them below 2 ms of
/// processor time, all below 8 ms, and no byte allocated in those in which the battle tells nothing. Another battle goes
/// before, as in an evening of playing: what is compiled and read for the first time doesn't count.
/// </summary>
internal static class BattleFrames
{
    private const int Before = 1, Measured = 2;

    public static void Run([CallerFilePath] string program = "")
    {
        using var game = Boot();
        Play(game, Before);
        var frames = Play(game, Measured);

        var times = frames.Select(static frame => frame.Time.TotalMilliseconds).Order().ToList();
        var quiet = frames.Where(static frame => frame.IsQuiet).ToList();
        var table = string.Create(CultureInfo.InvariantCulture, $"""
            | Frames | Median | 99 % below | Worst | Frames without a sync | Allocated in them |
            |-------:|-------:|-----------:|------:|----------------------:|------------------:|
            | {frames.Count} | {times[frames.Count / 2]:F2} ms | {times[frames.Count * 99 / 100]:F2} ms | {times[^1]:F2} ms | {quiet.Count} | {quiet.Sum(static frame => frame.Bytes)} B |

            """);
        Console.Write(table);
        File.WriteAllText(Path.Combine(Path.GetDirectoryName(program)!, "results", nameof(BattleFrames) + ".md"), table);
    }

    /// <summary>The game as it starts, without window and login.</summary>
    private static World Boot()
    {
        var configuration = Path.GetFileName(Path.TrimEndingDirectorySeparator(AppContext.BaseDirectory));
        var content = Path.Combine(AppContext.BaseDirectory, "../../App", configuration, "StreamingAssets");
        EngineHost.Use(EngineFacts.OfGame("QinglanValley") with
        {
            DataPath = content, StreamingAssetsPath = content, PersistentDataPath = Directory.CreateTempSubdirectory().FullName,
        });
        var world = new World();
        GameContent.Open(world, content);
        KXBootAppEx.ComplexBindPrepareA();
        world.Complete(BeforeSceneLoad.ColdBindAsyncWithoutBootBind(null));
        return world;
    }

    private static List<(TimeSpan Time, long Bytes, bool IsQuiet)> Play(World game, int seed)
    {
        var battle = new RecordedBattle(seed);
        battle.Show(game);
        var frames = new List<(TimeSpan, long, bool)>(20_000);
        while (!battle.IsOver)
        {
            var (time, bytes) = (Environment.CpuUsage.TotalTime, GC.GetAllocatedBytesForCurrentThread());
            game.Step();
            (time, bytes) = (Environment.CpuUsage.TotalTime - time, GC.GetAllocatedBytesForCurrentThread() - bytes);
            frames.Add((time, bytes, battle is { HasBegun: true, HasNews: false }));
        }
        return frames;
    }
}
