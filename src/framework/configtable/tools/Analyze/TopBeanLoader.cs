/*
 * Turns a row into a bean by going through the members of its definition; the kind that
 * MemberTypeCache reports decides how LoadMember fills each. For numbered columns LoadMember calls
 * Create again on the same row, once for each index. Rows that are referred to are only looked up
 * here, so RefTopBeanLoader must have loaded them before; it makes them through CreateTopBean.
 */
using System.Globalization;

namespace KXFrameWork.XLS2XML.Analyze;

/// <summary>Makes beans of whole rows.</summary>
public sealed class TopBeanLoader(Context context)
{
    private readonly SubBeanLoader subBeans = new(context);

    /// <summary>Null when a cell is blank that no bean can do without.</summary>
    public Bean? CreateTopBean(SheetRow row, BeanDef beanDef, BeanContext beanContext, Bean? parent) =>
        Create(row, beanDef, beanContext, parent, index: null);

    /// <param name="index">Stands in the names of columns for "[index]".</param>
    private Bean? Create(SheetRow row, BeanDef beanDef, BeanContext beanContext, Bean? parent, int? index)
    {
        var bean = new Bean(beanDef.Name!, parent, row);
        foreach (var member in beanDef.members)
        {
            // With index 2, "item[index]" reads the column "item2".
            var column = index is { } number
                ? member.FromCol?.Replace("[index]", number.ToString(CultureInfo.InvariantCulture), StringComparison.Ordinal)
                : member.FromCol;
            // One blank cell gives up the whole bean, not just this member. The row raises an
            // error for a column that its table lacks, so a required column must be there, in a
            // hot fix too.
            if (member.NotNull && row[column ?? ""].InVisible())
                return null;
            LoadMember(bean, member, column, beanContext);
        }
        return bean;
    }

    private void LoadMember(Bean bean, MemberDef member, string? column, BeanContext beanContext)
    {
        switch (context.MemberTypeCache.GetMemberType(member))
        {
            case MemberType.CONSTANT:
                bean.Add(member.Name!, member.Value);
                break;
            case MemberType.TOP_ATTRIBUTE:
                LoadAttribute(bean, member, column, beanContext);
                break;
            case MemberType.SPLITTED_ATTRIBUTE:
                throw new RegInvalidException(context.RegFile, "variable", "name", member.Name!, "这里不能用split。");
            case MemberType.REF_COLLECTION:
                bean.AppendToCollection(member.Name, context.RefTopBeanLoader.Find(bean.Row, member));
                break;
            // Both ends count: FromIndex 1 and EndIndex 3 try 1, 2 and 3. Max keeps Range from
            // failing on a negative count when EndIndex is far below FromIndex. An index whose
            // required cell is blank is left out, and the later ones are still tried.
            case MemberType.INDEXED_COLLECTION:
                bean.AppendToCollection(member.Name,
                [
                    .. from index in Enumerable.Range(member.FromIndex, Math.Max(0, member.EndIndex - member.FromIndex + 1))
                       let item = Create(bean.Row, member.SubBeanDef!, beanContext, bean, index)
                       where item is not null
                       select item,
                ]);
                break;
            case MemberType.SPLITTED_COLLECTION:
                subBeans.LoadCollection(bean, member, column!, beanContext);
                break;
        }
    }

    private void LoadAttribute(Bean bean, MemberDef member, string? column, BeanContext beanContext)
    {
        string? text = null;
        if (column.Visible())
        {
            // Without its column a member isn't added at all, not even with its default. A hot-fix
            // workbook may bring just the columns it changes, so there it gives no warning.
            if (!bean.Row.Table.Has(column))
            {
                if (!beanContext.IsHotFix)
                    context.WarnOfMissingColumn(bean.Row.Table, column);
                return;
            }
            text = bean.Row[column];
        }
        // A member without a column gets here too, with null. Outside a hot fix it takes the
        // default if there is one; otherwise null or the empty text goes on to the bean.
        if (text.InVisible())
        {
            if (beanContext.IsHotFix)
                return;
            if (member.DefaultValue.Visible())
                text = member.DefaultValue;
        }
        bean.Add(member.Name!, text, column);
    }
}
