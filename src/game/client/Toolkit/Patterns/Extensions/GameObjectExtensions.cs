/*
 * Adds component lookups to scene objects; HasComponent is true when Get finds one.
 */
namespace Extensions;

public static class GameObjectExtensions
{
    public static T GetOrAddComponent<T>(this SceneObject it) where T : Component, new() => it.GetOrAdd<T>();
    public static bool HasComponent<T>(this SceneObject it) where T : class => it.Get<T>() is not null;
}
