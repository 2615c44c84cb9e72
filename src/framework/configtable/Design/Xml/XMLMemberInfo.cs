using System.Diagnostics.CodeAnalysis;
using System.Reflection;
using System.Xml.Serialization;

namespace KXFrameWork.ConfigTable;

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
