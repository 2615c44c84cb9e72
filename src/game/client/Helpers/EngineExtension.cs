namespace K7Engine;

public static class EngineExtension
{
    public static T GetOrAddComponent<T>(this SceneObject it) where T : Component, new() => it.GetOrAdd<T>();

    public static void SetLocalScaleY(this Transform transform, float y) =>
        transform.LocalScale = new(transform.LocalScale.x, y, transform.LocalScale.z);

    /// <summary>Whether the object lives in a scene; a template doesn't.</summary>
    public static bool InScene(this SceneObject it) => it.Scene is not null;
}
