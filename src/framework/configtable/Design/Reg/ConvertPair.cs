using System.Xml.Serialization;
using MLib.Files;

namespace KXFrameWork.XLS2XML;

/// <summary>A line of an index file: a workbook, and the reg file that tells how to read it.</summary>
[XmlType("convert")]
public sealed class ConvertPair
{
    /// <summary>Below the folder of reg files.</summary>
    [XmlAttribute("reg")] public string? Reg;

    /// <summary>Below the folder of workbooks.</summary>
    [XmlAttribute("from")] public string? From;

    [XmlAttribute("need_translate")] public bool NeedTrans;

    /// <inheritdoc cref="BeanDef.To"/>
    public string To => BeanDef.XmlNameOf(From);

    public static List<ConvertPair> Load(string file) => XMLUtils.LoadList<ConvertPair>(file);

    public override string ToString() => $"[{From}] @[{Reg}]";
}
