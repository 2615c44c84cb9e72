using MLib.Files;

namespace Corvane.ResourceManager;

/// <summary>A start that mods held up, or ended, is followed by one without them, so that the player gets in and learns why.</summary>
public static class ModsAtStart
{
    /// <summary>Is there as long as it isn't known whether the game starts with its mods.</summary>
    private static readonly string unfinished = KXAppEngine.InTemp("StartsWithMods");

    private static readonly IKXLogger logger = KXLogManager.GetLogger("Mods");

    private static bool hasFailed;

    /// <summary>Before the first of them is read.</summary>
    /// <returns>False when this start does without them.</returns>
    public static bool Begin()
    {
        var isUnfinished = unfinished.ExistsAsFile();
        unfinished.SafeDeleteFile();
        if (ModPathHelper.AllModNamesRuntime.Count == 0)
            return true;
        if (!isUnfinished)
        {
            unfinished.SafeWriteAllText("");
            return true;
        }
        ModFacade4App.IncludedMods = [];
        logger.Error("上次加载MOD后没能启动，这次不加载。");
        return false;
    }

    /// <summary>The game has started, or the player didn't want to wait for it.</summary>
    public static void Passed()
    {
        if (!hasFailed)
            unfinished.SafeDeleteFile();
    }

    /// <returns>Whether the mods may have been the reason.</returns>
    public static bool Failed() => hasFailed = unfinished.ExistsAsFile();
}
