namespace KXFrameWork.SPojo;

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
