using System.Diagnostics.CodeAnalysis;
using System.Reflection;

namespace KXProtoBuf;

/// <summary>Finds the types that are messages without a mark: pairs and the like.</summary>
internal static class TupleTypes
{
    /// <summary>
    /// The one constructor that takes all public members, by their names. They can't be changed, except in types that call
    /// themselves tuples.
    /// </summary>
    public static bool TryResolve(Type type, [NotNullWhen(true)] out ConstructorInfo? constructor, out MemberInfo[] members)
    {
        constructor = null;
        members = [];
        if (type.IsAbstract || type.IsPrimitive || type.IsEnum || ContractMarks.IsMarked(type))
            return false;
        const BindingFlags visible = BindingFlags.Instance | BindingFlags.Public;
        var isTuple = type.Name.Contains("Tuple", StringComparison.Ordinal);
        var fields = type.GetFields(visible);
        var properties = Array.FindAll(type.GetProperties(visible), static one => one.GetIndexParameters().Length == 0);
        if (!isTuple && (fields.Any(static one => !one.IsInitOnly) || properties.Any(static one => one.GetSetMethod() is not null)))
            return false;
        MemberInfo[] all = [.. fields, .. properties];
        foreach (var candidate in type.GetConstructors())
        {
            var ordered = Array.ConvertAll(candidate.GetParameters(), one => Array.Find(all, member =>
                member.Name.Equals(one.Name, StringComparison.OrdinalIgnoreCase) && TypeOf(member) == one.ParameterType));
            if (ordered.Length == 0 || ordered.Length != all.Length || ordered.Contains(null))
                continue;
            if (constructor is not null)
                return false;
            (constructor, members) = (candidate, ordered!);
        }
        return constructor is not null;
    }

    private static Type TypeOf(MemberInfo member) =>
        member is FieldInfo field ? field.FieldType : ((PropertyInfo)member).PropertyType;
}
