using System.Diagnostics.CodeAnalysis;
using System.Reflection;

namespace KXProtoBuf;

/// <summary>Tells which types are collections to the serializer, and of what.</summary>
internal static class CollectionTypes
{
    private static readonly Type[] concreteTypes = [typeof(List<>), typeof(HashSet<>)];

    /// <summary>Null for a type that isn't a collection of items: bytes and texts travel whole.</summary>
    public static Type? GetItemType(Type type)
    {
        if (type == typeof(string) || type == typeof(byte[]))
            return null;
        if (type.IsArray && type.GetArrayRank() != 1)
            throw new NotSupportedException("Multi-dimensional arrays are not supported");
        var itemType = type.IsArray ? type.GetElementType() : FindItemType(type);
        if (itemType is not null && GetItemType(itemType) is not null)
            throw new NotSupportedException($"Nested or jagged lists and arrays are not supported: {type}");
        return itemType;
    }

    public static bool TryGetMapTypes(Type type, [NotNullWhen(true)] out Type? key, [NotNullWhen(true)] out Type? value)
    {
        var types = Implemented(type, typeof(IDictionary<,>)).Concat(Implemented(type, typeof(IReadOnlyDictionary<,>)))
            .FirstOrDefault()?.GetGenericArguments();
        (key, value) = (types?[0], types?[1]);
        return types is not null;
    }

    /// <summary>A dictionary with keys and values that have a default, or are messages.</summary>
    public static bool IsMap(Type type) =>
        TryGetMapTypes(type, out var key, out var value)
        && (key.IsEnum || key == typeof(string) || key.IsValueType && CoreSerializers.IsBuiltIn(key))
        && GetItemType(value) is null;

    /// <summary>What is made for a member that has no collection yet.</summary>
    public static Type GetConcreteType(Type type, Type itemType)
    {
        if (!type.IsInterface && !type.IsAbstract)
            return type;
        if (TryGetMapTypes(type, out var key, out var value))
            return typeof(Dictionary<,>).MakeGenericType(key, value);
        return concreteTypes.Select(one => one.MakeGenericType(itemType)).FirstOrDefault(type.IsAssignableFrom) ?? type;
    }

    /// <summary>What is read when there are no items; null for a type that has none.</summary>
    public static object? CreateEmpty(Type type) =>
        GetItemType(type) is not { } itemType ? null
        : type.IsArray ? Array.CreateInstance(itemType, 0)
        : Activator.CreateInstance(GetConcreteType(type, itemType));

    public static MethodInfo? GetAddMethod(Type type, Type itemType) =>
        type.GetMethod("Add", BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic, [itemType]);

    private static Type? FindItemType(Type type)
    {
        var found = Implemented(type, typeof(ICollection<>)).Concat(Implemented(type, typeof(IEnumerable<>))).FirstOrDefault();
        if (found is null)
            return null;
        var itemType = found.GetGenericArguments()[0];
        // A message can be enumerable for other reasons.
        var contract = type.GetCustomAttribute<ProtoContractAttribute>(inherit: false);
        return contract is null || !contract.IgnoreListHandling && GetAddMethod(type, itemType) is not null ? itemType : null;
    }

    private static IEnumerable<Type> Implemented(Type type, Type generic) =>
        type.GetInterfaces().Prepend(type).Where(one => one.IsGenericType && one.GetGenericTypeDefinition() == generic);
}
