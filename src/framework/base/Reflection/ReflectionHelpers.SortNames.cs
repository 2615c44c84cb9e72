using System.Reflection;

namespace MLib;

public static partial class ReflectionHelpers
{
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
}
