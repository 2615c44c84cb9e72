namespace Scripts.GameMap;

/// <summary>A map of a chapter. Both this asset and <see cref="SceneName"/> are called like the scene.</summary>
public sealed class K7GameChapterSceneAsset : Asset
{
    [NotAuthored]
    public K7GameChapterAsset? ChapterAsset;
    [NamedIn("*/Story/*", "Name")] public string ChapterName = "";
    public Sprite? PreviewImage;

    // Where it lies on the chapter's picture.

    public float X;
    public float Y;
    [NamedIn("*/Maps/*")] public string SceneName = "";
    public KeyBindingAsset? SceneBindingKeys;
    public StoryFlagSet? SceneFlags;

    /// <summary>The key of the scene.</summary>
    [NamedIn("asset")] public string SceneAsset = "";
    public GameSceneDayNightAsset? DayScene;
    public GameSceneDayNightAsset? NightScene;

    /// <inheritdoc cref="GameSceneDayNightAsset.Apply"/>
    public void Set(bool night) => (night ? NightScene : DayScene)?.Apply();
}
