namespace KXFrameWork.SPojo;

/// <summary>What is known of classes, for developers.</summary>
public abstract partial class Saveable
{
    /// <summary>Looks at all these classes now. Those that are faulty are logged.</summary>
    public static void BuildTypeDictDictDevOnly(SPojoTypeContext typeContext, IEnumerable<Type> classes)
    {
        foreach (var type in classes)
            try
            {
                typeContext.TypesOf(type);
            }
            catch (Exception e)
            {
                logger.Error(e, "BuildTypeDictDictDevOnly[" + type.GetSourceName() + "]错误");
            }
    }

    /// <summary>JSON of the classes in use, with each attribute and its kind.</summary>
    public static string DumpAttrTypeDictDictDevOnly() =>
        Dump(static table => table.Types.ToArray().ToDictionary(static one => one.AttrName, static one => one.TypeEnum.ToString()));

    /// <summary>JSON of the attributes that came with no saved data so far, by class. They may be left over.</summary>
    public static string DumpUnusedAttrTypeDevOnly() =>
        Dump(static table => table.Types.ToArray().Where(static one => one.SetCount == 0).Select(static one => one.AttrName).ToList());

    /// <summary>The classes in use with those of their attributes, and the classes that lists of them have as items.</summary>
    public static (List<Type> Types, List<Type> ListItems) GetAllSavebleTypesDevOnly()
    {
        var all = SPojoTypeContext.Shared.AllTypes;
        var attrs = all.Values.SelectMany(static table => table.Types.ToArray()).ToList();
        return (
            [.. all.Keys.Union(attrs.Where(static one => one.TypeEnum == AttrTypeEnum.POJO).Select(static one => one.Type))],
            [.. attrs.Where(static one => one.IsPojoList()).Select(static one => one.ListItemType!).Distinct()]);
    }

    public static string DumpAttrTypeDictDictTypesDevOnly() => SPojoTypeContext.Shared.AllTypes.Keys.Select(ToStringCached).JoinByComma();

    private static string Dump<T>(Func<AttrTypeTable, T> describe) =>
        The<INJson>.One.ToJsonN(SPojoTypeContext.Shared.AllTypes.ToDictionary(
            static one => ToStringCached(one.Key), one => describe(one.Value))).IndentJsonG();
}
