namespace K7Engine;

/// <summary>A component of which there is one, found in a scene or made when it is first asked for. It outlives the scenes.</summary>
[Engine.OwnContent]
public abstract class EngineSingleton<T> : Component where T : EngineSingleton<T>, new()
{
    private static T? _instance;

    public static T Instance
    {
        get
        {
            if (!_instance.IsGone())
                return _instance;
            var name = typeof(T).Name;
            if (World.Current.Scenes.First<T>(includeInactive: true) is { } found)
            {
                found.Owner.Name = name;
                SingletonManager.Retain(found.Owner);
                return _instance = found;
            }
            var home = SingletonManager.GetSceneObject(name) ?? World.Current.Scenes.Find(name) ?? new SceneObject(name);
            return _instance = home.GetOrAdd<T>();
        }
    }

    public static bool IsValid => !_instance.IsGone();

    protected virtual int Priority => 1;

    public int GetPriority() => Priority;

    public static void Active() => _ = Instance;

    public static void Release()
    {
        if (_instance is not { } instance)
            return;
        _instance = null;
        SingletonManager.Release(instance.Owner);
    }

    /// <summary>False for one too many, which takes its object away with it.</summary>
    public bool CheckInstance()
    {
        if (_instance.IsGone())
            _instance = (T)this;
        if (_instance == this)
            return true;
        Owner.Destroy();
        return false;
    }

    /// <summary>Once, as soon as it is there.</summary>
    protected virtual void OnLoad() { }

    protected override void OnWake()
    {
        if (!CheckInstance())
            return;
        SingletonManager.Retain(Owner);
        OnLoad();
        // Whatever lies in something else goes where that goes.
        if (Transform.Parent is null)
            Transform.SetParent(SingletonManager.Root.Transform);
    }

    protected override void OnDestroyed()
    {
        if (_instance == this)
            Release();
    }
}
