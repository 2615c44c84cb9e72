using System.Text.RegularExpressions;

namespace KXFrameWork.XLS2XML.Analyze;

/// <summary>Makes beans of rows that other rows refer to, once for each conversion.</summary>
public sealed partial class RefTopBeanLoader(Context context)
{
    private readonly Dictionary<string, List<Bean>> beans = [];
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
        foreach (var member in beanDef.members)
        {
            if (context.MemberTypeCache.GetMemberType(member) != MemberType.REF_COLLECTION)
                continue;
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
        var column = member.ForeignRef!.Split('.') is [_, var second] ? second : member.ForeignRef.Split('.')[0];
        return beans.GetValueOrDefault(row[column] + member.SubBeanDef!.Name);
    }

    private (SheetTable? Table, string Column) Referenced(SheetTableSet tables, MemberDef member)
    {
        var key = member.ForeignKey!;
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
