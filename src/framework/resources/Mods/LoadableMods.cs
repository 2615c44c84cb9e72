namespace Corvane.ResourceManager;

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
