namespace MLib;

public static partial class ReflectionHelpers
{
    private static readonly HashSet<string> commonNamespaces =
        ["System", "System.Collections", "System.Collections.Generic", "System.Threading.Tasks"];

    private static readonly Dictionary<Type, string> keywords = new()
    {
        [typeof(void)] = "void", [typeof(bool)] = "bool", [typeof(byte)] = "byte", [typeof(char)] = "char",
        [typeof(decimal)] = "decimal", [typeof(double)] = "double", [typeof(float)] = "float", [typeof(int)] = "int",
        [typeof(long)] = "long", [typeof(sbyte)] = "sbyte", [typeof(short)] = "short", [typeof(string)] = "string",
        [typeof(uint)] = "uint", [typeof(ulong)] = "ulong", [typeof(ushort)] = "ushort",
    };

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
}
