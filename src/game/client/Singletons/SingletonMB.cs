namespace Patterns;

/// <summary>A component of which a world has one at most, placed by authors.</summary>
[Engine.OwnContent]
public abstract class SingletonMB<T> : Component where T : SingletonMB<T>
{
    /// <summary>Null where nobody placed one.</summary>
    public static T? Instance => World.CurrentOrNull?.Scenes.Only<T>(includeInactive: true);

    /// <summary>Whether the singleton stays when another scene is opened.</summary>
    public bool keepAcrossScenes;

    /// <summary>A second one goes without a word; otherwise it is an error.</summary>
    public bool isSilent = true;

    /// <summary>Once, for the one that stays.</summary>
    protected virtual void OnRegistered() { }

    protected sealed override void OnWake()
    {
        if (Instance is { } first && first != this)
        {
            Owner.Destroy();
            if (!isSilent)
                throw new SingletonMBException($"[{GetType()}] Something went really wrong, there is more than one Singleton: \"{typeof(T)}\". Objects: {first.Name}, {Name}");
            return;
        }
        if (keepAcrossScenes)
            World.Scenes.Keep(Owner);
        OnRegistered();
    }
}

/// <summary>Says that there are two of something of which there may be one.</summary>
public sealed class SingletonMBException(string message) : Exception(message);

/// <summary>A component of which there is one, made when it is first asked for.</summary>
public abstract class PersistentSingleton<T> : Component where T : PersistentSingleton<T>, new()
{
    public static T Instance
    {
        get
        {
            var scenes = World.Current.Scenes;
            if (scenes.Only<T>(includeInactive: true) is { } found)
                return found;
            var home = new SceneObject(typeof(T).FullName!);
            scenes.Keep(home);
            return home.Add<T>();
        }
    }
}

/// <summary>A plain object of which there is one.</summary>
public abstract class Singleton<T> where T : class, new()
{
    public static T Instance { get; private set; } = new();

    /// <summary>Lets another one take its place, in tests for example.</summary>
    public static void InjectInstance(T? instance) => Instance = instance ?? Instance;
}
