using RV58.Bean;
using Scripts.GameMap.SavableComponent;

namespace Scripts.GameMap;

/// <summary>The life of one map: the way in, what happens when it is there, and the way out.</summary>
public sealed class K7SceneLoader : Component
{
    private static Action? _quitCallback;
    private static Action? _onLoadSuccessCallback;

    private K7GameSceneConfig? _sceneConfig;
    private bool _quitFlag;

    public static GameHostApi? _server => GameHostApiCtrl.Current;

    public string SceneId => _sceneConfig?.SceneId ?? "";
    public K7ScenePlayer? m_Player => _sceneConfig?.m_Player;
    public bool IsAutoTest => _sceneConfig?.IsAutoTest == true;
    public string AutoTestAccount => _sceneConfig?.AutoTestAccount ?? "";

    /// <summary>Takes the player to the map where his story stands. When that is gone, he begins at the first of its chapter, or of all.</summary>
    /// <param name="quitCallback">Where he goes when he leaves it, or a map that he reached from there.</param>
    /// <returns>False when he stays where he is.</returns>
    public static async Task<bool> LoadScene(Action? onLoadSuccessCallback, Action? quitCallback)
    {
        if (_server is not { } server || !server.IsConnected())
        {
            Mini.Error("错误：还没有登录就调用了加载场景！");
            return false;
        }
        (_quitCallback, _onLoadSuccessCallback) = (quitCallback, onLoadSuccessCallback);
        if (server.Root?.RpgData is not { CurrentScene: { } scene } story)
        {
            Mini.Error("错误：没有初始化剧本就调用了K7SceneLoader.LoadScene");
            return false;
        }
        if (ConfigTable.Get<RpgSceneBean>(scene.Key ?? "")?.assetPath is { } path && await MapScenes.Open(path) is not null)
            return true;
        // It came with a mod, or was taken out of the game.
        Mini.Error("错误：找不到场景场景" + scene.Key);
        var chapter = ConfigTable.Get<RpgChapterBean>(story.CurrentChapter?.Key ?? "");
        foreach (var first in ConfigTable.GetAll<RpgChapterBean>().Prepend(chapter).Select(one => one?.GetStartScene()))
        {
            if (first?.assetPath is null || first.id == scene.Key || await MapScenes.Open(first.assetPath) is not { } map)
                continue;
            await MapScenes.Remember(map);
            return true;
        }
        return false;
    }

    /// <summary>For callers who load the scene themselves.</summary>
    public static void LoadSceneOld(Action? onLoadSuccessCallback, Action? quitCallback)
    {
        if (_server is null)
            Mini.Error("错误：还没有登录就调用了加载场景！");
        else
            (_quitCallback, _onLoadSuccessCallback) = (quitCallback, onLoadSuccessCallback);
    }

    /// <summary>Everything that follows the player learns who that is.</summary>
    public void ReloadScene(K7GameSceneConfig sceneConfig)
    {
        _sceneConfig = sceneConfig;
        foreach (var follower in Owner.GetInterfacesInChildren<ISetPlayer>())
            follower.SetPlayer(m_Player);
    }

    protected override async void OnStart()
    {
        try
        {
            foreach (var happening in Scenes.All<SampleGameEvent>())
                await happening.Execute(triggerOrLoad: false);
            _onLoadSuccessCallback?.Invoke();
        }
        catch (Exception e)
        {
            Mini.Error(e.ToString());
        }
    }

    protected override void OnUpdate()
    {
        if (!_quitFlag)
            return;
        _quitFlag = false;
        _quitCallback?.Invoke();
    }

    /// <summary>Tells the game host where the player is.</summary>
    public async Task DoCommit()
    {
        if (_server is not { } server)
        {
            Mini.Warn("还没有登录，无法调用提交数据");
            return;
        }
        var places = Texts(Scenes.All<K7ScenePlayer>().Select(player => player.Get<SavableTransform>()).OfType<SavableTransform>());
        await server.UpdateGameMapInfo(Scenes.Active.Name, Solo<IKXDefaultJson>.One!.ToJson(places));
    }

    public void BeginDoCommit() => UITask.RunAndLogError(DoCommit);

    /// <summary>In the next frame the player is where he came from.</summary>
    public void Quit() => _quitFlag = true;

    public void DoSave()
    {
        if (!HasId())
            return;
        var save = GenerateSave();
        save.Save();
        Mini.Success("存档成功, obj count = {0}", save.kvs.Count);
    }

    public void DoLoad()
    {
        if (!HasId())
            return;
        GameSceneData.Load(SceneId);
        Mini.Success("读档成功");
        Popinfo("读档成功");
    }

    public GameSceneData GenerateSave() => new(SceneId, Texts(Scenes.All<SavableTransform>()));

    /// <summary>Gives the things of this map what the game host remembers of them.</summary>
    public void LoadFromServer()
    {
        if (_server?.Root?.CurrentGameMap is not { } map || map.MapKey != Scenes.Active.Name)
            return;
        foreach (var thing in Scenes.All<SavableTransform>())
        {
            if (map.Transforms.TryGetValue(thing.Uuid, out var place) && place is not null)
                thing.Bind(place);
        }
    }

    public void Popinfo(string info) => Scenes.First<PopInfoPanel>()?.DisplayPopInfo(info);

    private static Dictionary<string, string> Texts(IEnumerable<SavableTransform> things)
    {
        var texts = new Dictionary<string, string>();
        foreach (var thing in things)
            texts[thing.Uuid] = SavableTransform.GenerateSubmit();
        return texts;
    }

    private bool HasId()
    {
        if (!string.IsNullOrEmpty(SceneId))
            return true;
        Mini.Error("没有配置SceneId，无法保存和读取!");
        return false;
    }
}
