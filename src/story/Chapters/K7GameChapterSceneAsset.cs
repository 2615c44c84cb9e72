namespace Scripts.GameMap;

/// <summary>A map of a chapter. Both this asset and <see cref="SceneName"/> are called like the scene.</summary>
public sealed class K7GameChapterSceneAsset : Asset
{
    [NotAuthored]
    public K7GameChapterAsset? ChapterAsset;
    public string ChapterName = "";
    public Sprite? PreviewImage;

    // Where it lies on the chapter's picture.

    public float X;
    public float Y;
    public string SceneName = "";
    public KeyBindingAsset? SceneBindingKeys;
    public StoryFlagSet? SceneFlags;

    /// <summary>The key of the scene.</summary>
    public string SceneAsset = "";
    public GameSceneDayNightAsset? DayScene;
    public GameSceneDayNightAsset? NightScene;

    /// <inheritdoc cref="GameSceneDayNightAsset.Apply"/>
    public void Set(bool night) => (night ? NightScene : DayScene)?.Apply();
}
