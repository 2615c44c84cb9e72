/*
 * Finds and loads the sets of flags, which lie in one folder: a global set, and a folder for each
 * chapter with its own set and those of its scenes. Init lists chapters and scenes from the disk,
 * loads their sets as assets and keeps them in static properties. GlobalStoryKeyCtrl stands apart
 * from Init and holds a copy of a set with a path of its own.
 */
namespace Scripts.GameMap;

/// <summary>Where the sets of flags are.</summary>
public static class FlagSetCtrl
{
    public const string Path = "Assets/BuildSource/StoryFlagSet";

    private static readonly IKXLogger _Logger = KXLogManager.GetLogger(nameof(FlagSetCtrl));

    // What Init found.

    public static StoryFlagSet? GLobalSet { get; private set; }
    public static Dictionary<string, StoryFlagSet> ChapterSets { get; } = [];
    public static Dictionary<string, Dictionary<string, StoryFlagSet>> SceneSets { get; } = [];
    public static bool IsInit { get; private set; }

    public static string GlobalSetFile => Path + "/GlobalFlagSet.asset";
    public static string ChapterDir(string chapter) => $"{Path}/{chapter}";
    public static string ChapterSetFile(string chapter) => $"{ChapterDir(chapter)}/chapter_{chapter}.asset";
    public static string SceneSetFile(string chapter, string scene) => $"{ChapterDir(chapter)}/scene_{scene}.asset";

    // For authors, whose folder of content is the current one. A player has none.

    public static List<string> GetAllChapters()
    {
        _Logger.Info("current dir: " + Directory.GetCurrentDirectory());
        // Keeps only the last part of each path, which serves as the chapter's name.
        // System.IO.Path is written in full because Path is the constant here.
        return Directory.Exists(Path) ? Told([.. Directory.GetDirectories(Path).Select(folder => System.IO.Path.GetFileName(folder))]) : [];
    }

    public static List<string> GetAllScenes(string chapter)
    {
        const string Start = "scene_";
        // From "scene_park.asset" the extension goes first, then the 6 characters of Start, which
        // leaves "park"; SceneSetFile puts both back.
        return Directory.Exists(ChapterDir(chapter))
            ? Told([.. Directory.GetFiles(ChapterDir(chapter), Start + "*.asset").Select(file => System.IO.Path.GetFileNameWithoutExtension(file)[Start.Length..])])
            : [];
    }

    /// <summary>
    /// Nothing is cleared first: a second call replaces what it finds again and leaves other
    /// chapters as they were.
    /// </summary>
    public static void Init()
    {
        GLobalSet = World.Current.Assets.Get<StoryFlagSet>(GlobalSetFile);
        foreach (var chapter in GetAllChapters())
        {
            // A chapter without a set of its own is missing from ChapterSets, but still gets an
            // entry in SceneSets, empty if no scene has a set.
            if (World.Current.Assets.Get<StoryFlagSet>(ChapterSetFile(chapter)) is { } set)
                ChapterSets[chapter] = set;
            var scenes = SceneSets[chapter] = [];
            foreach (var scene in GetAllScenes(chapter))
            {
                if (World.Current.Assets.Get<StoryFlagSet>(SceneSetFile(chapter, scene)) is { } flags)
                    scenes[scene] = flags;
            }
        }
        IsInit = true;
    }

    private static List<string> Told(List<string> names)
    {
        _Logger.Info(string.Join(", ", names));
        return names;
    }
}

/// <summary>The flags of the whole story as authors left them: what graphs change doesn't reach this copy.</summary>
public static class GlobalStoryKeyCtrl
{
    public const string path = FlagSetCtrl.Path + "/StoryFlagSet.asset";

    /// <summary>
    /// Loaded once, when the class is first used, so World.Current must have its assets by then.
    /// Null if there is no such asset.
    /// </summary>
    public static StoryFlagSet? Flags { get; } = World.Current.Assets.Get<StoryFlagSet>(path)?.Copy();
}
