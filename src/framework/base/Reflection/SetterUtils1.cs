using System.Reflection;

namespace MLib;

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
