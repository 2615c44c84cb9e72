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

    /// <summary>What the story has to remember before there is a way: 山道, which is 换岗 by then. Without it the map is open from the start.</summary>
    [NamedIn("Host/story.yaml", "Root/")] public string OpenField = "";

    /// <inheritdoc cref="OpenField"/>
    public string OpenValue = "";

    public KeyBindingAsset? SceneBindingAsset;

    /// <summary>The key of the scene.</summary>
    [NamedIn("asset")] public string SceneAsset = "";
    public GameSceneDayNightAsset? DayScene;
    public GameSceneDayNightAsset? NightScene;

    public bool IsOpen(GameData player) => OpenField.Length == 0 || player.RpgData.GetDomainParas().GetString(OpenField) == OpenValue;

    /// <inheritdoc cref="GameSceneDayNightAsset.Apply"/>
    public void Set(bool night) => (night ? NightScene : DayScene)?.Apply();
}
