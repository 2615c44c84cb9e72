/*
 * Gives plain objects a life cycle driven by EngineCore's frames. The first read of Instance
 * constructs the object, calls OnCreate and registers it with BehaviourSingleSystem, which joins
 * EngineCore when needed. There it waits in a start list until the system's next update, which
 * starts it and moves it to the update list, and to the late list if it asks for that.
 * Unregistering takes it out of the lists, destroys it and clears the static field.
 */
namespace K7Engine;

/// <summary>A plain object of which there is one, made when it is first asked for, that lives with the frames like a component.</summary>
public abstract class BehaviourSingleton<T> : BaseBehaviourSingleton where T : BehaviourSingleton<T>, new()
{
    private static T? sInstance;

    public static T Instance
    {
        get
        {
            if (sInstance is null)
            {
                // Assigned before OnCreate, so code there that reads Instance gets this object and
                // does not make a second.
                sInstance = new();
                sInstance.OnCreate();
                BehaviourSingleSystem.Instance.RegSingleton(sInstance);
            }
            return sInstance;
        }
    }

    public static void RegSingleton(BaseBehaviourSingleton singleton) => BehaviourSingleSystem.Instance.RegSingleton(singleton);

    /// <summary>
    /// Lets the system clear the static field without knowing T.
    /// </summary>
    internal override void Forget() => sInstance = null;
}

/// <summary>See <see cref="BehaviourSingleton{T}"/>.</summary>
public abstract class BaseBehaviourSingleton
{
    public bool IsStart { get; internal set; }

    public virtual void Active() { }

    /// <summary>Once, as soon as it is made.</summary>
    public virtual void OnCreate() { }

    /// <summary>Whether <see cref="LateTick"/> is called.</summary>
    public virtual bool IsHaveLateTick() => false;

    /// <summary>Once, before the first <see cref="Update"/>.</summary>
    public virtual void Start() { }

    public virtual void Update() { }

    /// <summary>After all updates of a frame.</summary>
    public virtual void LateTick() { }

    public virtual void Destroy() { }
    public virtual void OnPause() { }
    public virtual void OnResume() { }
    public virtual void OnDrawDebug() { }

    /// <summary>Drops the destroyed instance: the next read makes another one.</summary>
    internal abstract void Forget();
}

/// <summary>Starts and updates all <see cref="BehaviourSingleton{T}"/>s.</summary>
public sealed class BehaviourSingleSystem : BaseLogicSys<BehaviourSingleSystem>
{
    private static readonly IKXLogger _logger = KXLogManager.GetLogger("BehaviourSingleSystem");

    /// <summary>
    /// A singleton is in m_listInst for as long as it is registered, and in m_listStart until its
    /// Start is called.
    /// </summary>
    private readonly List<BaseBehaviourSingleton> m_listInst = [], m_listStart = [], m_listUpdate = [], m_listLateUpdate = [];

    public void RegSingleton(BaseBehaviourSingleton singleton)
    {
        // Asked at each registration, since a destroyed EngineCore drops its systems and a new one
        // begins without this.
        if (!EngineCore.Instance.ContainLogicSys(this))
            EngineCore.Instance.AddLogicSys(this);
        if (m_listInst.Contains(singleton))
        {
            _logger.Fatal("m_listInst repeated");
            return;
        }
        m_listInst.Add(singleton);
        m_listStart.Add(singleton);
    }

    public void UnRegSingleton(BaseBehaviourSingleton? singleton)
    {
        if (singleton is null)
        {
            _logger.Error("BaseBehaviourSingleton Is Null");
            return;
        }
        if (!m_listInst.Remove(singleton))
            _logger.Fatal("m_listInst not contains inst");
        m_listStart.Remove(singleton);
        m_listUpdate.Remove(singleton);
        m_listLateUpdate.Remove(singleton);
        // Destroy runs before Forget, so that Instance still gives this object during it.
        singleton.Destroy();
        singleton.Forget();
    }

    public override void OnUpdate()
    {
        // Starting one may make others, or fail.
        while (m_listStart is [var singleton, ..])
        {
            // Taken out before Start: if Start throws, the next update goes on with the others,
            // and this one is neither tried again nor updated.
            m_listStart.RemoveAt(0);
            if (singleton.IsStart)
                _logger.Fatal("inst.IsStart should be false");
            singleton.IsStart = true;
            singleton.Start();
            m_listUpdate.Add(singleton);
            // Asked once, here; a later change of the answer has no effect.
            if (singleton.IsHaveLateTick())
                m_listLateUpdate.Add(singleton);
        }
        Tell(m_listUpdate, static singleton => singleton.Update());
    }

    public override void OnLateTick() => Tell(m_listLateUpdate, static singleton => singleton.LateTick());
    /// <summary>
    /// Pause, resume and debug drawing go by m_listInst, so they also reach singletons that have
    /// not started yet.
    /// </summary>
    public override void OnPause() => Tell(m_listInst, static singleton => singleton.OnPause());
    public override void OnResume() => Tell(m_listInst, static singleton => singleton.OnResume());
    public override void OnDrawDebug() => Tell(m_listInst, static singleton => singleton.OnDrawDebug());

    public override void OnDestroy()
    {
        // The last registered goes first, and the count is read anew because Destroy may change
        // the list.
        while (m_listInst.Count > 0)
            UnRegSingleton(m_listInst[^1]);
    }

    private static void Tell(List<BaseBehaviourSingleton> singletons, Action<BaseBehaviourSingleton> what)
    {
        // The count is fixed at the start, so with 3 entries a fourth added meanwhile waits; the
        // second test ends the loop if the list shrinks to 2.
        var count = singletons.Count;
        for (var i = 0; i < count && i < singletons.Count; i++)
            what(singletons[i]);
    }
}
