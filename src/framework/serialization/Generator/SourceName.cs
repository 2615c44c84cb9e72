/*
 * Writes a type's full C# name, starting at the global namespace, by recursion through array
 * elements and generic arguments.
 */
using System.Globalization;
using System.Text.RegularExpressions;

namespace KXProtoBuf;

/// <summary>Names of types for generated code, which has to find them whatever else is there.</summary>
internal static partial class SourceName
{
    public static string Of(Type type)
    {
        if (type.IsArray)
            return $"{Of(type.GetElementType()!)}[{new string(',', type.GetArrayRank() - 1)}]";
        // A nested type also lists its outer types' arguments, outermost first. The queue deals
        // them out from left to right: Dictionary<string, int>.Enumerator uses both at `2 and
        // leaves none for Enumerator.
        var arguments = new Queue<Type>(type.GetGenericArguments());
        var definition = type.IsGenericType ? type.GetGenericTypeDefinition() : type;
        return "global::" + Arity().Replace(definition.FullName!.Replace('+', '.'), match =>
            $"<{string.Join(", ", Enumerable.Range(0, int.Parse(match.ValueSpan[1..], CultureInfo.InvariantCulture)).Select(_ => Of(arguments.Dequeue())))}>");
    }

    [GeneratedRegex("`[0-9]+")]
    private static partial Regex Arity();
}
