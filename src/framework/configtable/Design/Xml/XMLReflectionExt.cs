using System.Diagnostics.CodeAnalysis;
using System.Reflection;
using System.Xml.Serialization;
using KXProtoBuf;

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

/// <summary>
/// The members of a class by their names in XML: attributes, elements directly below the object, and elements that hold a
/// list.
/// </summary>
public sealed class XMLMemberInfo
{
    private readonly OrderedDictionary<string, MemberInfo> attributes = [];
    private readonly OrderedDictionary<string, MemberInfo> elements = [];
    private readonly OrderedDictionary<string, MemberInfo> arrays = [];

    internal XMLMemberInfo(Type type)
    {
        const BindingFlags all = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;
        foreach (var member in type.GetFields(all).Concat<MemberInfo>(type.GetProperties(all)))
        {
            if (First<XmlAttributeAttribute>(member) is { } attribute)
                Add(attributes, attribute.AttributeName, member);
            else if (First<XmlElementAttribute>(member) is { } element)
                Add(elements, element.ElementName, member);
            else if (First<XmlArrayAttribute>(member) is { } array)
                Add(arrays, array.ElementName, member);
        }

        static T? First<T>(MemberInfo member) where T : Attribute => member.GetCustomAttributes<T>().FirstOrDefault();

        static void Add(OrderedDictionary<string, MemberInfo> map, string name, MemberInfo member) =>
            map.Add(name.Visible() ? name : member.Name, member);
    }

    public IReadOnlyDictionary<string, MemberInfo> Attributes => attributes;
    public IReadOnlyDictionary<string, MemberInfo> Elements => elements;
    public IReadOnlyDictionary<string, MemberInfo> Arrays => arrays;

    public IEnumerable<MemberInfo> AllMembers => attributes.Values.Concat(elements.Values).Concat(arrays.Values);

    public bool TryGetValue(string name, [NotNullWhen(true)] out MemberInfo? member) =>
        attributes.TryGetValue(name, out member) || elements.TryGetValue(name, out member) || arrays.TryGetValue(name, out member);

    /// <summary>Finds what a reg file means by a member's name and the name of the beans in it, if it has any.</summary>
    public bool TryGetValue(string? attrName, string? subBeanName, [NotNullWhen(true)] out MemberInfo? member)
    {
        member = null;
        if (subBeanName is null)
            return attrName is not null && attributes.TryGetValue(attrName, out member);
        return elements.TryGetValue(subBeanName, out member) || attrName is not null && arrays.TryGetValue(attrName, out member);
    }

    /// <summary>The classes of the members, and of what is in them if they are lists.</summary>
    public IEnumerable<Type> GetAllSubXMLTypes(Predicate<Type> predict) => AllMembers
        .Select(static member => member.GetFieldOrPropertyType())
        .Select(static type => type.IsArray ? type.GetElementType()!
            : type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>) ? type.GetGenericArguments()[0]
            : type)
        .Where(type => predict(type));
}

/// <summary>For the accessors of rows.</summary>
public class ConfigTableSerHelperArgs : ISerHelperArgs
{
    public virtual bool GenManulSealType => true;
    public virtual bool GenWarmUp => false;
    public virtual string ExtraWarmupObjectsInterface => "IExtraObjectsToWarmUpPBCT";
    public virtual string ClassTitle => "public class CTProtoBufBoost_AutoGen : ICTProtobufBooster";

    public virtual HashSet<Type> GetAllBoostTypes(Assembly assembly, Predicate<Type>? predict) =>
        XMLReflectionExt.GetAllXMLTypes(assembly, predict);

    /// <summary>Files of rows also contain messages, which have their own marks.</summary>
    public virtual List<MemberInfo> GetAllBoostMembers(Type type) => BasicPBBoostUtils.TryGetAllBoostMembers(type, out _) || type.IsDefined(typeof(ProtoContractAttribute))
        ? PBSerHelperArgs.GetAllBoostMembersEx(type)
        :
        [
            .. XMLReflectionExt.GetXMLMembersCached(type).AllMembers
                .Where(static member => !member.IsDefined(typeof(KXNoProtoMemberAttribute))),
            .. type.GetAllMembersOfAttr(typeof(KXProtoMemberAttribute)),
        ];
}
