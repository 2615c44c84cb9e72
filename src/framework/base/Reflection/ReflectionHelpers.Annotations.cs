using System.Diagnostics.CodeAnalysis;
using System.Reflection;

namespace MLib;

public static partial class ReflectionHelpers
{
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
