/*
 * A row that holds armor rows as nested elements, closed to mods.
 */
using System.Xml.Serialization;

namespace ConfigTables.Rows;

[XmlType("ArmorSet")]
public sealed class ArmorSetRow : BaseBean
{
    [XmlAttribute] public string id = "";
    [XmlElement("armor"), NotForMods] public ArmorRow[] parts = [];

    public override string PK => id;
}
