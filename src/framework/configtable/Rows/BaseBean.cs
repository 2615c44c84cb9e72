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
