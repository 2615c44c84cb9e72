using System.Xml.Serialization;
using MLib.Files;

namespace KXFrameWork.XLS2XML;

/// <summary>A line of an include file: a workbook that the translation tools look at.</summary>
[XmlType("include")]
public sealed class WorkInclude
{
    [XmlAttribute("file")] public string? File;

    public static List<WorkInclude> Load(string file) => XMLUtils.LoadList<WorkInclude>(file);
}
