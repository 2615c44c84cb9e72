/*
 * Adds shorthand to components, scene objects, lists and vectors, and reaches fields by their
 * names. The methods on a component go through its owner, so what they find or add sits on the
 * same object as the caller. The list methods that insert, remove or shuffle change the given list
 * itself, while the vector ones return new values and leave their argument as it was. Reading and
 * writing a field share one search, FieldOf.
 */
using System.Reflection;

namespace Extensions;

public static class ComponentExtensions
{
    public static T AddComponent<T>(this Component component) where T : Component, new() => component.Owner.Add<T>();
    public static T GetOrAddComponent<T>(this Component component) where T : Component, new() => component.Owner.GetOrAdd<T>();
    public static bool HasComponent<T>(this Component component) where T : class => component.Owner.HasComponent<T>();
}

public static class GameObjectExtensions
{
    public static T GetOrAddComponent<T>(this SceneObject it) where T : Component, new() => it.GetOrAdd<T>();
    public static bool HasComponent<T>(this SceneObject it) where T : class => it.Get<T>() is not null;
}

public static class ListExtensions
{
    /// <summary>At the front if <paramref name="item"/> is missing.</summary>
    public static void AddAfterOf<T>(this List<T> list, T item, T newItem) => list.Insert(list.IndexOf(item) + 1, newItem);

    /// <summary>
    /// The item has to be in the list: a missing one has index -1, which Insert refuses with an
    /// exception.
    /// </summary>
    public static void AddBeforeOf<T>(this List<T> list, T item, T newItem) => list.Insert(list.IndexOf(item), newItem);
    public static void AddToFront<T>(this List<T> list, T item) => list.Insert(0, item);

    public static void Print<T>(this List<T> list, string log = "") => EngineConsole.Info($"{log}[{string.Join(", ", list)}]");

    /// <summary>
    /// Next leaves out its upper bound, so with 3 items the index is 0, 1 or 2.
    /// </summary>
    public static T RandomItem<T>(this List<T> list) => list.Count == 0 ? throw new IndexOutOfRangeException("List is Empty") : list[Random.Shared.Next(list.Count)];

    public static T RandomItemRemove<T>(this List<T> list)
    {
        var item = list.RandomItem();
        // Takes out the first equal entry, which among duplicates may stand at another index than
        // the one drawn.
        list.Remove(item);
        return item;
    }

    /// <summary>
    /// Works through a span over the list's own storage, so the order changes in place without a
    /// copy.
    /// </summary>
    public static void Shuffle<T>(this List<T> list) => Random.Shared.Shuffle(System.Runtime.InteropServices.CollectionsMarshal.AsSpan(list));
}

/// <summary>Reaches what a type keeps to itself, as tools for authors may have to.</summary>
public static class TimelineExtensions
{
    public static T? GetPrivateFieldValue<T>(object obj, string propName) => (T?)FieldOf(obj, propName).GetValue(obj);
    public static void SetPrivateFieldValue<T>(object obj, string propName, T val) => FieldOf(obj, propName).SetValue(obj, val);

    /// <summary>The one that is declared nearest to the object's own type.</summary>
    private static FieldInfo FieldOf(object obj, string propName)
    {
        ArgumentNullException.ThrowIfNull(obj);
        for (var type = obj.GetType(); type is not null; type = type.BaseType)
        {
            // GetField doesn't return private fields that a base class declares, so each class on
            // the way up is asked in turn. Static fields aren't found.
            if (type.GetField(propName, BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic) is { } field)
                return field;
        }
        throw new ArgumentOutOfRangeException(nameof(propName), $"Field {propName} was not found in Type {obj.GetType().FullName}");
    }
}

public static class VectorExtensions
{
    /// <summary>The nearest of some points; the origin if there are none.</summary>
    public static Vector3 GetClosest(this Vector3 position, IEnumerable<Vector3> others) =>
        others.Select(other => (Vector3?)other).MinBy(other => (other!.Value - position).LengthSquared) ?? Vector3.Zero;

    public static Vector2 XY(this Vector3 v) => new(v.x, v.y);

    public static Vector3 WithX(this Vector3 v, float x) => new(x, v.y, v.z);
    public static Vector3 WithY(this Vector3 v, float y) => new(v.x, y, v.z);
    public static Vector3 WithZ(this Vector3 v, float z) => new(v.x, v.y, z);
    public static Vector2 WithX(this Vector2 v, float x) => new(x, v.y);
    public static Vector2 WithY(this Vector2 v, float y) => new(v.x, y);
    public static Vector3 WithZ(this Vector2 v, float z) => new(v.x, v.y, z);

    public static Vector3 WithAddX(this Vector3 v, float x) => new(v.x + x, v.y, v.z);
    public static Vector3 WithAddY(this Vector3 v, float y) => new(v.x, v.y + y, v.z);
    public static Vector3 WithAddZ(this Vector3 v, float z) => new(v.x, v.y, v.z + z);
    public static Vector2 WithAddX(this Vector2 v, float x) => new(v.x + x, v.y);
    public static Vector2 WithAddY(this Vector2 v, float y) => new(v.x, v.y + y);

    /// <summary>On an axis through the origin.</summary>
    public static Vector3 NearestPointOnAxis(this Vector3 axisDirection, Vector3 point, bool isNormalized = false)
    {
        // The projection below holds only for an axis of length 1. For axis (2, 0, 0) and point
        // (3, 4, 0), the unit axis (1, 0, 0) gives the dot product 3 and the result (3, 0, 0);
        // passing isNormalized for that axis would give (12, 0, 0).
        var axis = isNormalized ? axisDirection : axisDirection.Normalized;
        return axis * Vector3.Dot(point, axis);
    }

    /// <summary>
    /// Shifts the line to the origin, projects, and shifts back: direction (1, 0, 0) through (0, 2,
    /// 0) with point (3, 5, 0) projects (3, 3, 0) to (3, 0, 0) and returns (3, 2, 0).
    /// </summary>
    public static Vector3 NearestPointOnLine(this Vector3 lineDirection, Vector3 point, Vector3 pointOnLine, bool isNormalized = false) =>
        pointOnLine + lineDirection.NearestPointOnAxis(point - pointOnLine, isNormalized);
}
