/*
 * Keeps a list of logic systems and forwards the engine's start, update, late update, pause and
 * destroy callbacks to them in the order they were added. AddLogicSys admits a system once its
 * OnInit succeeds, and Tell is the common loop behind the callbacks. BaseLogicSys offers a shared
 * static instance and empty callbacks, so a system overrides just what it needs.
 */
namespace K7Engine;

/// <summary>Passes the engine's frames on to systems that are no components.</summary>
public sealed class EngineCore : EngineSingleton<EngineCore>
{
    private static readonly IKXLogger _logger = KXLogManager.GetLogger("EngineCore");

    private readonly List<ILogicSys> m_LogicMgrList = [];

    public bool AddLogicSys(ILogicSys sys)
    {
        if (ContainLogicSys(sys))
        {
            _logger.Info($"Repeat add logic system: {sys.GetType().Name}");
            return false;
        }
        // OnInit runs before the system is listed, so it gets no callbacks from here until it has
        // succeeded.
        if (!sys.OnInit())
        {
            _logger.Info($" Init failed {sys.GetType().Name}");
            return false;
        }
        m_LogicMgrList.Add(sys);
        return true;
    }

    public void RemoveLogicSys(ILogicSys sys)
    {
        if (!ContainLogicSys(sys))
            return;
        _logger.Info($"Remove logic system: {sys.GetType().Name}");
        // Still listed during its OnDestroy, so ContainLogicSys answers true there.
        sys.OnDestroy();
        m_LogicMgrList.Remove(sys);
    }

    public bool ContainLogicSys(ILogicSys sys) => m_LogicMgrList.Contains(sys);

    public void SetTargetFrameRate(int framesPerSecond) => Time.TargetFrameRate = framesPerSecond;

    /// <summary>For tools that draw over the game.</summary>
    public void OnDrawDebug() => Tell(static sys => sys.OnDrawDebug());

    /// <summary>
    /// A system added after this has run gets no OnStart, so setup that it can't do without belongs
    /// in OnInit.
    /// </summary>
    protected override void OnStart() => Tell(static sys => sys.OnStart());
    protected override void OnUpdate() => Tell(static sys => sys.OnUpdate());
    protected override void OnLateUpdate() => Tell(static sys => sys.OnLateTick());

    protected override void OnAppPause(bool paused) => Tell(paused ? static sys => sys.OnPause() : static sys => sys.OnResume());

    protected override void OnDestroyed()
    {
        // Systems are told before the list is cleared, as Tell walks that same list.
        Tell(static sys => sys.OnDestroy());
        m_LogicMgrList.Clear();
        base.OnDestroyed();
    }

    /// <summary>What is added meanwhile waits for the next time.</summary>
    private void Tell(Action<ILogicSys> what)
    {
        // The test against the live count keeps the index from running past the end when a system
        // is removed during the loop.
        var count = m_LogicMgrList.Count;
        for (var i = 0; i < count && i < m_LogicMgrList.Count; i++)
            what(m_LogicMgrList[i]);
    }
}

/// <summary>Something that <see cref="EngineCore"/> drives.</summary>
public interface ILogicSys
{
    /// <summary>False keeps it out.</summary>
    bool OnInit();

    void OnDestroy();

    /// <summary>Before the core's first frame, for those that it has by then.</summary>
    void OnStart();

    void OnUpdate();
    void OnLateTick();
    void OnPause();
    void OnResume();
    void OnDrawDebug();
}

public abstract class BaseLogicSys<T> : ILogicSys where T : BaseLogicSys<T>, new()
{
    private static T? m_Instance;

    /// <summary>
    /// The first read makes the object but does not add it to EngineCore; that takes AddLogicSys.
    /// </summary>
    public static T Instance => m_Instance ??= new();
    public static bool HasInstance => m_Instance is not null;

    public virtual bool OnInit()
    {
        // An object made with new rather than through Instance becomes the shared one here, unless
        // there is one already.
        m_Instance ??= (T)this;
        return true;
    }

    public virtual void OnStart() { }
    public virtual void OnUpdate() { }
    public virtual void OnLateTick() { }
    public virtual void OnDestroy() { }
    public virtual void OnPause() { }
    public virtual void OnResume() { }
    public virtual void OnDrawDebug() { }
    public virtual void OnMapChanged() { }
}
