using System.Reflection;

namespace KXFrameWork.Common;

/// <summary>Brings objects and factories of unknown type to the types that the container works with.</summary>
public static class ContainerAotHelpers
{
    public static T? Cast<T>(object? o) where T : class => (T?)o;
    public static object? CastG(object? o, Type type) => CallAs(type, (Func<object?, object?>)Cast<object>, o);

    public static Func<IContainer, T?> CreateFunc<T>(Func<IContainer, object?> func) where T : class =>
        container => Cast<T>(func(container));

    public static Func<IContainer, T?> CreateFuncEasy<T>(Func<object?> func) where T : class => _ => Cast<T>(func());

    /// <summary>A <see cref="CreateFunc"/> of that type.</summary>
    public static object CreateFuncG(Type type, Func<IContainer, object?> func) =>
        CallAs(type, (Func<Func<IContainer, object?>, object>)CreateFunc<object>, func)!;

    /// <summary>A <see cref="CreateFuncEasy"/> of that type.</summary>
    public static object CreateFuncG(Type type, Func<object?> func) =>
        CallAs(type, (Func<Func<object?>, object>)CreateFuncEasy<object>, func)!;

    /// <summary>Calls a static method that has one type parameter with that type.</summary>
    /// <param name="method">The method, with any other type.</param>
    internal static object? CallAs(Type type, Delegate method, params object?[] args) =>
        method.Method.GetGenericMethodDefinition().MakeGenericMethod(type)
            .Invoke(null, BindingFlags.DoNotWrapExceptions, null, args, null);
}
