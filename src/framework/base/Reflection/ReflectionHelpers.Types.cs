using System.Diagnostics.CodeAnalysis;
using System.Reflection;

namespace MLib;

public static partial class ReflectionHelpers
{
    private const BindingFlags AnyInstance = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;

    /// <summary>Everyone can use the type: it and all types around it are public.</summary>
    public static bool IsFullyPublic(this Type type)
    {
        while (type.IsNestedPublic)
            type = type.DeclaringType!;
        return type.IsPublic;
    }

    public static bool IsStaticClass(this Type type) => type is { IsClass: true, IsAbstract: true, IsSealed: true };

    // For use as methods, in filters.

    public static bool IsClass(Type type) => type.IsClass;
    public static bool IsAbstract(Type type) => type.IsAbstract;
    public static bool IsSealed(Type type) => type.IsSealed;
    public static bool IsEnum(Type type) => type.IsEnum;
    public static bool IsPrimitive(Type type) => type.IsPrimitive;

    public static bool TryGetListMemberType(this Type type, [NotNullWhen(true)] out Type? element)
    {
        element = IsList(type) ? type.GetGenericArguments()[0] : null;
        return element is not null;
    }

    /// <summary>The most basic class, from the type up, that still implements the interface.</summary>
    public static Type GetTopOf(this Type type, Type intf)
    {
        Mini.ThrowIfFalse(intf.IsAssignableFrom(type), "MW编程错误: [{0}]不是[{1}]", type, intf);
        while (type.BaseType is { } parent && intf.IsAssignableFrom(parent))
            type = parent;
        return type;
    }

    public static Type GetTopOfOrSelf(this Type type, Type intf) =>
        intf.IsAssignableFrom(type) ? type.GetTopOf(intf) : type;

    /// <summary>All interfaces of a type, then its base, the base of that, and so on.</summary>
    public static IEnumerable<Type> GetParentTypes(this Type? type)
    {
        if (type is null)
            yield break;
        foreach (var one in type.GetInterfaces())
            yield return one;
        for (var parent = type.BaseType; parent is not null; parent = parent.BaseType)
            yield return parent;
    }

    public static IEnumerable<Type> GetAllTypes(this Type? type) =>
        type is null ? [] : type.GetParentTypes().Prepend(type);

    /// <summary>The fields and properties of an object, hidden ones too, that carry the annotation.</summary>
    public static List<MemberInfo> GetAllMembersOfAttr(this Type type, Type annotation) =>
    [
        .. type.GetFields(AnyInstance).Where(one => Attribute.IsDefined(one, annotation, inherit: true)),
        .. type.GetProperties(AnyInstance).Where(one => Attribute.IsDefined(one, annotation, inherit: true)),
    ];

    /// <summary>The methods of a class that do what an interface asks.</summary>
    public static HashSet<MethodInfo> GetMethodsOfInterface<TClass, TInterface>() where TClass : class =>
        [.. typeof(TClass).GetInterfaceMap(typeof(TInterface)).TargetMethods];

    private static bool IsList(Type type) => type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>);
}
