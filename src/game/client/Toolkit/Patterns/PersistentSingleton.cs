namespace Patterns;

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
