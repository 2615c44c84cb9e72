/*
 * Builds trees of beans from the rows of a workbook, as a BeanDef describes them. TopBeanLoader
 * goes through the members and fills the bean by the MemberType of each; it leaves cells that hold
 * several beans to SubBeanLoader and gets referenced rows from RefTopBeanLoader, which it reaches
 * through the shared Context. Find only looks up what LoadRefTopBeansToCache has prepared, so that
 * has to run before beans are made of rows that refer to others.
 */
using System.Globalization;
using System.Text.RegularExpressions;

namespace KXFrameWork.XLS2XML.Analyze;

/// <summary>Makes beans of whole rows.</summary>
public sealed class TopBeanLoader(Context context)
{
    /// <summary>
    /// Context creates this loader within its own constructor, before its RefTopBeanLoader is set,
    /// so the context may only be stored at this point, not used.
    /// </summary>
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
            // With index 2, "item[index]" becomes "item2". The other attributes of the member are
            // left as they are.
            var column = index is { } number
                ? member.FromCol?.Replace("[index]", number.ToString(CultureInfo.InvariantCulture), StringComparison.Ordinal)
                : member.FromCol;
            // One blank cell drops the whole bean, along with the members already loaded; this
            // holds for hot-fix rows too.
            if (member.NotNull && row[column ?? ""].InVisible())
                return null;
            LoadMember(bean, member, column, beanContext);
        }
        return bean;
    }

    private void LoadMember(Bean bean, MemberDef member, string? column, BeanContext beanContext)
    {
        // DUMMY has no case, which is how such a member is left out.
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
                // Find may give null; a collection with a name is then still created, but empty.
                bean.AppendToCollection(member.Name, context.RefTopBeanLoader.Find(bean.Row, member));
                break;
            case MemberType.INDEXED_COLLECTION:
                // Both ends count: from 1 to 3 makes three beans. An end before the start would
                // give Range a negative count, which throws, hence the Max. Numbers whose bean
                // comes back null are skipped.
                bean.AppendToCollection(member.Name,
                [
                    .. from index in Enumerable.Range(member.FromIndex, Math.Max(0, member.EndIndex - member.FromIndex + 1))
                       let item = Create(bean.Row, member.SubBeanDef!, beanContext, bean, index)
                       where item is not null
                       select item,
                ]);
                break;
            case MemberType.SPLITTED_COLLECTION:
                // The column can't be null, since a member only gets this type when its FromCol is
                // filled in.
                subBeans.LoadCollection(bean, member, column!, beanContext);
                break;
        }
    }

    private void LoadAttribute(Bean bean, MemberDef member, string? column, BeanContext beanContext)
    {
        string? text = null;
        if (column.Visible())
        {
            if (!bean.Row.Table.Has(column))
            {
                // Without the column the attribute is left out, even if it has a default value.
                // Hot-fix workbooks may leave out columns they don't change, so they get no
                // warning.
                if (!beanContext.IsHotFix)
                    context.WarnOfMissingColumn(bean.Row.Table, column);
                return;
            }
            text = bean.Row[column];
        }
        if (text.InVisible())
        {
            // Adding nothing is what leaves the member unchanged. A default here would overwrite
            // the value that the hot-fix didn't mention.
            if (beanContext.IsHotFix)
                return;
            if (member.DefaultValue.Visible())
                text = member.DefaultValue;
        }
        // The column goes along so that RowCheck can point to the cell. A null text is kept in the
        // bean but not written to the XML.
        bean.Add(member.Name!, text, column);
    }
}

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
        // The mark has to be recognised before splitting, or it would become a bean. In other
        // workbooks it is ordinary text.
        if (beanContext.IsHotFix && text == beanContext.ClearTag)
            Clear(mainBean, member);
        else
            mainBean.AppendToCollection(member.Name, text.InVisible()
                ? null
                : [.. Split(text, member.Split).Select(piece => Create(mainBean, member.SubBeanDef!, piece, column, beanContext))]);
    }

    private void Clear(Bean mainBean, MemberDef member)
    {
        // A collection without a name can't be listed as cleared by this bean, so the parent lists
        // the bean's name instead. A top bean has no parent to do so, and only a warning remains.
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
        // Empty pieces keep the later fields in position: "1,,3" split at the comma still has 3 at
        // index 2.
        var fields = Split(piece, beanDef.Split);
        foreach (var member in beanDef.members)
        {
            var name = member.Name ?? throw new RegInvalidException(context.RegFile, "variable", "type", member.MyType ?? "", "没有定义name");
            // A text with too few fields is no mistake: for "1,2" a member with index 2 takes its
            // fixed value or its default. A blank field within the text takes the default too,
            // except in a hot-fix, where it is left out.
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

/// <summary>Makes beans of rows that other rows refer to, once for each conversion.</summary>
public sealed partial class RefTopBeanLoader(Context context)
{
    /// <summary>
    /// The key is the text of the key cell followed by the bean's name: "12" and "Item" give
    /// "12Item". Find has to build it the same way.
    /// </summary>
    private readonly Dictionary<string, List<Bean>> beans = [];
    /// <summary>
    /// By the path from the foreign key, with forward slashes, so that each workbook is read once
    /// however many members name it.
    /// </summary>
    private readonly Dictionary<string, SheetTableSet> workbooks = [];

    /// <summary>"[workbook]column".</summary>
    [GeneratedRegex(@"\[(.+)\](.+)")]
    public static partial Regex RegexCrossFile { get; }

    /// <summary>The workbook that a foreign key names, or null if it means the member's own.</summary>
    public static string? WorkbookOf(string? foreignKey) =>
        foreignKey.Visible() && RegexCrossFile.Match(foreignKey) is { Success: true } match
            ? match.Groups[1].Value.Replace('\\', '/')
            : null;

    /// <summary>Gets ready for the rows of a definition, and for those that they refer to.</summary>
    public void LoadRefTopBeansToCache(SheetTableSet tables, BeanDef beanDef, BeanContext beanContext)
    {
        // Beans are added to what is there already, so a second run for the same definition would
        // double them.
        foreach (var member in beanDef.members)
        {
            if (context.MemberTypeCache.GetMemberType(member) != MemberType.REF_COLLECTION)
                continue;
            // The deeper references come first, because CreateTopBean below looks them up at once
            // for each row.
            LoadRefTopBeansToCache(tables, member.SubBeanDef!, beanContext);
            var (table, column) = Referenced(tables, member);
            foreach (var row in table?.Rows ?? [])
                if (context.TopBeanLoader.CreateTopBean(row, member.SubBeanDef!, beanContext, parent: null) is { } bean)
                    beans.GetOrAdd(row[column] + bean.Name).Add(bean);
        }
    }

    /// <summary>The beans whose key is the one that this row names; null if there are none.</summary>
    public List<Bean>? Find(SheetRow row, MemberDef member)
    {
        // Both "items.id" and "id" mean the column "id" of this row. Rows that name the same key
        // get the same Bean objects, which have no parent.
        var column = member.ForeignRef!.Split('.') is [_, var second] ? second : member.ForeignRef.Split('.')[0];
        return beans.GetValueOrDefault(row[column] + member.SubBeanDef!.Name);
    }

    private (SheetTable? Table, string Column) Referenced(SheetTableSet tables, MemberDef member)
    {
        var key = member.ForeignKey!;
        // "[items]id" means the column "id" in the first table of that workbook; if it has no
        // table, the member finds no beans.
        if (WorkbookOf(key) is { } workbook)
            return (Load(workbook).Tables.FirstOrDefault(), RegexCrossFile.Match(key).Groups[2].Value);
        if (key.Split('.') is not [var table, var column, ..])
            throw new RegInvalidException(context.RegFile, "variable", "foreignKey", key, "应写成“表.列”或“[文件]列”。");
        return (tables[table], column);
    }

    private SheetTableSet Load(string workbook)
    {
        if (!workbooks.TryGetValue(workbook, out var tables))
            workbooks[workbook] = tables =
                ExcelTool.LoadDataFromExcel(context.Options, context.XlsPath, workbook, message => context.Warning(message));
        return tables;
    }
}
