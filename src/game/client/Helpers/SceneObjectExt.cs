namespace K7Engine;

public static class SceneObjectExt
{
    /// <summary>Null for what stands in the world, not on a canvas.</summary>
    public static RectTransform? GetRectTransform(this SceneObject it) => it.Transform as RectTransform;

    /// <inheritdoc cref="GetRectTransform(SceneObject)"/>
    public static RectTransform? GetRectTransform(this Component it) => it.Owner.GetRectTransform();
}
