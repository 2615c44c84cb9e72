using System.Collections.Frozen;

namespace KXFrameWork.SPojo;

/// <summary>An attribute of an object, with its type; a free one of an object that isn't a dictionary has none.</summary>
internal readonly struct Attr(string name, AttrTypeEx? type)
{
    public string Name => name;
    public AttrTypeEx? Type => type;
    public int Index => type?.Index ?? -1;
    public bool Declared => Index >= 0;
}

/// <summary>How an attribute is kept and sent.</summary>
public enum AttrTypeEnum
{
    /// <summary>A number or a text. Times and enumerations are numbers here.</summary>
    SIMPLE,
    /// <summary>Another object, sent as its id.</summary>
    POJO,
    SIMPLE_LIST,
    STRING_LIST,
    /// <summary>Objects, sent as their ids.</summary>
    POJO_LIST,
    /// <summary>A struct that has a converter to text.</summary>
    USER_DEFINED,
}

/// <summary>What a class says about one of its attributes, for all its objects.</summary>
public sealed class AttrTypeEx
{
    private int setCount;

    public required string AttrName { get; init; }

    /// <summary>The place in the table of the class; -1 for what the values of a dictionary have in common.</summary>
    public required int Index { get; init; }

    /// <summary>As kept: a time is a long, an enumeration an int.</summary>
    public required Type Type { get; init; }

    public required AttrTypeEnum TypeEnum { get; init; }
    public Type? ListItemType { get; init; }
    public IUserTypeConverter? UserTypeConverter { get; init; }

    /// <summary>Makes an empty list with room for so many items.</summary>
    public Func<int, ISList>? Factory { get; init; }

    public bool Private { get; init; }
    public bool Public => !Private;
    public bool NeedFullControlToWrite { get; init; }

    /// <summary>The library's own, such as the id.</summary>
    public bool SysAttr => Saveable.IsInnerProp(AttrName);

    /// <summary>What tools call the type; null for what they can't edit.</summary>
    public string? TypeString =>
        TypeEnum != AttrTypeEnum.SIMPLE || SysAttr ? null
        : Type == typeof(string) ? "string"
        : Type == typeof(int) ? "int"
        : Type == typeof(float) ? "float"
        : null;

    /// <summary>How often it was loaded. Attributes that never are may be left over.</summary>
    public int SetCount => setCount;

    public bool IsSimpleListOrStringList() => TypeEnum is AttrTypeEnum.SIMPLE_LIST or AttrTypeEnum.STRING_LIST;
    public bool IsPojoList() => TypeEnum == AttrTypeEnum.POJO_LIST;

    internal void CountLoad() => setCount++;
}

/// <summary>The attributes of a class. Its objects keep their values by the index, in which 0 is the id.</summary>
public sealed class AttrTypeTable
{
    private readonly AttrTypeEx[] types;
    private readonly FrozenDictionary<string, AttrTypeEx> byName;

    internal AttrTypeTable(Type owner, List<AttrTypeEx> types, AttrTypeEx? free, bool needFullControlToWrite)
    {
        (Owner, this.types, Free, NeedFullControlToWrite) = (owner, [.. types], free, needFullControlToWrite);
        Lives = LifeCount.Of(owner);
        if (types.CountBy(static one => one.AttrName).FirstOrDefault(static one => one.Value > 1).Key is { } twice)
            throw new Exception("上层程序编写错误：抱歉，目前SPOJO底层不支持有两个相同名字的属性。{0}.{1}".f(owner, twice));
        byName = types.ToFrozenDictionary(static one => one.AttrName, StringComparer.Ordinal);
    }

    public Type Owner { get; }
    public int Count => types.Length;
    public ReadOnlySpan<AttrTypeEx> Types => types;
    public AttrTypeEx this[int index] => types[index];
    public AttrTypeEx? this[string name] => byName.GetValueOrDefault(name);

    /// <summary>What all values of a dictionary are.</summary>
    public AttrTypeEx? Free { get; }

    /// <summary>Whether free attributes can be written by their owner alone; the others say it themselves.</summary>
    public bool NeedFullControlToWrite { get; }

    public LifeCount Lives { get; }
}

/// <summary>Makes the table of a class from its properties. What can't be kept is left out without a word.</summary>
internal sealed class AttrTypeBuilder(SPojoTypeContext context, Type owner)
{
    private readonly List<AttrTypeEx> types = [];
    private SaveableMarks ownerMarks;

