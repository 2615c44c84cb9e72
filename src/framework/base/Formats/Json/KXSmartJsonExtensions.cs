namespace MLib;

/// <summary>Leaves plain serializable types to the simple engine, unless <see cref="KXSmartJsonExtensionsConfig.UseSSOnly"/> is on.</summary>
public static class KXSmartJsonExtensions
{
    public static string KXSmartToJson(this object obj) => Write(obj, obj.GetType());
    public static string KXSmartToJson<T>(this T obj) => Write(obj, typeof(T));

    public static T? KXSmartFromJson<T>(this string json) =>
        UseSS<T>() ? KXJsonFacade.FromJson<T>(json) : KXJsonFacade.FromJsonSYS<T>(json);

    /// <summary>Whether a type is for the preferred engine: all but serializable ones, and collections of any.</summary>
    public static bool UseSS(Type t) =>
        KXSmartJsonExtensionsConfig.UseSSOnly
        || t.IsPrimitive
        || !t.IsDefined(typeof(SerializableAttribute), inherit: false)
        || GetCollectionType1(t) is not null;

    public static bool UseSS<T>() => UseSS(typeof(T));

    /// <summary>What an array or collection holds; null for anything else.</summary>
    public static Type? GetCollectionType1(Type type) => type.IsArray ? ElementType(type) : GetTypeGenericArguments(type).FirstOrDefault();

    public static Type? ElementType(Type type) => type.GetElementType();
    public static Type[] GetTypeGenericArguments(Type type) => type.GenericTypeArguments;

    private static string Write(object? obj, Type type) => UseSS(type) ? KXJsonFacade.ToJson(obj) : KXJsonFacade.ToJsonSYS(obj);
}

public static class CollectionExtensions
{
    /// <summary>Empty for null; a repeated key is an error.</summary>
    public static Dictionary<TKey, TValue> SafeToDict<TKey, TValue>(this IEnumerable<(TKey Key, TValue Value)>? tuples)
        where TKey : notnull =>
        (tuples ?? []).ToDictionary();
}
