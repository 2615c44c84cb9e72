namespace Scripts.GameMap;

/// <summary>Components by an interface that they share.</summary>
public static class GameObjectEx
{
    public static T? GetInterface<T>(this SceneObject thing) where T : class => IsInterface<T>() ? thing.Get<T>() : null;

    public static IEnumerable<T> GetInterfaces<T>(this SceneObject thing) where T : class =>
        IsInterface<T>() ? thing.Components.OfType<T>() : [];

    /// <summary>On the object and the active ones below it.</summary>
    public static IEnumerable<T> GetInterfacesInChildren<T>(this SceneObject thing) where T : class =>
        IsInterface<T>() ? thing.AllBelow<T>() : [];

    private static bool IsInterface<T>()
    {
        if (typeof(T).IsInterface)
            return true;
        EngineConsole.Error(typeof(T).Name + ": is not an actual interface!");
        return false;
    }
}

public static class PathHelper
{
    /// <summary>The names from the root down: root/child/leaf.</summary>
    public static string GetGameObjectPath(Component component) => component.Owner.Path;
}