    public AttrTypeTable Build()
    {
        if (!typeof(Saveable).IsAssignableFrom(owner))
            throw new Exception("MW编程错误 [{0}]不是Saveable".f(owner));
        (ownerMarks, var properties) = SaveableClasses.Describe(owner);
        // Saved data names classes that may not have been used yet; most stand beside this one.
        context.Dorrin.AddAssemblies("Saveable", owner.Assembly);
        context.Dorrin.Register(owner, Saveable.ToStringCached(owner));
        // Everybody numbers the objects that they make, unless the class itself says no.
        Add(new(Saveable.ATTR_NAME_ID_STR, typeof(int), true,
            ownerMarks.HasFlag(SaveableMarks.NeedFullControlToWrite) ? SaveableMarks.None : SaveableMarks.FreeWrite));
        foreach (var property in properties.OrderByDescending(static one => one.IsPublic))
            if (IsAttribute(property))
                Add(property);
        return new(owner, types, Free(), ownerMarks.HasFlag(SaveableMarks.FreeWrite) ? false : OwnerNeedsFullControl);
    }

    private bool OwnerNeedsFullControl =>
        ownerMarks.HasFlag(SaveableMarks.NeedFullControlToWrite) || SPojoConfig.DefaultNeedFullControlToWrite;

    private bool IsAttribute(SaveableProperty property) =>
        !property.Marks.HasFlag(SaveableMarks.Ignore)
        && (property.Marks.HasFlag(SaveableMarks.Include) || (property.IsPublic && !SPojoConfig.IncludeAttrOnly))
        // Only a family has to remember which class an object is of.
        && (property.Name != Saveable.Type_NAME_STR || typeof(ISaveAsFamily).IsAssignableFrom(owner));

    private void Add(SaveableProperty property)
    {
        var marks = property.Marks;
        var isPrivate = marks.HasFlag(SaveableMarks.Private)
            || (ownerMarks.HasFlag(SaveableMarks.Private) && !marks.HasFlag(SaveableMarks.Public));
        var needFullControl = !marks.HasFlag(SaveableMarks.FreeWrite)
            && (marks.HasFlag(SaveableMarks.NeedFullControlToWrite) || OwnerNeedsFullControl);
        var name = SPojoConfig.LowerStartLetter ? property.Name.LowerBeginLetter()! : property.Name;
        if (Describe(name, types.Count, property.Type, isPrivate, needFullControl) is { } type)
            types.Add(type);
    }

    /// <summary>What the values of a dictionary are.</summary>
    private AttrTypeEx? Free()
    {
        for (var type = owner; type is not null; type = type.BaseType)
            if (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(AbstractSaveableDictionary<>))
                return Describe("", -1, type.GetGenericArguments()[0], false, false);
        return null;
    }

    private AttrTypeEx? Describe(string name, int index, Type type, bool isPrivate, bool needFullControl)
    {
        var kept = type == typeof(DateTime) ? typeof(long) : type.IsEnum ? typeof(int) : type;
        var item = type.IsGenericType && type.GetGenericTypeDefinition() == typeof(SList<>) ? type.GetGenericArguments()[0] : null;
        var converter = SPojoConfig.UserTypeConverters.GetValueOrDefault(type);
        if (KindOf(kept, item, converter) is not { } kind)
            return null;
        if (kind == AttrTypeEnum.POJO && (type.IsGenericType || type.IsNested))
            context.Dorrin.Register(type);
        return new()
        {
            AttrName = name,
            Index = index,
            Type = kept,
            TypeEnum = kind,
            ListItemType = item,
            UserTypeConverter = kind == AttrTypeEnum.USER_DEFINED ? converter : null,
            Factory = item is null ? null : context.Creator.GetListCreator(type),
            Private = isPrivate,
            NeedFullControlToWrite = needFullControl,
        };
    }

    private static AttrTypeEnum? KindOf(Type type, Type? item, IUserTypeConverter? converter) =>
        Saveable.IsNumberType(type) || type == typeof(string) ? AttrTypeEnum.SIMPLE
        : typeof(Saveable).IsAssignableFrom(type) ? AttrTypeEnum.POJO
        : item is null ? converter is null ? null : AttrTypeEnum.USER_DEFINED
        : Saveable.IsNumberType(item) ? AttrTypeEnum.SIMPLE_LIST
        : item == typeof(string) ? AttrTypeEnum.STRING_LIST
        : typeof(SaveablePojo).IsAssignableFrom(item) ? AttrTypeEnum.POJO_LIST
        : null;
}
