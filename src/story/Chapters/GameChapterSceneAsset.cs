namespace Scripts.GameMap;

/// <summary>A map that a player can choose.</summary>
public sealed class GameChapterSceneAsset : Asset
{
    public Sprite? PreviewImage;

    // Where it lies on the chapter's picture, in its pixels from the top left.

    public float X;
    public float Y;

    /// <summary>The scene's file in the chapter's folder. The game host knows it by that name too.</summary>
    [NamedIn("*/Maps/*")] public string ScenePath = "";
    public KeyBindingAsset? SceneBindingAsset;

    /// <summary>The key of the scene.</summary>
    [NamedIn("asset")] public string SceneAsset = "";
    public GameSceneDayNightAsset? DayScene;
    public GameSceneDayNightAsset? NightScene;

    /// <inheritdoc cref="GameSceneDayNightAsset.Apply"/>
    public void Set(bool night) => (night ? NightScene : DayScene)?.Apply();
}
