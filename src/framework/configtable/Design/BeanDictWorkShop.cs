using System.Globalization;

namespace KXFrameWork.ConfigTable.Inner;

/// <summary>
/// Rows in the hands of a tool, by the full name of their type and by key. While it is open nobody can read the tables of
/// the program.
/// </summary>
public class BeanDictWorkShop : IDisposable
{
    private readonly IDisposable _TempFrozen;

    protected Dictionary<string, Dictionary<string, BaseBean>> _values = [];

    public BeanDictWorkShop(CTContext ctc)
    {
        CTContext = ctc;
        _TempFrozen = ctc.RunTimeFrozenChecker.TempFrozen("打包数据");
    }

    public CTContext CTContext { get; }
    public CTProtoBufTools CTProtoBufTools => CTContext.PBTools;
    public int Count => _values.Values.Sum(static rows => rows.Count);

    public static BeanDictWorkShop Wrap(CTContext ctc, Dictionary<string, Dictionary<string, BaseBean>> beanDict) =>
        new(ctc) { _values = beanDict };

    public static BeanDictWorkShop Wrap(CTContext ctc, Dictionary<Type, Dictionary<string, BaseBean>> beanDict) =>
        new(ctc) { _values = beanDict.ToDictionary(static one => one.Key.FullName!, static one => one.Value) };

    public void Dispose()
    {
        _TempFrozen.Dispose();
        GC.SuppressFinalize(this);
    }

    public void Visit(Action<Dictionary<string, Dictionary<string, BaseBean>>> visitor) => visitor(_values);

    /// <param name="visitAction">Gets each row, in order, how far it is from 0 to 1, its place from 1, and how many there are.</param>
    public void Visit(Action<BaseBean, float, int, int> visitAction)
    {
        var (count, index) = (Count, 0);
        EnumSorted((_, bean) => visitAction(bean, ++index / (float)count, index, count));
    }

    public BeanDictWorkShop SaveBin(string binFile)
    {
        CTProtoBufTools.Serialize(_values, binFile);
        return this;
    }

    /// <summary>Saves the rows in an order of their own: however they were loaded, they give the same file.</summary>
    public BeanDictWorkShop SaveSortedBin(string binFile)
    {
        Dictionary<string, Dictionary<string, BaseBean>> sorted = [];
        EnumPojoSorted((type, bean) => sorted.GetOrAdd(type).Add(bean.PK, bean));
        CTProtoBufTools.Serialize(sorted, binFile);
        return this;
    }

    /// <summary>Writes how many rows there are of each type.</summary>
    public BeanDictWorkShop SortSaveSummary(string? fileName)
    {
        if (fileName is not null)
            File.WriteAllLines(fileName, _values.OrderBy(static one => one.Key, StringComparer.CurrentCulture)
                .Select(static one => string.Create(CultureInfo.InvariantCulture, $"{one.Key} : {one.Value.Count}")));
        return this;
    }

    /// <summary>Writes all rows for people, who compare two such files.</summary>
    /// <param name="xmlOrHex">False for their bytes.</param>
    public BeanDictWorkShop SortSaveTXT(string? xmlFileName, bool xmlOrHex)
    {
        if (xmlFileName is null)
            return this;
        using var writer = new StreamWriter(xmlFileName);
        EnumPojoSorted((type, bean) =>
        {
            try
            {
                var text = xmlOrHex ? KXCommonToolsShared.SerializeXML(bean) : BitConverter.ToString(CTProtoBufTools.Serialize(bean));
                writer.WriteLine($"{type}\t[{bean.PK}]\r\n\t{text}");
            }
            catch (Exception e)
            {
                Mini.Error(e, "BeanDictWorkShop.SortSaveTXT 出现异常: {0}-{1}", type, bean.PK);
            }
        });
        return this;
    }

    /// <summary>In the order of a Chinese dictionary.</summary>
    internal void EnumPojoSorted(Action<string, BaseBean> action)
    {
        using (CNCultureSet.Create())
            EnumSorted(action);
    }

    private void EnumSorted(Action<string, BaseBean> action)
    {
        foreach (var (type, rows) in _values.OrderBy(static one => one.Key, StringComparer.CurrentCulture))
            foreach (var (_, bean) in rows.OrderBy(static one => one.Key, StringComparer.CurrentCulture))
                action(type, bean);
    }
}
