namespace Scripts.GameMap;

/// <summary>What makes a scene a map: its chapter, who the player is, and how it is lit. It brings the map to life.</summary>
public sealed class K7GameSceneConfig : Component
{
    private const string DebugLua = "debug_lua";

    // For tests of maps that run by themselves.

    public bool IsAutoTest;
    public string AutoTestAccount = "";

    public K7GameChapterAsset? m_ChapterConfigNew;
    public GameChapterAsset? m_ChapterConfig;

    /// <summary>The scene's name, unless it is set.</summary>
    public string SceneId = "";

    /// <summary>Whom the player leads.</summary>
    public K7ScenePlayer? m_Player;
    public GameChapterSceneAsset? m_SceneConfig;
    public StoryFlagSet? m_GlobalFlagSet;
    public StoryFlagSet? mChapterFlagSet;
    public StoryFlagSet? mSceneFlagSet;

    /// <summary>For authors who try something.</summary>
    public string m_debugLua = "";

    private K7SceneLoader? _sceneLoader;

    public static K7GameSceneConfig? Current => World.Current.Scenes.Only<K7GameSceneConfig>();

    protected override void OnWake()
    {
        // Before anything here starts.
        Scenes.Loaded += Link;
        m_debugLua = World.Preferences.GetText(DebugLua, m_debugLua);
        if (string.IsNullOrEmpty(SceneId))
            SceneId = (Owner.Scene ?? Scenes.Active).Name;
        m_Player ??= Scenes.First<K7ScenePlayer>();
        if (m_Player is null)
            Mini.Error("错误，没有配置player，并且场景里没有任何一个Player（K7ScenePlayer组件）");
        if (GlobalAssetConfig.Instance?.m_DefaultSceneLoader?.Instantiate() is { } loader)
        {
            loader.Name = "[K7SceneLoader]";
            _sceneLoader = loader.GetBelow<K7SceneLoader>(includeInactive: true);
            _sceneLoader?.Enabled = true;
            _sceneLoader?.ReloadScene(this);
        }
        LuaExecutor.Init();
    }

    protected override void OnDestroyed()
    {
        Scenes.Loaded -= Link;
        if (GameChapterConfig.Instance.currentChapter == m_ChapterConfigNew)
            GameChapterConfig.Instance.currentChapter = null;
    }

    private void Link(Scene scene)
    {
        Scenes.Loaded -= Link;
        MapScenes.Link(m_ChapterConfigNew);
        if (m_SceneConfig is not null)
            SceneSelectPanel.SetSceneConfig(m_SceneConfig);
    }

    /// <summary>Somebody else is the player from now on.</summary>
    public void DoSetPlayer(K7ScenePlayer player)
    {
        m_Player = player;
        Scenes.First<K7SceneLoader>()?.ReloadScene(this);
    }

    /// <summary>The next of all whom he can be.</summary>
    public void DoSwitchPlayer()
    {
        var players = Scenes.All<K7ScenePlayer>();
        if (players.Count > 0)
            DoSetPlayer(players[(players.FindIndex(player => player == m_Player) + 1) % players.Count]);
    }

    public static void SetDayLight() => SceneSelectPanel.CurrentScene?.Set(night: false);
    public static void SetNightLight() => SceneSelectPanel.CurrentScene?.Set(night: true);

    public void ExecuteLua()
    {
        LuaExecutor.DoString("function on_trigger()\r" + m_debugLua + "\rend");
        LuaExecutor.DoString("start_event()");
        World.Preferences.Set(DebugLua, m_debugLua);
        World.Preferences.Save();
    }

    public void ResetLuaEnv()
    {
        LuaExecutor.Reset();
        Mini.Info("lua环境已复位");
        _sceneLoader?.Popinfo("lua环境已复位");
    }

    public void DoSaveButtonClicked()
    {
        if (_sceneLoader is not null)
            UITask.RunAndLogError(_sceneLoader.DoCommit);
    }

    public void DoLoadButtonClicked()
    {
        GameMapBoostSimulator.Load();
        _sceneLoader?.DoLoad();
    }

    public void DoClearButtonClicked() => _sceneLoader?.Quit();
}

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
