namespace K7Engine;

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
