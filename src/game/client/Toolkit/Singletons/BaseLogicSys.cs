/*
 * Gives each derived system a shared instance, made on first read of Instance, and empty hooks, so
 * a subclass overrides only the callbacks it needs.
 */
namespace K7Engine;

public abstract class BaseLogicSys<T> : ILogicSys where T : BaseLogicSys<T>, new()
{
    private static T? m_Instance;

    public static T Instance => m_Instance ??= new();
    public static bool HasInstance => m_Instance is not null;

    public virtual bool OnInit()
    {
        // The instance already held stays; a later one doesn't replace it.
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
