using System.Reflection;
using System.Xml.Serialization;

namespace KXFrameWork.ConfigTable;

/// <summary>Classes as XML sees them, and their fields and properties as if they were one thing.</summary>
public static class XMLReflectionExt
{
    private static readonly Dictionary<Type, XMLMemberInfo> known = [];

    public static XMLMemberInfo GetXMLMembers(Type type) => new(type);

    public static XMLMemberInfo GetXMLMembersCached(Type type)
    {
        lock (known)
            return known.TryGetValue(type, out var members) ? members : known[type] = GetXMLMembers(type);
    }

    public static IEnumerable<Type> GetAllSubXMLTypes(Type type, Predicate<Type> predict) =>
        GetXMLMembersCached(type).GetAllSubXMLTypes(predict);

    /// <summary>The classes of a module that have a name in XML, and all that are in them.</summary>
    public static HashSet<Type> GetAllXMLTypes(Assembly assembly, Predicate<Type>? predict)
    {
        HashSet<Type> types = [];
        predict ??= static _ => true;
        foreach (var type in assembly.SafeGetTypes())
            if (type.IsDefined(typeof(XmlTypeAttribute), inherit: true) && predict(type))
                GetAllXMLTypesRecussive(types, type, predict);
        return types;
    }

    /// <summary>Adds a class and all that are in it.</summary>
    public static void GetAllXMLTypesRecussive(HashSet<Type> types, Type type, Predicate<Type> predict)
    {
        if (!types.Add(type))
            return;
        foreach (var part in GetAllSubXMLTypes(type, predict))
            GetAllXMLTypesRecussive(types, part, predict);
    }

    public static Type GetFieldOrPropertyType(this MemberInfo mi) =>
        mi.SafeGetFieldOrPropertyType() ?? throw new ArgumentException("Merrow程序编写错误");

    public static Type? SafeGetFieldOrPropertyType(this MemberInfo? mi) => mi switch
    {
        FieldInfo field => field.FieldType,
        PropertyInfo property => property.PropertyType,
        _ => null,
    };

    /// <summary>True when only the constructor can set it.</summary>
    public static bool? SafeGetFieldOrPropertyReadonly(this MemberInfo? mi) => mi switch
    {
        FieldInfo field => field.IsInitOnly,
        PropertyInfo property => !property.CanWrite,
        _ => null,
    };

    public static object? GetFieldOrPropertyValue(this MemberInfo? mi, object obj) => mi switch
    {
        FieldInfo field => field.GetValue(obj),
        PropertyInfo property => property.GetValue(obj),
        _ => null,
    };

    public static void SetFieldOrPropertyValue(this MemberInfo mi, object obj, object? v)
    {
        if (mi is FieldInfo field)
            field.SetValue(obj, v);
        else if (mi is PropertyInfo property)
            property.SetValue(obj, v);
        else
            throw new ArgumentException("SetFieldOrPropertyValue：程序编写错误：无效调用");
    }
}
