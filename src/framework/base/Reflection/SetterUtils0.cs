using System.Linq.Expressions;
using System.Reflection;

namespace MLib;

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
