using System.Collections;

namespace KXFrameWork.SPojo;

/// <summary>What an object holds, for tools and self-tests.</summary>
public abstract partial class Saveable
{
    /// <summary>As <see cref="GetAllAttrsDevOnly"/>, without allocations. Nobody may write meanwhile.</summary>
    [SPojoIgnore] public MDataEnum SmartStructEnum => new(this);

    /// <summary>The plain values and objects; those that are lists are in <see cref="GetAllSLists"/>.</summary>
    [SPojoIgnore] public Dictionary<string, object> Test_m_data => GetAllAttrsDevOnly().ToDictionary(static one => one.Name, static one => one.Value);

    /// <summary>By index; null for an object that is a dictionary.</summary>
    [SPojoIgnore] public object?[]? Test_M_Data_Array => (Attributes as SlotStore)?.Values;

    /// <inheritdoc cref="Test_M_Data_Array"/>
    [SPojoIgnore] public object?[]? Test_m_data_A => Test_M_Data_Array;

    /// <summary>Null for an object that is no dictionary.</summary>
    [SPojoIgnore] public Dictionary<string, object>? Test_M_data_Dict => (Attributes as MapStore)?.Values;

    [SPojoIgnore] public Dictionary<string, ISList> GetAllSLists => GetAllAttrsDevOnly()
        .Where(static one => one.Value is ISList).ToDictionary(static one => one.Name, static one => (ISList)one.Value);

    [SPojoIgnore]
    public HashSet<string> Test_changedAttrs
    {
        get
        {
            var attrs = new List<Attr>();
            Attributes.AddChanged(attrs);
            return [.. attrs.Select(static one => one.Name)];
        }
    }

    [SPojoIgnore] public int Test_SimpleAttrsCount => CountValues(static one => one is not Saveable and not ISList);
    [SPojoIgnore] public int Test_pojoAttrsCount => CountValues(static one => one is Saveable);
    [SPojoIgnore] public int Test_simpleListAttrsCount => CountValues(static one => one is ISList and not IEnumerable<Saveable?>);
    [SPojoIgnore] public int Test_pojoListAttrsCount => CountValues(static one => one is ISList and IEnumerable<Saveable?>);
    [SPojoIgnore] public string? Test_saveNameGCached => saveName;

    /// <summary>The attributes that have a value; the index is -1 for an entry of a dictionary.</summary>
    public IEnumerable<(int Index, string Name, object Value)> GetAllAttrsDevOnly()
    {
        foreach (var one in SmartStructEnum)
            yield return one;
    }

    /// <summary>The attribute is logged whenever the application writes it.</summary>
    public bool Traced(string attr) => traced?.Contains(attr) ?? false;

    public string DumpAttrIfSafe(string arg) =>
        SafeFind(arg) is { } found && Attributes[found] is { } value ? $"{arg} = {SavedText.OfAny(found, value)}" : arg + "不存在";

    /// <summary>The names of what a dictionary holds; nothing of other objects.</summary>
    /// <param name="names">Is emptied first.</param>
    public void SetAttrsToPooledList(ref KXPooledList names)
    {
        names.Clear();
        foreach (var name in (Attributes as MapStore)?.Values.Keys ?? Enumerable.Empty<string>())
            names.Add(name);
    }

    /// <summary>Drops what a newer record has, too. True when only the id is left.</summary>
    public bool RemoveIfHave(IDictionary newer)
    {
        var left = false;
        foreach (var (attr, _) in Attributes)
            if (attr.Name != ATTR_NAME_ID_STR)
                if (newer.Contains(attr.Name))
                    Attributes[attr] = null;
                else
                    left = true;
        return !left;
    }

    private int CountValues(Func<object, bool> match) => GetAllAttrsDevOnly().Count(one => match(one.Value));

    public struct MDataEnum
    {
        private StoredAttrs attrs;

        internal MDataEnum(Saveable pojo) => attrs = pojo.Attributes.GetEnumerator();

        public readonly (int Index, string Name, object Value) Current
        {
            get
            {
                var (attr, value) = attrs.Current;
                return (attr.Index, attr.Name, value);
            }
        }

        public bool MoveNext() => attrs.MoveNext();
        public readonly MDataEnum GetEnumerator() => this;
    }

    // What is known of classes, for developers.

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
