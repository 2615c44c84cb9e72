namespace Scripts.GameMap;

/// <summary>Where the sets of flags are.</summary>
public static class FlagSetCtrl
{
    public const string Path = "Assets/BuildSource/StoryFlagSet";

    public static string GlobalSetFile => Path + "/GlobalFlagSet.asset";
    public static string ChapterDir(string chapter) => $"{Path}/{chapter}";
    public static string ChapterSetFile(string chapter) => $"{ChapterDir(chapter)}/chapter_{chapter}.asset";
    public static string SceneSetFile(string chapter, string scene) => $"{ChapterDir(chapter)}/scene_{scene}.asset";
}
