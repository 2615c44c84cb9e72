/*
 * Wraps component lookup, child lookup, random numbers, raycasts and input in static calls that
 * keep no state of their own. Overloads that take a Type search through Of, while the generic ones
 * use the object's own lookup. Lookups that accept a null object or transform answer null, and the
 * SetChildren methods build on them, so a wrong path changes nothing and reports nothing.
 * AddBehaviour is stricter and needs a real object.
 */
using System.Text.RegularExpressions;

namespace K7Engine;

/// <summary>Short ways to what lies in an object, for scripts and for code that can't be sure that it is there.</summary>
public static class EngineUtil
{
    /// <summary>
    /// A component of a derived class counts as present too, so the result may be more specific
    /// than the type asked for.
    /// </summary>
    public static Component AddBehaviour(Type type, SceneObject it) => Of(type, it) ?? it.Add(type);
    public static T AddBehaviour<T>(SceneObject it) where T : Component, new() => it.GetOrAdd<T>();
    public static T AddBehaviour<T>(Component beside) where T : Component, new() => beside.Owner.GetOrAdd<T>();

    public static void RmvBehaviour(Type type, SceneObject it)
    {
        // Takes away the first match only; with two of the same type, the second stays until
        // another call.
        if (Of(type, it) is { } component)
            it.Remove(component);
    }

    public static void RmvBehaviour<T>(SceneObject it) where T : Component => RmvBehaviour(typeof(T), it);

    public static T? GetComponent<T>(SceneObject? it) where T : class => it?.Get<T>();
    public static List<T>? GetComponentsInChildren<T>(SceneObject? it) where T : class => it?.AllBelow<T>();

    public static Transform? FindChild(Transform? transform, string path) => transform?.Owner.Find(path)?.Transform;

    /// <summary>At any depth; what lies in the first child comes before the second one.</summary>
    public static Transform? FindChildByName(Transform? transform, string name) => transform?.Owner.FindDeep(name)?.Transform;

    /// <summary>
    /// For a type known only at run time. Null comes back both when the path leads nowhere and when
    /// the child lacks such a component.
    /// </summary>
    public static Component? FindChildComponent(Type type, Transform? transform, string path) =>
        transform?.Owner.Find(path) is { } child ? Of(type, child) : null;

    public static T? FindChildComponent<T>(Transform? transform, string path) where T : class => transform?.Owner.Find(path)?.Get<T>();

    public static void SetChildrenText(Transform root, string path, string text)
    {
        if (FindChildComponent<Label>(root, path) is { } label)
            label.Text = text;
    }

    public static void SetChildrenImage(Transform root, string path, Sprite? sprite, bool preserveAspect = false)
    {
        // Nothing is set unless the image is found, so sprite and aspect change together or not at
        // all.
        if (FindChildComponent<Image>(root, path) is not { } image)
            return;
        image.Sprite = sprite;
        image.KeepAspect = preserveAspect;
    }

    public static void SetChildrenButton(Transform root, string path, Action? callback)
    {
        // Assigns instead of adding: the new callback takes the place of the earlier one, and null
        // leaves the button without any.
        if (FindChildComponent<Button>(root, path) is { } button)
            button.Clicked = callback;
    }

    /// <summary>For the object and all below it.</summary>
    public static void SetLayer(SceneObject? it, string layer)
    {
        if (it is null)
            return;
        it.Layer = layer;
        // Doesn't look at Active, unlike Tools.SetLayer, so hidden children get the layer as well.
        foreach (var child in it.Transform.Children)
            SetLayer(child.Owner, layer);
    }

    public static void SetLayer(Transform? transform, string layer) => SetLayer(transform?.Owner, layer);

    public static void SetSceneObjectActive(SceneObject? it, bool active)
    {
        if (it is not null)
            it.Active = active;
    }

    public static SceneObject? Instantiate(SceneObject? it) => it?.Instantiate();

    public static Array CreateEngineArray(Type type, int length) => Array.CreateInstance(type, length);
    public static T[] CreateEngineArray<T>(int length) => new T[length];

    /// <summary>Without <paramref name="max"/> itself.</summary>
    public static int RandomRangeInt(int min, int max) => Random.Shared.Next(min, max);
    /// <summary>
    /// The sample runs from 0 up to but without 1: for 2 and 6, a sample of 0.5 gives 4. Reversed
    /// bounds work here, whereas RandomRangeInt throws when min is above max.
    /// </summary>
    public static float RandomRangeFloat(float min, float max) => min + (max - min) * Random.Shared.NextSingle();

    public static Vector2 RandomInsideCircle(float radius)
    {
        var (sin, cos) = MathF.SinCos(RandomRangeFloat(0, MathF.Tau));
        // The square root spreads the points evenly over the area, which grows with the square of
        // the distance. A sample of 0.25 lands at half the radius, the circle that holds a quarter
        // of the area; without the root, points would crowd the centre.
        return new Vector2(cos, sin) * (radius * MathF.Sqrt(Random.Shared.NextSingle()));
    }

    /// <summary>
    /// String hashes differ from one run of the program to the next, so this number is of use only
    /// within a run and must not be saved or sent.
    /// </summary>
    public static int GetHashCodeByString(string text) => text.GetHashCode();

    public static bool Raycast(Ray ray, out RayHit hit, float maxDistance, params ReadOnlySpan<string> layers) =>
        World.Current.System<Physics>().Cast(ray, maxDistance, out hit, layers);

    /// <summary>The first match, whole and by its groups; empty texts for what took no part.</summary>
    public static List<string> GetRegexMatchGroups(string pattern, string input)
    {
        var regex = new Regex(pattern);
        var match = regex.Match(input);
        // Goes by the pattern's groups and not by the match, so the list has the same length even
        // when nothing matched. The pattern (a)(b)? on the text xa gives a, a and an empty text.
        return [.. regex.GetGroupNumbers().Select(group => match.Groups[group].Value)];
    }

    public static void GetVectorData(in Vector3 vector, out float x, out float y, out float z) => (x, y, z) = (vector.x, vector.y, vector.z);
    public static void GetVector2Data(in Vector2 vector, out float x, out float y) => (x, y) = (vector.x, vector.y);

    public static bool GetTouchByFingerId(int fingerId, out Vector2 touch) => World.Current.Input.Touches.TryGetValue(fingerId, out touch);

    /// <summary>
    /// Accepts derived classes and interfaces, in the order of Components. One that is gone but
    /// still listed is passed over, so AddBehaviour makes a new one instead of returning it.
    /// </summary>
    private static Component? Of(Type type, SceneObject it) => it.Components.FirstOrDefault(component => type.IsInstanceOfType(component) && !component.IsGone());
}

public static class EngineExtension
{
    public static T GetOrAddComponent<T>(this SceneObject it) where T : Component, new() => it.GetOrAdd<T>();

    public static void SetLocalScaleY(this Transform transform, float y) =>
        transform.LocalScale = new(transform.LocalScale.x, y, transform.LocalScale.z);

    /// <summary>Whether the object lives in a scene; a template doesn't.</summary>
    public static bool InScene(this SceneObject it) => it.Scene is not null;
}

public static class SceneObjectExt
{
    /// <summary>Null for what stands in the world, not on a canvas.</summary>
    public static RectTransform? GetRectTransform(this SceneObject it) => it.Transform as RectTransform;

    /// <inheritdoc cref="GetRectTransform(SceneObject)"/>
    public static RectTransform? GetRectTransform(this Component it) => it.Owner.GetRectTransform();
}
