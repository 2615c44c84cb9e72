/*
 * A row whose number becomes its key as culture-independent text, 7 as "7".
 */
using System.Xml.Serialization;

namespace ConfigTables.Rows;

[XmlType("armor"), NotForMods, Indexed]
public sealed class ArmorRow : BaseBean
{
    [XmlAttribute] public int id;
    [XmlAttribute] public string? name;

    public override string PK => id.ToString(System.Globalization.CultureInfo.InvariantCulture);
}
