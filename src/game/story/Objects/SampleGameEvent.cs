namespace Scripts.GameMap;

/// <summary>
/// Somebody to talk to, a thing to look at, a place where something happens. What that is says a graph, or a few lines of Lua:
/// once when the map is there, and each time the player starts it.
/// </summary>
public sealed class SampleGameEvent : Component, IGameEvent
{
    private const string Layer = "GameEvent";

    public SampleGameEventTriggerType m_TriggerType;
    public string ButtonText = "交互";

    /// <summary>A whole script, for events that have neither graph nor lines of their own.</summary>
    public TextAsset? m_LuaAsset;

    /// <summary>Scripts read it as "para".</summary>
    public string m_Paras = "";
    public string m_LuaTriggerContent = "";
    public string m_LuaLoadContent = "";

    /// <summary>The event is where this is.</summary>
    public Transform? followTarget;
    public K7NodeGraph? m_NodeGraph;

    protected override void OnWake()
    {
        Owner.Layer = Layer;
        if (Get<Collider>() is null)
            Owner.Add<BoxCollider>().IsTrigger = true;
    }

    protected override void OnStart()
    {
        if (followTarget?.Owner.IsStatic == true)
            Transform.Position = followTarget.Position;
    }

    protected override void OnUpdate()
    {
        if (followTarget?.Owner is { IsStatic: false } followed && !followed.IsGone())
            Transform.Position = followTarget.Position;
    }

    public GameEventInteraction GetInteraction() => new(ButtonText, m_TriggerType == SampleGameEventTriggerType.Enter);

    public string GetObjectName() => Name;

    public void OnTrigger() => UITask.RunAndLogError(() => Execute(triggerOrLoad: true));

    /// <summary>Begins what happens here, and doesn't wait for its end.</summary>
    /// <param name="triggerOrLoad">The player started it; else the map has been loaded.</param>
    /// <returns>False when it couldn't begin.</returns>
    public Task<bool> Execute(bool triggerOrLoad)
    {
        try
        {
            if (!PlayNodeGraph(triggerOrLoad, OnFinish) && Script(triggerOrLoad) is { } script)
            {
                var context = new LuaContext { currentEnv = this, paras = m_Paras, luaFile = m_LuaAsset?.Name };
                LuaExecutor.ExecuteLuaString(script, context, OnFinish, triggerOrLoad);
            }
            return Task.FromResult(true);
        }
        catch (Exception e)
        {
            Mini.Error(e.ToString());
            return Task.FromResult(false);
        }
    }

    /// <summary>False when there is no graph.</summary>
    public bool PlayNodeGraph(bool triggerOrLoad, Action? onFinishCallback)
    {
        if (GetNodeGraph() is not { } graph)
            return false;
        UITask.RunAndLogError(async () =>
        {
            await graph.Run(triggerOrLoad ? K7NodeGraph.K7NodeStartType.OnTrigger : K7NodeGraph.K7NodeStartType.OnLoad);
            onFinishCallback?.Invoke();
        });
        return true;
    }

    public K7NodeGraph? GetNodeGraph() => Get<K7SceneGraph>()?.graph ?? m_NodeGraph;

    public void OnFinish()
    {
    }

    private string? Script(bool triggerOrLoad)
    {
        if (m_LuaTriggerContent.Length + m_LuaLoadContent.Length == 0)
            return m_LuaAsset?.Text;
        // What runs stands first, on the lines that its author sees.
        var (trigger, load) = ($"function on_trigger() {m_LuaTriggerContent}\nend\n", $"function on_load() {m_LuaLoadContent}\nend\n");
        return triggerOrLoad ? trigger + load : load + trigger;
    }
}

public enum SampleGameEventTriggerType
{
    /// <summary>Shown as a button.</summary>
    Clicked = 0,

    /// <summary>Begins as soon as the player sees it.</summary>
    Enter = 1,
}

/// <summary>Something on a map that the player can start.</summary>
public interface IGameEvent
{
    void OnTrigger();
    GameEventInteraction GetInteraction();

    /// <summary>Stands on its button.</summary>
    string GetObjectName();
}

/// <param name="IsAutoTrigger">It starts as soon as the player sees it.</param>
public readonly record struct GameEventInteraction(string ButtonText, bool IsAutoTrigger);
