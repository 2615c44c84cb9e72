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
