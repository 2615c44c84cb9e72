namespace Scripts.GameMap;

/// <summary>The maps among which a player can choose, on one picture.</summary>
public sealed class GameChapterAsset : Asset
{
    /// <summary>What players read. Files and flags know the chapter by the asset's own name.</summary>
    public new string Name = "";
    public Sprite? BackgroundSprite;

    /// <summary>The folder of the scenes, without a slash at its end.</summary>
    public string path = "";
    public List<GameChapterSceneAsset> ChapterScenes = [];
}
