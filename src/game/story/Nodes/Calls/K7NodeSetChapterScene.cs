namespace Scripts.GameMap.EventsGraph;

/// <summary>Gives the names of a chapter and a scene to other nodes.</summary>
[OutPort("OutChapterName", "OutSceneName")]
public sealed class K7NodeSetChapterScene : Node
{
    private static string _lastChapterName = "";
    private static string _lastSceneName = "";

    public string ChapterName = _lastChapterName;
    public string SceneName = _lastSceneName;

    public override object? GetValue(Port output) => string.IsNullOrEmpty(ChapterName) ? null : output.Name switch
    {
        "OutChapterName" => ChapterName,
        "OutSceneName" => SceneName,
        _ => null,
    };

    // What authors can choose from. The next node begins with what was chosen last.

    public static List<string> GetChapters() => FlagSetCtrl.GetAllChapters();

    public List<string> GetScenes()
    {
        (_lastChapterName, _lastSceneName) = (ChapterName, SceneName);
        return FlagSetCtrl.GetAllScenes(ChapterName);
    }
}
