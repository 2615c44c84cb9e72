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
    public string To => XmlNameOf(From);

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

    internal static string XmlNameOf(string? from)
    {
        var name = (from ?? "").Replace('/', '_').Replace('\\', '_');
        return (name.LastIndexOf('.') is >= 0 and var dot ? name[..dot] : name) + ".xml";
    }
}
