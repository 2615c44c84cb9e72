using System.Collections.Concurrent;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace MLib;

/// <summary>Reads and writes public properties by name. Each property is looked up once.</summary>
public static class StaticAccessors
{
    private static readonly ConcurrentDictionary<(Type, string), Func<object?, object?>> getters = [];
    private static readonly ConcurrentDictionary<(Type, string), Action<object, object?>> setters = [];

    /// <summary>What a field of this type holds before anyone writes to it.</summary>
    public static object? GetDefaultG(this Type type) =>
        type.IsValueType && Nullable.GetUnderlyingType(type) is null ? RuntimeHelpers.GetUninitializedObject(type) : null;

    public static PropertyInfo? GetPropertyInfoG(this Type type, string propertyName) => type.GetProperty(propertyName);
    public static MethodInfo? SetMethodG(this PropertyInfo pi, bool nonPublic) => pi.GetSetMethod(nonPublic);

    /// <summary>Null when there is no such property.</summary>
    public static Func<object?, object?>? GetFastGetterG(this Type type, string propName) =>
        Find(getters, type, propName, GetValueGetterG);

    /// <summary>Null when there is no such property. Setters that aren't public count.</summary>
    public static Action<object, object?>? GetFastSetterG(this Type type, string propName) =>
        Find(setters, type, propName, GetValueSetterG);

    public static Func<object?, object?>? GetValueGetterG(this PropertyInfo propertyInfo)
    {
        if (propertyInfo.GetGetMethod() is not { } get)
            return null;
        var invoker = MethodInvoker.Create(get);
        return target => invoker.Invoke(target);
    }

    public static Action<object, object?>? GetValueSetterG(this PropertyInfo propertyInfo) =>
        propertyInfo.GetValueSetterG(propertyInfo.DeclaringType!);

    public static Action<object, object?>? GetValueSetterG(this PropertyInfo propertyInfo, Type instanceType) =>
        SetterUtils0.Compile<object>(instanceType, propertyInfo.SetMethodG(nonPublic: true));

    private static T? Find<T>(
        ConcurrentDictionary<(Type, string), T> cache, Type type, string name, Func<PropertyInfo, T?> make) where T : class
    {
        if (cache.TryGetValue((type, name), out var known))
            return known;
        return type.GetPropertyInfoG(name) is { } property && make(property) is { } made
            ? cache.GetOrAdd((type, name), made)
            : null;
    }
}
