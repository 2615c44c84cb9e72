/*
 * Wraps one argument text, read from an element's value attribute.
 */
using System.Xml.Serialization;

namespace RV58.Bean;

[XmlType("argvarray")]
public sealed class ArgvArray
{
    [XmlAttribute] public string? value;
}
