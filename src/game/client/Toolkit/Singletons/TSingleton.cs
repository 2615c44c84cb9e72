namespace K7Engine;

/// <summary>A plain object of which there is one, made when it is first asked for.</summary>
public abstract class TSingleton<T> : ISingleton where T : TSingleton<T>, new()
{
    private static T? _instance;

    public static T Instance
    {
        get
        {
            if (_instance is null)
            {
                _instance = new();
                _instance.Init();
                SingletonManager.Retain(_instance);
            }
            return _instance;
        }
    }

    public static bool IsValid => _instance is not null;

    public virtual void Active() { }

    public virtual void Release()
    {
        SingletonManager.Release(this);
        _instance = null;
    }

    protected virtual void Init() { }
}
