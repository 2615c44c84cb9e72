/*
 * Cuts the text of one cell into pieces, and each piece into fields, to make the beans of a
 * collection. LoadCollection decides whether the cell fills, clears or leaves the collection.
 * Create then makes one bean for each piece; the first cut uses the member's separator, the second
 * that of the bean definition.
 */
namespace KXFrameWork.XLS2XML.Analyze;

/// <summary>Makes beans of a text that holds several, with several fields each.</summary>
internal sealed class SubBeanLoader(Context context)
{
    public void LoadCollection(Bean mainBean, MemberDef member, string column, BeanContext beanContext)
    {
        if (!mainBean.Row.Table.Has(column))
            return;
        var text = mainBean.Row[column];
        if (beanContext.IsHotFix && text.InVisible())
            return;
        // Only a whole cell that equals the mark clears; outside a hot fix the same text is split
        // like any other.
        if (beanContext.IsHotFix && text == beanContext.ClearTag)
            Clear(mainBean, member);
        else
            mainBean.AppendToCollection(member.Name, text.InVisible()
                ? null
                : [.. Split(text, member.Split).Select(piece => Create(mainBean, member.SubBeanDef!, piece, column, beanContext))]);
    }

    private void Clear(Bean mainBean, MemberDef member)
    {
        // A collection without a name can't be cleared by name, so the parent clears what stands
        // under the main bean's name; without a parent there is only a warning.
        if (member.Name.Visible())
            mainBean.Clear(member.Name);
        else if (mainBean.Parent is { } parent)
            parent.Clear(mainBean.Name);
        else
            context.Warning("MainBean[{0}]下面的匿名Collection有清理符号", mainBean.Name);
    }

    private Bean Create(Bean mainBean, BeanDef beanDef, string piece, string column, BeanContext beanContext)
    {
        var bean = new Bean(beanDef.Name!, mainBean, mainBean.Row);
        var fields = Split(piece, beanDef.Split);
        foreach (var member in beanDef.members)
        {
            var name = member.Name ?? throw new RegInvalidException(context.RegFile, "variable", "type", member.MyType ?? "", "没有定义name");
            // Take "5,,7" cut at commas. FromIndex 3 is outside, so Value or else DefaultValue is
            // used, in a hot fix too. FromIndex 1 is blank: it gives DefaultValue, or the blank
            // itself if there is none; in a hot fix a blank with a default adds nothing.
            if (member.FromIndex < 0 || member.FromIndex >= fields.Length)
                bean.Add(name, member.Value ?? member.DefaultValue);
            else if (fields[member.FromIndex] is var field && (field.Visible() || string.IsNullOrEmpty(member.DefaultValue)))
                bean.Add(name, field, column);
            else if (!beanContext.IsHotFix)
                bean.Add(name, member.DefaultValue);
        }
        return bean;
    }

    /// <summary>Keeps empty pieces. In a reg file a line break is written as \n; without a separator any blank is one.</summary>
    private static string[] Split(string text, string? separator) => separator switch
    {
        null or "" => text.Split((char[]?)null),
        @"\n" => text.Split('\n'),
        _ => text.Split(separator),
    };
}
