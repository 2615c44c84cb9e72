using System.Reflection;

namespace MLib;

/// <summary>The methods by which a class implements an interface.</summary>
public static class MethodInfoHolder<T1, T2> where T1 : class
{
    public static readonly HashSet<MethodInfo> Value = ReflectionHelpers.GetMethodsOfInterface<T1, T2>();

    public static bool Has(MethodInfo mi) => Value.Contains(mi);
    public static bool NotHas(MethodInfo mi) => !Has(mi);
}
