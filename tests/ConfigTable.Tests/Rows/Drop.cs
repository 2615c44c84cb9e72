/*
 * A key with a count, nested in rows, not a row itself.
 */
using System.Xml.Serialization;

namespace ConfigTables.Rows;

public sealed class Drop
{
    [XmlAttribute] public string? key;
    [XmlAttribute] public int count;
}
