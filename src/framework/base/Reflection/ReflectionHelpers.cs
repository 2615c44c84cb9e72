using System.Diagnostics.CodeAnalysis;
using System.Reflection;

namespace MLib;

/// <summary>What types and modules tell of themselves, and how source calls them.</summary>
public static partial class ReflectionHelpers
{
    private const BindingFlags AnyInstance = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;

    private static readonly HashSet<string> commonNamespaces =
        ["System", "System.Collections", "System.Collections.Generic", "System.Threading.Tasks"];

    private static readonly Dictionary<Type, string> keywords = new()
    {
        [typeof(void)] = "void", [typeof(bool)] = "bool", [typeof(byte)] = "byte", [typeof(char)] = "char",
        [typeof(decimal)] = "decimal", [typeof(double)] = "double", [typeof(float)] = "float", [typeof(int)] = "int",
        [typeof(long)] = "long", [typeof(sbyte)] = "sbyte", [typeof(short)] = "short", [typeof(string)] = "string",
        [typeof(uint)] = "uint", [typeof(ulong)] = "ulong", [typeof(ushort)] = "ushort",
    };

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

    /// <summary>The name as one writes it in source, such as Dictionary&lt;string, int&gt;; empty for null.</summary>
    /// <param name="includeNameSpace">False drops every namespace, true only the most common ones.</param>
    public static string GetSourceName(this Type? type, bool includeNameSpace = true)
    {
        if (type is null)
            return "";
        if (Nullable.GetUnderlyingType(type) is { } underlying)
            return GetSourceName(underlying) + "?";
        if (type.IsArray)
            return GetSourceName(type.GetElementType()) + "[]";
        if (keywords.TryGetValue(type, out var keyword))
            return keyword;

        // Not FullName: that spells out the assembly of every type argument.
        var name = type.ToString();
        // A type parameter lies in a namespace too, but its text doesn't say so.
        if (type.Namespace is { } space && (!includeNameSpace || commonNamespaces.Contains(space))
            && name.StartsWithG(space + "."))
            name = name[(space.Length + 1)..];
        name = name.Replace('+', '.');
        if (!type.IsGenericType || type.DeclaringType is { IsGenericType: true })
            return name;
        var arguments = type.GetGenericArguments().Select(one => GetSourceName(one, includeNameSpace));
        return $"{name[..name.IndexOf('`')]}<{string.Join(", ", arguments)}>";
    }

    public static string GetSourceName<T>(bool includeNameSpace = true) => typeof(T).GetSourceName(includeNameSpace);

    /// <summary>
    /// Orders types for generated source, compared by ordinals: simple types of the platform, arrays of them, their lists
    /// and other combinations; then our own types by name; last lists of those and whatever else combines them.
    /// </summary>
    public static string GetNameForSortG(this Type type)
    {
        var name = type.ToString();
        if (IsSimpleSystemType(name))
            return "0" + name;
        if (type.IsSimpleSystemTypeArray())
            return "1" + name;
        if (type.IsAllSystemTypes())
            return (IsList(type) ? "8" : "9") + name;
        if (IsList(type))
            return "|0" + name;
        return type.IsGenericType && InSystem(name) ? "|1" + name : name;
    }

    /// <param name="fullName">As <see cref="Type.ToString"/> has it.</param>
    public static bool IsSimpleSystemType(string fullName) =>
        InSystem(fullName) && HasOneDot(fullName) && !fullName.Contains('[');

    public static bool IsSimpleSystemTypeArray(this Type type) =>
        type.IsArray && IsSimpleSystemType(type.GetElementType()!.ToString());

    /// <summary>Nothing but the platform's types is in it.</summary>
    public static bool IsAllSystemTypes(this Type type)
    {
        if (type.IsPrimitive)
            return true;
        if (type.IsArray)
            return type.GetElementType()!.IsAllSystemTypes();
        var name = type.ToString();
        return InSystem(name) && (type.IsGenericType ? type.GetGenericArguments().All(IsAllSystemTypes) : HasOneDot(name));
    }

