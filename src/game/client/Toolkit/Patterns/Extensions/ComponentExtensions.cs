/*
 * Lets code that holds only a component add, get or test for others on the same owner.
 */
namespace Extensions;

public static class ComponentExtensions
{
    public static T AddComponent<T>(this Component component) where T : Component, new() => component.Owner.Add<T>();
    public static T GetOrAddComponent<T>(this Component component) where T : Component, new() => component.Owner.GetOrAdd<T>();
    public static bool HasComponent<T>(this Component component) where T : class => component.Owner.HasComponent<T>();
}
