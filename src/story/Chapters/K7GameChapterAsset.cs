namespace Scripts.GameMap;

/// <summary>A chapter of the story: its maps, and what their graphs share. Its flags are kept under its name.</summary>
public sealed class K7GameChapterAsset : Asset
{
    public Sprite? BackgroundSprite;

    /// <summary>The folder of its scenes.</summary>
    public string Path = "";
    public List<K7GameChapterSceneAsset> ChapterScenes = [];
    public KeyBindingAsset? ChapterKeys;
    public StoryFlagSet? ChapterFlags;
}
