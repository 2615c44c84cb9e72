using System.Globalization;
using MLib.Files;

namespace Corvane.ResourceManager;

/// <summary>
/// A game with mods that was held up, or ended before its time, is followed by one without them, so that the player gets in and learns
/// why. After two in a row they stay off until something changes in their folder.
/// </summary>
public static class ModsAtStart
{
    private const int MostFailures = 2;

    /// <summary>Says how far the game with mods has come, how many before it have failed, and with which mods.</summary>
    private static readonly string file = KXAppEngine.InTemp("StartsWithMods");

    private static readonly IKXLogger logger = KXLogManager.GetLogger("Mods");

    private static Game? game;

    /// <summary>Held while the game runs. One that is started meanwhile leaves the mark alone until this one has ended.</summary>
    private static FileStream? turn;

    /// <summary>Whether this game has mods that may hold it up.</summary>
    public static bool HasMods => game is not null;

    public static bool IsLoading => game is { Stage: GameStage.Loading };

    /// <summary>Before the first of them is read.</summary>
    /// <returns>What to tell the player when this game does without them.</returns>
    public static string? Begin()
    {
        game = null;
        LetGo();
        if (ModPathHelper.AllModNamesRuntime.Count == 0)
        {
            Forget();
            return null;
        }
        var mods = string.Join('\t', ModPathHelper.PlayersRoots.Where(FolderStrExts.ExistsAsFolder).Select(Describe));
        var last = HasTurn() && Read() is { } known && known.Mods == mods ? known : new(GameStage.Over, 0, mods);
        // Whoever plays when the power fails can't blame his mods. They may well have stopped a whole machine that didn't get that far.
        var hasFailed = last.Stage == GameStage.Loading || last.Stage != GameStage.Over && File.GetLastWriteTimeUtc(file) > MachineStart;
        var failures = last.Failures + (hasFailed ? 1 : 0);
        if (!hasFailed && failures < MostFailures)
        {
            Write(game = new(GameStage.Loading, failures, mods));
            return null;
        }
        Write(new(GameStage.Over, failures, mods));
        ModFacade4App.IncludedMods = [];
        var reason = failures < MostFailures ? "上次中断了，这次不加载" : "中断了两次，更换前不加载";
        logger.Error("MOD{0}。", reason);
        return reason;
    }

    public static void Reached(GameStage stage)
    {
        if (game is not null && game.Stage != stage)
            Write(game = game with { Stage = stage });
    }

    /// <summary>The game ends as it should. Who closes it while it loads may have waited long enough.</summary>
    public static void Left()
    {
        if (game is { Stage: GameStage.Lobby } or { Stage: GameStage.Title, Failures: 0 })
            Forget();
        else if (game is { Stage: GameStage.Title })
            Write(game with { Stage = GameStage.Over });
        game = null;
    }

    /// <summary>The game couldn't start, and will end.</summary>
    /// <returns>Whether the mods may have been the reason.</returns>
    public static bool Failed()
    {
        var hadMods = HasMods;
        game = null;
        return hadMods;
    }

    /// <summary>Before another game is to follow this one, which hasn't ended yet.</summary>
    public static void LetGo()
    {
        turn?.Dispose();
        turn = null;
    }

    private static DateTime MachineStart => DateTime.UtcNow.AddMilliseconds(-Environment.TickCount64);

    /// <summary>Another text once a mod has come, gone or changed. Where links lead is nobody's business, and may be the whole disk.</summary>
    private static string Describe(string folder) =>
        string.Join('\t', ModPathHelper.FolderNames(folder).Select(name => Describe(new DirectoryInfo(folder.Sub(name)))));

    private static string Describe(DirectoryInfo mod)
    {
        var inside = new EnumerationOptions { RecurseSubdirectories = true, AttributesToSkip = FileAttributes.ReparsePoint };
        try
        {
            if (mod.LinkTarget is not null)
                return "link";
            // The player waits meanwhile. A mod that has more isn't loaded.
            var all = mod.EnumerateFileSystemInfos("*", inside).Take(ModArchive.MostFiles).ToList();
            var files = all.OfType<FileInfo>().ToList();
            var newest = files.Select(static file => file.LastWriteTimeUtc).DefaultIfEmpty().Max();
            return string.Create(CultureInfo.InvariantCulture, $"{all.Count} {files.Sum(static file => file.Length)} {newest.Ticks}");
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or ArithmeticException or ArgumentOutOfRangeException)
        {
            // Folders in folders without end, files that vanish meanwhile, no right to read them, or sizes and times beyond all numbers, which
            // some disks hold. The loader says what is wrong with the mod.
            return "damaged";
        }
    }

    private static Game? Read() =>
        file.SafeReadAllText()?.Split('\n') is [var stage, var failures, var mods]
            && Enum.TryParse<GameStage>(stage, out var reached) && int.TryParse(failures, CultureInfo.InvariantCulture, out var count)
            ? new(reached, count, mods) : null;

    private static void Write(Game game)
    {
        if (HasTurn())
            file.SafeWriteAllText(string.Create(CultureInfo.InvariantCulture, $"{game.Stage}\n{game.Failures}\n{game.Mods}"));
    }

    private static void Forget()
    {
        if (file.ExistsAsFile() && HasTurn())
            file.SafeDeleteFile();
    }

    private static bool HasTurn()
    {
        try
        {
            turn ??= new((file + ".lock").CreateDirForFile(), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // Another game has it, or another user.
        }
        return turn is not null;
    }

    private sealed record Game(GameStage Stage, int Failures, string Mods);
}
