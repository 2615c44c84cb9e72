using System.Collections;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>
/// One copy being made. What lies within the copied tree is replaced by its twin, what lies outside and all assets stay
/// shared, lists and records are copied with what they hold.
/// </summary>
internal sealed class Copying
{
    private readonly Dictionary<object, object?> twins = new(ReferenceEqualityComparer.Instance);

    public void Pair(object source, object? twin) => twins.Add(source, twin);

    /// <summary>Whether copies may hold the same value, whatever it is.</summary>
    public static bool IsShared(Type type) =>
        type.IsPrimitive || type.IsEnum || type == typeof(string) || typeof(Asset).IsAssignableFrom(type)
        || type.IsValueType && type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic).All(field => IsShared(field.FieldType));

    public object? Of(object? value) => value switch
    {
        null or string or Asset => value,
        Transform transform => ((SceneObject)Of(transform.Owner)!).Transform,
        EngineObject => twins.GetValueOrDefault(value, value),
        IList list => OfList(list),
        _ when AuthoredMember.IsRecord(value.GetType()) => OfRecord(value),
        _ => value,
    };

    private IList OfList(IList list)
    {
        var type = list.GetType();
        if (list is Array array)
        {
            var copy = (Array)array.Clone();
            if (!IsShared(type.GetElementType()!))
            {
                for (var i = 0; i < copy.Length; i++)
                    copy.SetValue(Of(array.GetValue(i)), i);
            }
            return copy;
        }
        var items = (IList)AuthoredClass.Of(type).Create();
        foreach (var item in list)
            items.Add(Of(item));
        return items;
    }

    private object OfRecord(object record)
    {
        if (twins.TryGetValue(record, out var known))
            return known!;
        // A struct is copied with its box.
        var type = record.GetType();
        var copy = type.IsValueType ? RuntimeHelpers.GetObjectValue(record) : AuthoredClass.Of(type).Create();
        if (!type.IsValueType)
            twins.Add(record, copy);
        AuthoredClass.Of(type).Copy(record, copy, this);
        return copy;
    }
}
