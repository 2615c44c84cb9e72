namespace Scripts.GameMap;

/// <summary>A chapter of the story: its maps, and what their graphs share.</summary>
public sealed class K7GameChapterAsset : Asset
{
    /// <summary>What players read. Files and flags know the chapter by the asset's own name.</summary>
    public new string Name = "";
    public Sprite? BackgroundSprite;

    /// <summary>The folder of its scenes.</summary>
    public string Path = "";
    public List<K7GameChapterSceneAsset> ChapterScenes = [];
    public KeyBindingAsset? ChapterKeys;
    public StoryFlagSet? ChapterFlags;

    /// <summary>For editors that have a button for it. Authors write the scenes into the chapter's file.</summary>
    public void AddChapterScene() { }
}