    /// <summary>Adds the namespaces that source needs to call the method.</summary>
    /// <param name="history">The types that were looked at; they aren't looked at again.</param>
    public static HashSet<string> GetAllNamespaces(MethodInfo method, HashSet<string> nameSpaces, HashSet<Type> history)
    {
        GetAllNamespaces(method.ReturnType, nameSpaces, history);
        foreach (var parameter in method.GetParameters())
            GetAllNamespaces(parameter.ParameterType, nameSpaces, history);
        return nameSpaces;
    }

    /// <inheritdoc cref="GetAllNamespaces(MethodInfo, HashSet{string}, HashSet{Type})"/>
    public static HashSet<string> GetAllNamespaces(Type type, HashSet<string> nameSpaces, HashSet<Type> history)
    {
        if (!history.Add(type))
            return nameSpaces;
        if (type.Namespace is { } space)
            nameSpaces.Add(space);
        foreach (var part in type.GetElementType() is { } element ? [element] : type.GetGenericArguments())
            GetAllNamespaces(part, nameSpaces, history);
        return nameSpaces;
    }

    private static bool InSystem(string fullName) => fullName.StartsWithG("System.");
    private static bool HasOneDot(string fullName) => fullName.AsSpan().Count('.') == 1;

    /// <summary>Whether the member itself carries the annotation, whatever its bases do. Never throws.</summary>
    /// <param name="log">Tells on the console when the annotations can't be read.</param>
    public static bool SafeIsDefined(this MemberInfo member, Type annotation, bool log = false)
    {
        try
        {
            return member.IsDefined(annotation, inherit: false);
        }
        catch (Exception e)
        {
            if (log)
                Mini.Error("调用[{0}.{1}.IsDefined]异常 [{2}]", member.DeclaringType.GetSourceName(), member.Name, e.Message);
            return false;
        }
    }

    /// <summary>The T on the type, or else on the nearest of its bases that has one.</summary>
    public static T? GetAttrNear<T>(this Type type) where T : Attribute
    {
        for (var level = type; level is not null && level != typeof(object); level = level.BaseType)
        {
            var found = (T[])level.GetCustomAttributes(typeof(T), inherit: false);
            Mini.ThrowIfTrue(found.Length > 1, "{0}有多个{1}", level, typeof(T));
            if (found is [var one])
                return one;
        }
        return null;
    }

    public static bool TryGetAttrNear<T>(this Type type, [NotNullWhen(true)] out T? value) where T : Attribute =>
        (value = type.GetAttrNear<T>()) is not null;

    /// <summary>The T that is declared on the member itself.</summary>
    public static T? GetAttrNoInherit<T>(this MemberInfo member) where T : Attribute =>
        member.GetCustomAttribute<T>(inherit: false);

    public static bool TryGetAttrNoInherit<T>(this MemberInfo member, [NotNullWhen(true)] out T? value) where T : Attribute =>
        (value = member.GetAttrNoInherit<T>()) is not null;

    // No extensions: the platform has some of the same names.

    public static T? GetCustomAttribute<T>(MemberInfo member) where T : Attribute => member.GetCustomAttribute<T>();
    public static T? GetCustomAttributG<T>(MemberInfo member) where T : Attribute => member.GetCustomAttribute<T>();
    public static T? GetCustomAttributeG<T>(Assembly module) where T : Attribute => module.GetCustomAttribute<T>();

    public static IEnumerable<T> GetCustomAttributes<T>(Type type, bool inherit) where T : Attribute =>
        type.GetCustomAttributes<T>(inherit);

    /// <summary>The annotations of a class, then those of its base, and so on.</summary>
    public static List<T> GetCustomAttributesOrderd<T>(Type type) where T : Attribute
    {
        List<T> list = [];
        FillCustomAttributesOrderd(list, type);
        return list;
    }

    public static void FillCustomAttributesOrderd<T>(List<T> list, Type type) where T : Attribute
    {
        if (!type.IsClass)
            return;
        for (var level = type; level is not null; level = level.BaseType)
            list.AddRange(level.GetCustomAttributes<T>(inherit: false));
    }
}
