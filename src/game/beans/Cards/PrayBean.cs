/*
 * Maps one prayer row from XML attributes, keyed by id, and hands out the whole table through the
 * row cache instead of a lookup by key.
 */
using System.Xml.Serialization;

namespace RV58.Bean;

/// <summary>What a prayer may bring.</summary>
[XmlType("praybean"), NotForMods]
public sealed class PrayBean : BaseBean
{
    [XmlAttribute] public string? id;
    [XmlAttribute] public string? name;
    [XmlAttribute] public string? tag;
    [XmlAttribute] public double probability;
    [XmlAttribute] public int group;
    [XmlAttribute] public string? showName;

    public override string PK => id!;

    public static List<PrayBean> GetAllBeans() => RowCache<PrayBean>.Rows;
}
