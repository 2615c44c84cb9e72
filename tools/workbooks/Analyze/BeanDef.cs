using System.Xml.Serialization;
using MLib.Files;

namespace KXFrameWork.XLS2XML;

/// <summary>
/// What a reg file says: how rows of a workbook become beans of one type. The beans in a collection have a definition of
/// their own, nested in the member that holds them.
/// </summary>
[XmlType("bean")]
public sealed class BeanDef
{
    /// <summary>The element that each bean becomes.</summary>
    [XmlAttribute("name")] public string? Name;

    /// <summary>The workbook, below the folder of workbooks.</summary>
    [XmlAttribute("from")] public string? From;

    /// <summary>What separates the fields of a bean that is written in one text.</summary>
    [XmlAttribute("split")] public string? Split;

    [XmlElement("variable")] public List<MemberDef> members = [];

    /// <summary>The XML file that the beans go to.</summary>
    public string To => new ConvertPair { From = From }.To;

    public static BeanDef Load(string regFile) => XMLTool.DeserializeXML<BeanDef>(regFile)!.BuildUpRef();

    /// <summary>Tells each member, at all levels, which bean it belongs to.</summary>
    public BeanDef BuildUpRef()
    {
        foreach (var member in members)
        {
            member.ParentBean = this;
            member.SubBeanDef?.BuildUpRef();
        }
        return this;
    }
}

/// <summary>One attribute or collection of a bean, and where its content comes from. <see cref="MemberType"/> tells the ways.</summary>
public sealed class MemberDef
{
    [XmlIgnore] public BeanDef? ParentBean;

    [XmlAttribute("name")] public string? Name;

    /// <summary>"collection", or nothing.</summary>
    [XmlAttribute("type")] public string? MyType;

    [XmlAttribute("fromCol")] public string? FromCol;

    /// <summary>Which field of a text; or the first number of an indexed collection.</summary>
    [XmlAttribute("fromIndex")] public int FromIndex = -1;

    /// <summary>What separates the items of a collection that is written in one cell.</summary>
    [XmlAttribute("split")] public string? Split;

    [XmlAttribute("value")] public string? Value;
    [XmlAttribute("defaultValue")] public string? DefaultValue;

    /// <summary>The rows to take in: "table.column", or "[workbook]column".</summary>
    [XmlAttribute("foreignKey")] public string? ForeignKey;

    /// <summary>The column of the bean's own row that has to equal that key.</summary>
    [XmlAttribute("foreignRef")] public string? ForeignRef;

    /// <summary>The last number of an indexed collection.</summary>
    [XmlAttribute("endIndex")] public int EndIndex = -1;

    /// <summary>Rows without this cell are no beans.</summary>
    [XmlAttribute("notNull")] public bool NotNull;

    [XmlAttribute("need_translate")] public bool NeedTranslate;
    [XmlAttribute("textfinder")] public string? TextFinder;

    [XmlElement("bean")] public BeanDef? SubBeanDef;

    public string? NameOrParentName => Name ?? ParentBean?.Name;
}

/// <summary>Where the content of a member comes from.</summary>
public enum MemberType
{
    /// <summary>From nowhere: the member is left out.</summary>
    DUMMY = 0,

    /// <summary>From the definition.</summary>
    CONSTANT = 1,

    /// <summary>From the cell of a column.</summary>
    TOP_ATTRIBUTE = 2,

    /// <summary>From a field of a text with several; only beans in such texts have these.</summary>
    SPLITTED_ATTRIBUTE = 3,

    /// <summary>A collection of beans from the rows of another table that have the same key.</summary>
    REF_COLLECTION = 4,

    /// <summary>A collection of beans from numbered columns of the same row.</summary>
    INDEXED_COLLECTION = 5,

    /// <summary>A collection of beans from one cell.</summary>
    SPLITTED_COLLECTION = 6,
}

/// <summary>Something about a reg file, or the workbook it tells of, is wrong.</summary>
public class BeanLoaderException(string regFile, string message, Exception? inner = null)
    : Exception(regFile + " : " + message, inner);

/// <summary>An element of a reg file makes no sense.</summary>
public sealed class RegInvalidException(string regFile, string element, string attribute, string value, string reason)
    : BeanLoaderException(regFile, $"属性不合规：<{element} {attribute}={value}> : {reason}");
