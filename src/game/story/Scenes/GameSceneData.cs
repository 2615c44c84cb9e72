namespace Scripts.GameMap;

/// <summary>What a map would keep on this machine. Nothing is kept there: the game host remembers.</summary>
public sealed class GameSceneData(string sceneId, Dictionary<string, string> things)
{
    public string _sceneId { get; } = sceneId;

    /// <summary>Each thing's text by its id.</summary>
    public IReadOnlyDictionary<string, string> kvs { get; } = things;

    public static string GetFileName(string sceneId) => "scenedata_" + sceneId + ".savedata";

    public string GetSaveContent() => Solo<IKXDefaultJson>.One!.ToJson(kvs);

    public void Save()
    {
    }

    public static void Load(string sceneId)
    {
    }

    public static void Clear(string sceneId)
    {
    }
}
