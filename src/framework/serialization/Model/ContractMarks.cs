/*
 * Reads the marks of three families, ProtoContract, DataContract and XmlType, and turns them into
 * numbered members. The constructor keeps what the type itself declares. GetMembers then walks the
 * type's fields and properties, takes an explicit number from GetTag, lets IsNumberedByName decide
 * about those without one, and deals out numbers to these at the end.
 */
using System.Reflection;
using System.Runtime.Serialization;
using System.Xml.Serialization;

namespace KXProtoBuf;

/// <summary>Says which members of a type its marks make members of the message, and under which numbers.</summary>
internal sealed class ContractMarks
{
    private readonly Type type;
    private readonly ProtoContractAttribute? contract;
    private readonly bool isData;
    private readonly bool isXml;
    private readonly bool inferTagFromName;

    public ContractMarks(Type type, bool inferTagFromName)
    {
        this.type = type;
        contract = type.GetCustomAttribute<ProtoContractAttribute>(inherit: false);
        isData = type.IsDefined(typeof(DataContractAttribute), inherit: false);
        isXml = type.IsDefined(typeof(XmlTypeAttribute), inherit: false);
        // The type's own setting wins; the argument counts only where there is no contract or it
        // leaves the question open.
        this.inferTagFromName = contract?.InferTagFromNameIfSet ?? inferTagFromName;
    }

    /// <summary>A member, its number, and what else its mark says.</summary>
    public readonly record struct Marked(MemberInfo Member, int Tag, ProtoMemberAttribute? Settings);

    public static bool IsMarked(Type type) =>
        type.IsDefined(typeof(ProtoContractAttribute), inherit: false)
        || type.IsDefined(typeof(DataContractAttribute), inherit: false)
        || type.IsDefined(typeof(XmlTypeAttribute), inherit: false);

    /// <summary>Members without a number of their own get the next ones, in the order of their names.</summary>
    public IEnumerable<Marked> GetMembers()
    {
        // Inherited members stay out because of DeclaredOnly, and so do static ones.
        const BindingFlags own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        var found = new List<Marked>();
        foreach (var member in type.GetFields(own).Concat<MemberInfo>(type.GetProperties(own)))
        {
            var settings = member.GetCustomAttribute<ProtoMemberAttribute>();
            var tag = GetTag(member, settings);
            // ProtoIgnore beats even an explicit number. The other ignoring marks matter only
            // where a member would come in without a ProtoMember mark or number.
            if (!member.IsDefined(typeof(ProtoIgnoreAttribute)) && (tag > 0 || IsNumberedByName(member, settings)))
                found.Add(new(member, tag, settings));
        }
        var next = contract?.ImplicitFirstTag ?? 1;
        // Unnumbered members sort first. With C at 5, B and A without numbers and a first tag of
        // 1, the result is A 1, B 2, C 5. Numbers are dealt out while the result is read, so
        // enumerate it once: a second pass would go on at 3.
        return found
            .OrderBy(static one => one.Tag)
            .ThenBy(static one => one.Settings?.Name ?? one.Member.Name, StringComparer.Ordinal)
            .Select(one => one.Tag > 0 ? one : one with { Tag = next++ });
    }

    /// <summary>Whether the type takes the member because it is public, without a mark.</summary>
    public static bool IsImplicitlyPublic(MemberInfo member) => !IsIgnored(member) && member switch
    {
        FieldInfo field => field.IsPublic,
        PropertyInfo property => property.GetGetMethod() is not null && property.GetIndexParameters().Length == 0
            && (MemberDecorator.CanWrite(property) || CanBeFilled(property.PropertyType)),
        _ => false,
    };

    /// <summary>
    /// The library's own mark goes before the data contract, and that before XML. Zero or less
    /// means that the member has no number.
    /// </summary>
    private int GetTag(MemberInfo member, ProtoMemberAttribute? settings)
    {
        if (settings is { Tag: > 0 })
            return settings.Tag;
        // Order is -1 unless it was set. With an offset of 10, Order 3 gives 13; Order 0 without
        // an offset gives 0 and so counts as unnumbered.
        if (isData && member.GetCustomAttribute<DataMemberAttribute>() is { Order: >= 0 } data)
            return data.Order + (contract?.DataMemberOffset ?? 0);
        // An XmlElement without an Order yields -1, which GetMembers also takes for no number.
        if (isXml)
            return member.GetCustomAttribute<XmlElementAttribute>()?.Order ?? member.GetCustomAttribute<XmlArrayAttribute>()?.Order ?? 0;
        return 0;
    }

    /// <summary>
    /// Any one of four grounds is enough: a ProtoMember mark without a number, all public members,
    /// all fields, or names allowed for data and XML marks. Delegates are left out of all fields,
    /// which also keeps out the fields behind events.
    /// </summary>
    private bool IsNumberedByName(MemberInfo member, ProtoMemberAttribute? settings) =>
        settings is not null
        || contract?.ImplicitFields == ImplicitFields.AllPublic && IsImplicitlyPublic(member)
        || contract?.ImplicitFields == ImplicitFields.AllFields && member is FieldInfo field && !IsIgnored(member)
            && !field.FieldType.IsSubclassOf(typeof(Delegate))
        || inferTagFromName && !IsIgnored(member)
            && (isData && member.IsDefined(typeof(DataMemberAttribute))
                || isXml && (member.IsDefined(typeof(XmlElementAttribute)) || member.IsDefined(typeof(XmlArrayAttribute))));

    private static bool IsIgnored(MemberInfo member) =>
        member.IsDefined(typeof(ProtoIgnoreAttribute))
        || member.IsDefined(typeof(IgnoreDataMemberAttribute))
        || member.IsDefined(typeof(XmlIgnoreAttribute))
        || member.IsDefined(typeof(NonSerializedAttribute));

    /// <summary>Reading changes such an object in place, and so needs no setter.</summary>
    private static bool CanBeFilled(Type type) =>
        !type.IsValueType && !type.IsArray && (IsMarked(type) || CollectionTypes.GetItemType(type) is not null);
}
