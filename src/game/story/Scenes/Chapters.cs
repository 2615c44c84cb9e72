namespace Scripts.GameMap;

public sealed class StoryChaptersSetting : Asset
{
    public List<GameChapterAsset> Chapters = [];
}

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

/// <summary>What a map looks like at one time of the day.</summary>
public sealed class GameSceneDayNightAsset : Asset
{
    public Sprite? skybox;
    public Color lightColor = Color.White;

    /// <summary>What far things fade into.</summary>
    public Color mistColor = Color.White;

    /// <summary>Lights the map that is open.</summary>
    public void Apply()
    {
        var scenes = World.Current.Scenes;
        if (scenes.Find("Directional Light")?.Get<Light>() is { } light)
            light.Color = lightColor;
        if (skybox is not null && scenes.First<Sky>() is { } sky)
            sky.Sprite = skybox;
        scenes.First<Mist>()?.Color = mistColor;
    }
}

/// <summary>What every map needs.</summary>
public sealed class GlobalAssetConfig : Asset
{
    public const string GLOBAL_ASSET_CONFIG_PATH = "Assets/BuildSource/Configs/GlobalAssetConfig.asset";

    private static GlobalAssetConfig? instance;

    public SceneObject? m_DefaultSceneLoader;

    public static GlobalAssetConfig? Instance
    {
        get
        {
            if (!instance.IsGone())
                return instance;
            instance = World.Current.Assets.Get<GlobalAssetConfig>(GLOBAL_ASSET_CONFIG_PATH);
            if (instance is null)
                Mini.Error("加载错误!找不到全局资产配置文件,path=" + GLOBAL_ASSET_CONFIG_PATH);
            return instance;
        }
    }
}

public sealed class AVGStoryAsset : Asset
{
    public string ShowName = "";
}
