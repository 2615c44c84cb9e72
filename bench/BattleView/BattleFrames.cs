using System.Globalization;
using K7.BattleGUI;
using QinglanValley;

/// <summary>
/// Every frame of a whole battle of four against four with summons, up to the graphics call: half of them below 2 ms of
/// processor time, all below 8 ms, and no byte allocated in those in which the battle tells nothing. Another battle goes
/// before, as in an evening of playing: what is compiled and read for the first time doesn't count. Then the battle is played
/// again: its frames do the same each time, so that the middle one of several shows what they take on a quiet machine.
/// </summary>
internal static class BattleFrames
{
    private const int Before = 1, Measured = 2, Repetitions = 3;

    public static void Run()
    {
        using var game = Boot();
        Play(game, Before);
        var first = Play(game, Measured);
        var again = Enumerable.Range(0, Repetitions).Select(_ => Play(game, Measured)).ToList();
        var middle = first.Select((_, at) => again.Select(play => play[at]).OrderBy(static frame => frame.Time).ElementAt(Repetitions / 2)).ToList();
        var table = $"""
            |       | Frames | Median | 99 % below | Worst | Frames without a sync | Allocated in them |
            |-------|-------:|-------:|-----------:|------:|----------------------:|------------------:|
            {Row("First", first)}
            {Row("Again", middle)}

            """;
        Console.Write(table);
    }

    private static string Row(string name, List<(TimeSpan Time, long Bytes, bool IsQuiet)> frames)
    {
        var times = frames.Select(static frame => frame.Time.TotalMilliseconds).Order().ToList();
        var quiet = frames.Where(static frame => frame.IsQuiet).ToList();
        return string.Create(
            CultureInfo.InvariantCulture,
            $"| {name} | {times.Count} | {times[times.Count / 2]:F2} ms | {times[times.Count * 99 / 100]:F2} ms | {times[^1]:F2} ms | {quiet.Count} | {quiet.Sum(static frame => frame.Bytes)} B |");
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
            var (time, bytes) = (ThreadTime.Now, GC.GetAllocatedBytesForCurrentThread());
            game.Step();
            (time, bytes) = (ThreadTime.Now - time, GC.GetAllocatedBytesForCurrentThread() - bytes);
            frames.Add((time, bytes, battle is { HasBegun: true, HasNews: false }));
        }
        return frames;
    }
}
