using MLib.Files;

namespace Corvane.ResourceManager;

/// <summary>
/// A game with mods that was held up, or ended before its time, is followed by one without them. When they have held up two, they stay
/// off until others are there.
/// </summary>
public static class ModsAtStart
{
    /// <summary>Is there as long as a game with mods runs.</summary>
    private static readonly string file = KXAppEngine.InTemp("StartsWithMods");

    /// <summary>Has a line for each game that was held up since one ended as it should: the mods that it had.</summary>
    private static readonly string heldUp = KXAppEngine.InTemp("HeldUpByMods");

    private static readonly IKXLogger logger = KXLogManager.GetLogger("Mods");

    /// <summary>Whether this game has mods that may hold it up.</summary>
    public static bool HasMods { get; private set; }

    /// <summary>It is on its way to the title, or from there to the lobby.</summary>
    public static bool IsLoading { get; set; }

    /// <summary>Before the first of them is read.</summary>
    /// <returns>What to tell the player when this game does without them.</returns>
    public static string? Begin()
    {
        // Whoever plays when the power fails can't blame his mods.
        var hasFailed = file.ExistsAsFile() && File.GetLastWriteTimeUtc(file) > MachineStart;
        file.SafeDeleteFile();
        (HasMods, IsLoading) = (false, true);
        var mods = Mods;
        if (mods.Length == 0)
        {
            heldUp.SafeDeleteFile();
            return null;
        }
        var reason = heldUp.SafeReadAllText()?.Split('\n').Count(line => line == mods) > 1 ? "两次卡住游戏，换掉前停用"
            : hasFailed ? "上次游戏中断，这次停用"
            : null;
        if (reason is null)
        {
            HasMods = true;
            file.SafeWriteAllText("");
            return null;
        }
        ModFacade4App.IncludedMods = [];
        logger.Error("MOD{0}。", reason);
        return reason;
    }

    /// <summary>They leave it no way on, and it will be ended.</summary>
    public static void HeldUp() => File.AppendAllText(heldUp, Mods + '\n');

    /// <summary>The game ends as it should. Who closes it while it loads may have waited long enough.</summary>
    public static void Left()
    {
        if (HasMods && !IsLoading)
        {
            file.SafeDeleteFile();
            heldUp.SafeDeleteFile();
        }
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

    private static string Mods => string.Join(' ', ModPathHelper.AllModNamesRuntime);

    private static DateTime MachineStart => DateTime.UtcNow.AddMilliseconds(-Environment.TickCount64);
}

/// <summary>
/// Finds the mods that the game can start with. One that can't be opened is left out, with those that need it; the log says why.
/// </summary>
internal static class LoadableMods
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger("Mods");

    /// <summary>Their names in lower case, in the same order.</summary>
    public static List<string> Of(IEnumerable<string> modNames) => [.. Find(modNames).Select(static one => one.ModName)];

    /// <summary>Each behind those that it needs.</summary>
    public static List<string> InOrder(IEnumerable<string> modNames) => RequiresInfo.Order(Find(modNames));

    private static List<RequiresInfo> Find(IEnumerable<string> modNames)
    {
        var opened = modNames.Distinct(StringComparer.OrdinalIgnoreCase).Select(name => Try(name, () => Open(name))).OfType<RequiresInfo>().ToList();
        var byName = opened.ToDictionary(static one => one.ModName, StringComparer.Ordinal);
        return [.. opened.Where(mod => Try(mod.ModName, () => RequireFinder.FindAllRequires(byName, mod, [])) is not null)];
    }

    /// <summary>Reads everything of a mod that the loader will ask for when it starts.</summary>
    private static RequiresInfo Open(string name)
    {
        var agent = new ModAgent(name);
        // What links lead to isn't the author's to give.
        if (new DirectoryInfo(agent.Root).EnumerateFileSystemInfos("*", SearchOption.AllDirectories).FirstOrDefault(static one => one.LinkTarget is not null) is { } link)
            throw new InvalidDataException($"[{link.FullName}]是链接");
        agent.TryLoadResourceIndex();
        new OverrideDict().LoadSingle(agent);
        return agent.Requires;
    }

    private static T? Try<T>(string name, Func<T> work) where T : class
    {
        try
        {
            return work();
        }
        catch (Exception e)
        {
            logger.Error("Mod[{0}]无法加载，已跳过。{1}", name, e.Message);
            return null;
        }
    }
}
