using RV58;

namespace Scripts.GameMap.EventsGraph;

public sealed class K7NodeLoadMap : LoadMapNode
{
    public GameChapterSceneAsset? NextScene;

    protected override (Asset? Map, string? Scene) Next => (NextScene, NextScene?.SceneAsset);
}

public sealed class K7NodeLoadMapV2 : LoadMapNode
{
    public K7GameChapterSceneAsset? NextScene;

    protected override (Asset? Map, string? Scene) Next => (NextScene, NextScene?.SceneAsset);
}

/// <summary>Leads to another map, in the next frame.</summary>
public abstract class LoadMapNode : K7SimpleNode
{
    /// <summary>For authors.</summary>
    public string NodeName = "";

    /// <summary>The map's asset, and the scene that it names.</summary>
    protected abstract (Asset? Map, string? Scene) Next { get; }

    protected internal override Task DoExecute()
    {
        var (map, scene) = Next;
        if (string.IsNullOrEmpty(scene))
            EngineConsole.Error("错误，没有配置场景资产：" + map?.Name);
        else
            UITask.RunAndLogError(() => Load(scene));
        return Task.CompletedTask;
    }

    private static async Task Load(string scene)
    {
        await Frame.Next();
        if (await MapScenes.Open(scene) is { } map)
            await MapScenes.Remember(map);
    }
}

/// <summary>Makes it day or night.</summary>
public sealed class K7NodeChangeLight : K7SimpleNode
{
    /// <summary>For authors.</summary>
    public string NodeName = "";
    public bool isDayLight;

    protected internal override Task DoExecute()
    {
        if (isDayLight)
            K7GameSceneConfig.SetDayLight();
        else
            K7GameSceneConfig.SetNightLight();
        return Task.CompletedTask;
    }
}

/// <summary>Adds a part to the map. Its root says by a <see cref="BindingOverride"/> which names mean its own objects.</summary>
public sealed class K7NodeDynObj : K7SimpleNode
{
    public SceneObject? Prefab;

    protected internal override Task DoExecute()
    {
        var part = (Prefab ?? throw new InvalidOperationException("没有配置动态物体集合")).Instantiate();
        part.Active = true;
        return Task.CompletedTask;
    }
}

/// <summary>Takes away a part that <see cref="K7NodeDynObj"/> added.</summary>
public sealed class K7NodeClearDynObj : K7SimpleNode
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger(nameof(K7NodeClearDynObj));

    public SceneObject? Prefab;

    protected internal override Task DoExecute()
    {
        var scenes = World.Current.Scenes;
        var parts = scenes.All<BindingOverride>();
        if (parts.Count == 0)
            logger.Error("没有找到任何动态物体集合");
        else if (parts.Find(part => IsCopy(part.Owner))?.Owner is { } copy)
        {
            logger.Info("删除动态物体集合：{0}：{1}", Prefab!.Name, copy.Name);
            copy.Destroy();
            scenes.First<EventTriggerPanelUI>()?.RemoveAll();
        }
        return Task.CompletedTask;
    }

    private bool IsCopy(SceneObject thing) =>
        Prefab is not null && thing.Name == Prefab.Name + "(Clone)"
        && thing.Transform.Children.Select(child => child.Owner.Name).SequenceEqual(Prefab.Transform.Children.Select(child => child.Owner.Name));
}

public sealed class K7NodePlayBGM : SoundNode
{
    public AudioClip? bgm;

    /// <summary>Seconds.</summary>
    public float fadeTime;

    protected override void Play(AudioManager audio)
    {
        if (bgm is not null)
            audio.PlayBGM(bgm, fadeTime, recordBGM: false);
    }
}

public sealed class K7NodeStopBGM : SoundNode
{
    /// <summary>Seconds.</summary>
    public float fadeTime;

    protected override void Play(AudioManager audio) => audio.StopBGM(fadeTime);
}

public sealed class K7NodePlayEffect : SoundNode
{
    public AudioClip? effect;

    protected override void Play(AudioManager audio)
    {
        if (effect is not null)
            audio.PlayEffect(effect);
    }
}

/// <summary>Has something played, and goes on at once.</summary>
public abstract class SoundNode : K7SimpleNode
{
    /// <summary>For authors.</summary>
    public string NodeName = "";

    protected internal override Task DoExecute()
    {
        if (AudioManager.Instance is { } audio)
            Play(audio);
        return Task.CompletedTask;
    }

    protected abstract void Play(AudioManager audio);
}

/// <summary>Has the game host remember how far the story is, and shows what it gave for that. The graph waits until the player has seen it.</summary>
public sealed class K7NodeServerScript : K7SimpleNode
{
    /// <summary>What the host calls this step.</summary>
    [NamedIn("Host/story.yaml", "id")]
    public string scriptPath = "";

    protected internal override async Task DoExecute()
    {
        if (GameHostApiCtrl.Current is not { } host)
            EngineConsole.Error("错误：未连接服务器的情况下调用了服务端脚本！id = " + scriptPath);
        else if (await host.ExecuteServerStory(Graph.Name, scriptPath) is { Code: ServerCode.OK } step)
            await UITools.ShowBonusPanelAsync(BonusHelper.ConvertToShowInfoList(step.Items ?? []));
        else
            EngineConsole.Error($"主机没有记下“{scriptPath}”：没有这一步");
    }
}
