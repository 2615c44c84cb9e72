/*
 * Collects by reflection the public members that scripts may reach on a host object or on the
 * static side of a bridge. Of builds this once per type and caches it; Get and Set then look a
 * name up and fall back on array places or the indexer. ScriptBridges decides what is open while a
 * table is built, so Forget has to be called before a later change there shows.
 */
using System.Collections.Concurrent;
using System.Reflection;

namespace K7.GameMap;

/// <summary>What scripts find on objects of one type, or on a bridge.</summary>
internal sealed class HostMembers
{
    /// <summary>
    /// Kept apart because one type can be met both as an object and as a bridge, with different
    /// members.
    /// </summary>
    private static readonly ConcurrentDictionary<Type, HostMembers> ofObjects = [], ofBridges = [];

    private readonly Dictionary<string, Value> values = [];
    private readonly Dictionary<string, HostMethod> methods = [];
    private readonly HostMethod? read, write;
    private readonly bool isTheirs;

    private HostMembers(Type type, BindingFlags whose)
    {
        // Has to be asked before Public is added, after which the comparison would fail.
        var isBridge = whose == BindingFlags.Static;
        whose |= BindingFlags.Public;
        isTheirs = ScriptBridges.MayChange(type);
        // What a derived type declares comes first, and hides what it stands on.
        foreach (var field in type.GetFields(whose).Where(field => isBridge || ScriptBridges.IsOpen(field)))
            values.TryAdd(field.Name, new(
                field.FieldType,
                field.GetValue,
                isTheirs && !field.IsInitOnly && !field.IsLiteral ? field.SetValue : null));
        // Indexers are left out, as they need a key. A field of the same name wins.
        // DoNotWrapExceptions lets a property's own exception through instead of a
        // TargetInvocationException.
        foreach (var property in type.GetProperties(whose).Where(property => (isBridge || ScriptBridges.IsOpen(property)) && property.GetIndexParameters() is []))
            values.TryAdd(property.Name, new(
                property.PropertyType,
                property.GetMethod is { IsPublic: true } get ? target => get.Invoke(target, BindingFlags.DoNotWrapExceptions, null, null, null) : null,
                isTheirs && property.SetMethod is { IsPublic: true } set ? (target, value) => set.Invoke(target, BindingFlags.DoNotWrapExceptions, null, [value], null) : null));
        // Scripts change nothing on a bridge.
        foreach (var overloads in type.GetMethods(whose)
            .Where(method => (isBridge ? !method.IsSpecialName : ScriptBridges.IsOpen(method)) && !method.IsGenericMethodDefinition)
            .GroupBy(method => method.Name))
            methods.Add(overloads.Key, new(overloads.Key, [.. overloads]));
        // An indexer named Item gives get_Item and set_Item. Both stay null when there is no
        // indexer, when its accessors aren't open, and on a bridge, where special names were left
        // out.
        var indexer = type.GetDefaultMembers().OfType<PropertyInfo>().FirstOrDefault()?.Name;
        (read, write) = (methods.GetValueOrDefault("get_" + indexer), methods.GetValueOrDefault("set_" + indexer));
    }

    public static HostMembers Of(object target) => target is Bridge bridge
        ? ofBridges.GetOrAdd(bridge.Type, static type => new(type, BindingFlags.Static))
        : ofObjects.GetOrAdd(target.GetType(), static type => new(type, BindingFlags.Instance));

    /// <summary>More has become open.</summary>
    public static void Forget()
    {
        ofObjects.Clear();
        ofBridges.Clear();
    }

    /// <summary>Null for what isn't there, and for what isn't open.</summary>
    public object? Get(object target, object key)
    {
        // Methods come before values. A known value is returned even when it is null; only an
        // unknown name goes on to the indexer, as with a dictionary's key.
        if (key is string name)
        {
            if (methods.GetValueOrDefault(name) is { } method)
                return method;
            if (values.GetValueOrDefault(name) is { } value)
                return value.Get?.Invoke(target);
        }
        try
        {
            return target is Array array ? array.GetValue(Place(key)) : read?.Invoke([target, key]);
        }
        catch (Exception e) when (e is KeyNotFoundException or ArgumentException or IndexOutOfRangeException)
        {
            // A missing key, a place out of range or a key of the wrong kind reads as null; other
            // exceptions go on to the caller.
            return null;
        }
    }

    public void Set(object target, object key, object? value)
    {
        var known = key is string name && target is not Bridge ? values.GetValueOrDefault(name) : null;
        // An array has no named member for a place, so one is made up with the element type, and
        // the value is converted like that of a field.
        if (known is null && isTheirs && target is Array array)
            known = new(array.GetType().GetElementType()!, null, (_, item) => array.SetValue(item, Place(key)));
        // The indexer is tried only for unknown names: a known member without a setter is refused,
        // not written as a key.
        if (known is null && write is not null)
            write.Invoke([target, key, value]);
        else if (known?.Set is not { } set)
            throw new MemberAccessException($"{HostValues.Name(target)}.{key} can't be changed");
        else if (!HostValues.TryConvert(value, known.Type, out var converted, out _))
            throw new ArgumentException($"{HostValues.Name(target)}.{key} can't be {HostValues.Name(value)}");
        else
            set(target, converted);
    }

    /// <summary>
    /// Get turns this exception into null, while Set lets it through.
    /// </summary>
    private static long Place(object key) => key is long place ? place : throw new ArgumentException("A place is a whole number", nameof(key));

    /// <summary>
    /// A null Get reads as null; a null Set makes the member read-only.
    /// </summary>
    private sealed record Value(Type Type, Func<object, object?>? Get, Action<object, object?>? Set);
}

/// <summary>A class whose static operations scripts call.</summary>
internal sealed record Bridge(Type Type)
{
    public override string ToString() => Type.Name;
}
