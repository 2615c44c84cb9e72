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

public interface ISingleton
{
    /// <summary>Makes sure that it exists.</summary>
    void Active();

    /// <summary>Forgets it: the next read makes another one.</summary>
    void Release();
}

/// <summary>Knows all singletons, so that the game can begin anew without any of them.</summary>
public static class SingletonManager
{
    private static readonly List<ISingleton> _iSingletonList = [];
    private static readonly Dictionary<string, SceneObject> _gameObjects = [];
    private static SceneObject? _root;

    /// <summary>The scene that <see cref="ReStart"/> opens.</summary>
    public static string FirstScene { get; set; } = "Assets/Scenes/Start";

    /// <summary>Holds the objects of all singletons, whatever scene is open.</summary>
    public static SceneObject Root
    {
        get
        {
            if (_root.IsGone())
            {
                _root = World.Current.Scenes.Find("EngineMgr") ?? new("EngineMgr");
                World.Current.Scenes.Keep(_root);
            }
            return _root;
        }
    }

    public static void Retain(ISingleton singleton) => _iSingletonList.Add(singleton);

    public static void Retain(SceneObject it)
    {
        if (GetSceneObject(it.Name) is null)
            _gameObjects[it.Name] = it;
    }

    public static void Release(ISingleton singleton) => _iSingletonList.Remove(singleton);

    public static void Release(SceneObject it)
    {
        if (_gameObjects.GetValueOrDefault(it.Name) == it && _gameObjects.Remove(it.Name) && !it.IsGone())
            it.Destroy();
    }

    public static SceneObject? GetSceneObject(string name) => _gameObjects.GetValueOrDefault(name).Alive();

    public static bool ContainsKey(string name) => GetSceneObject(name) is not null;

    public static ISingleton? GetSingleton(string name) => _iSingletonList.Find(singleton => singleton.ToString() == name);

    public static void Release()
    {
        foreach (var it in _gameObjects.Values.ToArray())
        {
            if (!it.IsGone())
                it.Destroy();
        }
        _gameObjects.Clear();
        foreach (var singleton in _iSingletonList.ToArray())
            singleton.Release();
        _iSingletonList.Clear();
    }

    public static Loading<Scene> ReStart()
    {
        Release();
        return World.Current.Scenes.Load(FirstScene);
    }
}
