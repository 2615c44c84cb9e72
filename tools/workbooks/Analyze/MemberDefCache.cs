/*
 * Sorts each member of a reg file by which of its attributes are filled in, and remembers the
 * result. GetMemberType sends collections to CollectionType, which throws when something is
 * missing, and the others to AttributeType, which warns and falls back to DUMMY. SetDummy
 * overrules whatever was found before.
 */
namespace KXFrameWork.XLS2XML;

/// <summary>
/// Tells where members get their content, while one reg file is converted. It finds out once, so that a mistake is
/// reported once.
/// </summary>
/// <param name="regFile">Its whole path, for reports.</param>
public sealed class MemberDefCache(string regFile, Action<string> warning)
{
    /// <summary>
    /// Keyed by the object itself, as MemberDef defines no equality: two members that read alike
    /// are judged separately.
    /// </summary>
    private readonly Dictionary<MemberDef, MemberType> types = [];

    public MemberType GetMemberType(MemberDef member)
    {
        // When the judgement throws, nothing is stored, so asking again throws again.
        if (!types.TryGetValue(member, out var type))
            types[member] = type = member.MyType == "collection" ? CollectionType(member) : AttributeType(member);
        return type;
    }

    /// <summary>Leaves the member out from now on.</summary>
    public void SetDummy(MemberDef member) => types[member] = MemberType.DUMMY;

    private MemberType CollectionType(MemberDef member)
    {
        if (member.SubBeanDef is null)
            throw Invalid("没有定义SubBean。");
        // A foreign key decides before any index or column is looked at.
        if (member.ForeignKey.Visible())
            return member.ForeignRef.Visible() ? MemberType.REF_COLLECTION : throw Invalid("没有定义ForeignRef。");
        if (member.FromIndex < 0)
            return member.FromCol.Visible() ? MemberType.SPLITTED_COLLECTION : throw Invalid("没有定义数据来源。");
        return member.EndIndex >= 0 ? MemberType.INDEXED_COLLECTION : throw Invalid("没有定义EndIndex。");

        RegInvalidException Invalid(string reason) => member.Name.Visible()
            ? new(regFile, "variable", "name", member.Name, reason)
            : new(regFile, "variable", "type", "collection", reason);
    }

    private MemberType AttributeType(MemberDef member)
    {
        if (member.Name.InVisible())
        {
            warning($"{regFile}<variable/>: 没有定义name");
            return MemberType.DUMMY;
        }
        if (member.Value.Visible())
        {
            // Here -1 stands for an index that wasn't given, so 0 counts as given.
            if (member.DefaultValue.Visible() || member.ForeignKey.Visible() || member.ForeignRef.Visible()
                || member.FromCol.Visible() || member.EndIndex != -1 || member.FromIndex != -1)
                warning($"{regFile}<variable name={member.Name}/>: 属性有固定值，数据源没有效果。");
            return MemberType.CONSTANT;
        }
        if (member.FromCol.Visible())
            return MemberType.TOP_ATTRIBUTE;
        // Has to come before the default value: a member with both is a field that falls back on
        // its default. One with a default alone becomes a TOP_ATTRIBUTE without a column.
        if (member.FromIndex >= 0)
            return MemberType.SPLITTED_ATTRIBUTE;
        if (member.DefaultValue.Visible())
            return MemberType.TOP_ATTRIBUTE;
        warning($"RegFile可能有误: <variable name = \"{member.Name}\"/>: 没有定义数据来源。");
        return MemberType.DUMMY;
    }
}
