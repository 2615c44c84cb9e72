using System.Runtime.InteropServices;
using KXProtoBuf;

namespace KXFrameWork.ConfigTable;

/// <summary>
/// Sorts rows by their type and <see cref="BaseBean.PK"/>. Of several with the same, the last one stays. Types come in the
/// order of their first rows.
/// </summary>
public static class BeanDictConverter
{
    public static Dictionary<Type, Dictionary<string, BaseBean>> Convert(List<BaseBean> beanList, CTContext ctc)
    {
        Dictionary<Type, Dictionary<string, BaseBean>> tables;
        if (MWPBConfig.SmartBeanList2Dict)
        {
            // Counted first, no table has to grow.
            var counts = new Dictionary<Type, int>(ctc.KnowCTProtobufTypes.Value?.GetBaseBeanAllTypesStrictlyOrderedNew().Count ?? 0);
            foreach (var bean in beanList)
                CollectionsMarshal.GetValueRefOrAddDefault(counts, bean.GetType(), out _)++;
            tables = new(counts.Count);
            foreach (var (type, count) in counts)
                tables.Add(type, new(count));
        }
        else
            tables = [];
        return Fill(tables, beanList);
    }

    /// <summary>Lets go of the rows in the list as soon as they are sorted.</summary>
    public static Dictionary<Type, Dictionary<string, BaseBean>> ConvertAndClearList(ref List<BaseBean> beanList, CTContext ctc)
    {
        var tables = Convert(beanList, ctc);
        beanList.Clear();
        return tables;
    }

    /// <param name="nbd">Kept, not copied.</param>
    public static IBeanHolder Convert(Dictionary<Type, Dictionary<string, BaseBean>> nbd) => new DefaultBeanHolderImpl(nbd);

    /// <param name="oldBD">Its names and keys don't matter.</param>
    public static Dictionary<Type, Dictionary<string, BaseBean>> Convert(Dictionary<string, Dictionary<string, BaseBean>> oldBD) =>
        Fill([], oldBD.Values.SelectMany(static rows => rows.Values));

    /// <summary>By the full names of the types.</summary>
    public static Dictionary<string, Dictionary<string, BaseBean>> Convert2BD(List<BaseBean> beanList)
    {
        var tables = new Dictionary<string, Dictionary<string, BaseBean>>();
        foreach (var bean in beanList)
            tables.GetOrAdd(bean.GetType().FullName!)[bean.PK] = bean;
        return tables;
    }

    public static void SafeDispose(ref Dictionary<string, Dictionary<string, BaseBean>>? bd)
    {
        foreach (var rows in bd?.Values ?? Enumerable.Empty<Dictionary<string, BaseBean>>())
            rows.Clear();
        bd?.Clear();
        bd = null;
    }

    private static Dictionary<Type, Dictionary<string, BaseBean>> Fill(
        Dictionary<Type, Dictionary<string, BaseBean>> tables, IEnumerable<BaseBean> rows)
    {
        // Rows of a type mostly follow each other.
        Type? type = null;
        Dictionary<string, BaseBean> table = null!;
        foreach (var bean in rows)
        {
            if (bean.GetType() != type)
                table = tables.GetOrAdd(type = bean.GetType());
            table[bean.PK] = bean;
        }
        return tables;
    }
}
