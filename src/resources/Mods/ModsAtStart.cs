using MLib.Files;

namespace Corvane.ResourceManager;

/// <summary>A game with mods that was held up, or ended before its time, is followed by one without them.</summary>
public static class ModsAtStart
{
    private const string Loads = "loads", Plays = "plays";

    /// <summary>Is there as long as a game with mods runs.</summary>
    private static readonly string file = KXAppEngine.InTemp("StartsWithMods");

    private static readonly IKXLogger logger = KXLogManager.GetLogger("Mods");

    /// <summary>Whether this game has mods that may hold it up.</summary>
    public static bool HasMods { get; private set; }

    /// <summary>It is on its way to the title, from there to the lobby, or to a map.</summary>
    public static bool IsLoading
    {
        get;
        set
        {
            if (value != field && HasMods)
                file.SafeWriteAllText(value ? Loads : Plays);
            field = value;
        }
    }

    /// <summary>Before the first of them is read.</summary>
    /// <returns>What to tell the player when this game does without them.</returns>
    public static string? Begin()
    {
        // Whoever plays when the power fails can't blame his mods. They may well have stopped a whole machine that didn't get that far.
        var hasFailed = file.ExistsAsFile() && (file.SafeReadAllText() == Loads || File.GetLastWriteTimeUtc(file) > MachineStart);
        file.SafeDeleteFile();
        (HasMods, IsLoading) = (false, false);
        if (ModPathHelper.AllModNamesRuntime.Count == 0)
            return null;
        if (hasFailed)
        {
            ModFacade4App.IncludedMods = [];
            logger.Error("MOD上次中断了，这次不加载。");
            return "上次中断了，这次不加载";
        }
        (HasMods, IsLoading) = (true, true);
        return null;
    }

    /// <summary>The game ends as it should. Who closes it while it loads may have waited long enough.</summary>
    public static void Left()
    {
        if (HasMods && !IsLoading)
            file.SafeDeleteFile();
        HasMods = false;
    }

    /// <summary>The game couldn't start, and will end.</summary>
    /// <returns>Whether the mods may have been the reason.</returns>
    public static bool Failed()
    {
        var hadMods = HasMods;
        HasMods = false;
        return hadMods;
    }

    private static DateTime MachineStart => DateTime.UtcNow.AddMilliseconds(-Environment.TickCount64);
}
