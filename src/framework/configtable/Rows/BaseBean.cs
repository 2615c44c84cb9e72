using System.Xml.Serialization;

namespace KXFrameWork.ConfigTable;

/// <summary>
/// A row of a config table. It is found by its type and <see cref="PK"/>, and everybody reads the same object: nobody
/// changes it after loading.
/// </summary>
/// <remarks>What is stored are members with marks for XML. A row type has a constructor without arguments.</remarks>
public abstract class BaseBean
{
    public static readonly IEnumerable<BaseBean> EmptyIEnumable = [];

    /// <summary>By key, as people sort.</summary>
    public static readonly Comparison<BaseBean> Compair =
        static (a, b) => StringComparer.CurrentCulture.Compare(a.PK, b.PK);

    public static readonly Comparison<BaseBean> CompairOrdinal = CompareByOrdinal;

    /// <summary>The row only changes the one with its type and key; that is for the design side.</summary>
    [XmlAttribute("_KXFrameWork_Inner_HotFix")] public bool KXFrameWork_IsHotFix;

    /// <summary>XML names of the members that a hot fix brings, joined by "/".</summary>
    [XmlAttribute("_KXFrameWork_Inner_HotFixFields")] public string? KXFrameWork_HotFixFields;

    /// <summary>XML names of the members that a hot fix clears.</summary>
    [XmlAttribute("_KXFrameWork_Inner_ClearFields")] public string? KXFrameWork_ClearFields;

    protected BaseBean() => LoadContext.I.TryIndex(this);

    /// <summary>The row's key among those of its type.</summary>
    [XmlIgnore] public abstract string PK { get; }

    /// <summary>
    /// Builds what follows from the stored members, after all rows are loaded and again after a hot fix. The tables can't
    /// be read meanwhile. Rows within rows aren't bound.
    /// </summary>
    public virtual void InitBind() { }

    public virtual void AfterLoadFromXml() { }

    [XmlIgnore] public virtual string? DisplayName { get; set; }

    /// <summary>Null, and lines in the log, when the text is no T.</summary>
    public static T? Create<T>(string xml) where T : BaseBean
    {
        var bean = KXCommonToolsShared.DeserializeXML<T>(xml);
        bean?.InitBind();
        return bean;
    }

    public static int CompareByOrdinal<T>(T a, T b) where T : BaseBean => string.CompareOrdinal(a.PK, b.PK);
}

/// <summary>Rows of this type are found by their key also when they are inside other rows.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class IndexedAttribute : Attribute;

/// <summary>
/// What players pay, win and keep hangs on this, also when a mod is long gone. So rows of mods change nothing of it: a type's rows
/// stay the game's own, and a member stays as the game has it; in a new row it has no value.
/// </summary>
[AttributeUsage(AttributeTargets.Class | AttributeTargets.Field)]
public sealed class NotForModsAttribute : Attribute;

/// <summary>Remembers the <see cref="IndexedAttribute">indexed</see> rows that a thread makes while it loads a table.</summary>
public sealed class LoadContext
{
    private const int FirstCapacity = 4096;

    [ThreadStatic] private static LoadContext? ofThread;

    private readonly Dictionary<Type, bool> isIndexed = [];
    private List<BaseBean>? created;

    private LoadContext() { }

    /// <summary>For all threads. Set it at boot; nothing turns it off again.</summary>
    public static bool GlobalEnableIndex { get; set; }

    /// <summary>The calling thread's own.</summary>
    public static LoadContext I => ofThread ??= new();

    /// <summary>For what this thread loads.</summary>
    public bool EnableIndex { get; set; }

    public void TryIndex(BaseBean bb)
    {
        if (GlobalEnableIndex && EnableIndex && IsIndexed(bb.GetType()))
            (created ??= new(FirstCapacity)).Add(bb);
    }

    public void Forget(IReadOnlySet<BaseBean> rows) => created?.RemoveAll(rows.Contains);

    /// <summary>Hands over the rows remembered since the last call.</summary>
    public List<BaseBean>? Reset()
    {
        var taken = created;
        created = null;
        return taken;
    }

    private bool IsIndexed(Type type)
    {
        if (!isIndexed.TryGetValue(type, out var known))
            isIndexed.Add(type, known = type.IsDefined(typeof(IndexedAttribute), inherit: false));
        return known;
    }
}
