using System.Xml.Serialization;

namespace KXFrameWork.XLS2XML;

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
