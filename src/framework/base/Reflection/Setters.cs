using System.Collections.Concurrent;
using System.Linq.Expressions;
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

/// <summary>Compiles functions that set a property. There is none for a property without a public setter.</summary>
public static class SetterUtils0
{
    /// <param name="mainType">What the objects are; a boxed struct is changed in its box.</param>
    public static Action<object, object?>? MakeSetterDelegate(Type mainType, PropertyInfo property) =>
        Compile<object>(mainType, property.GetSetMethod());

    public static Action<T, object?>? MakeSetterDelegate<T>(PropertyInfo property) where T : class =>
        Compile<T>(typeof(T), property.GetSetMethod());

    internal static Action<T, object?>? Compile<T>(Type instanceType, MethodInfo? set)
    {
        if (set?.GetParameters() is not [var parameter])
            return null;
        var target = Expression.Parameter(typeof(T));
        var value = Expression.Parameter(typeof(object));
        var instance = instanceType.IsValueType
            ? Expression.Unbox(target, instanceType)
            : Expression.Convert(target, instanceType);
        var call = Expression.Call(instance, set, Expression.Convert(value, parameter.ParameterType));
        return Expression.Lambda<Action<T, object?>>(call, target, value).Compile();
    }
}

/// <summary>As <see cref="SetterUtils0"/>, without compiling anything: quicker to make.</summary>
public static class SetterUtils1
{
    public static Action<T, object?>? MakeSetterDelegate<T>(PropertyInfo property) where T : class
    {
        if (property.GetSetMethod() is not { } set || set.GetParameters().Length != 1)
            return null;
        var setter = typeof(Setter<,>).MakeGenericType(typeof(T), property.PropertyType);
        return ((Setter<T>)Activator.CreateInstance(setter, set)!).Set;
    }

    public abstract class Setter<T>
    {
        public abstract void Set(T obj, object? value);
    }

    public sealed class Setter<T, TValue>(MethodInfo method) : Setter<T> where T : class
    {
        private readonly Action<T, TValue> del = method.CreateDelegate<Action<T, TValue>>();

        public override void Set(T obj, object? value) => del(obj, (TValue)value!);
    }
}
