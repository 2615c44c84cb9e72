/*
 * Maps one item row and names the kinds of item. The row keeps its kind as a plain number, which
 * the ItemType property turns into the enum on each read.
 */
using System.Xml.Serialization;

namespace RV58.Bean;

/// <summary>A thing that players can have.</summary>
[XmlType("item")]
public sealed class Item : BaseBean
{
    [XmlAttribute] public string? key;

    /// <summary>The question before a purchase names what is bought, and what with.</summary>
    [XmlAttribute, NotForMods] public string? showname;

    [XmlAttribute] public string? desc;
    [XmlAttribute] public int type;
    [XmlAttribute] public int level;
    [XmlAttribute] public int quality;
    [XmlAttribute] public int stacknumber;
    [XmlAttribute] public string? icon;
    [XmlAttribute] public string? vfx;
    [XmlAttribute] public string? goodsid;
    [XmlAttribute] public string? tags;

    public override string PK => key!;

    /// <summary>
    /// The cast checks nothing: 2 gives Card, while 9 gives a value without a name, so a switch
    /// over it needs a default case.
    /// </summary>
    [XmlIgnore] public ItemType ItemType => (ItemType)type;

    /// <summary>
    /// Null or empty keys give null without a lookup.
    /// </summary>
    public static Item? GetItem(string? key) => string.IsNullOrEmpty(key) ? null : ConfigTable.Get<Item>(key);
}

public enum ItemType
{
    Error = -1,
    Unknown = 0,
    Normal = 1,
    Card = 2,
    Chest = 3,
}
