/*
 * Maps one piece of equipment and links it to its set in both directions: the piece names the set
 * by taozhuangid, and the set holds the piece in its array. A piece is found by its id alone, or
 * by its set first and then among that set's pieces.
 */
using System.Xml.Serialization;

namespace RV58.Bean;

/// <summary>A piece of a set. It lies in the set's row and is found by its own id, too.</summary>
[XmlType("equipment"), NotForMods, Indexed]
public sealed class EquipmentBean : BaseBean
{
    [XmlAttribute] public string? id;
    [XmlAttribute] public string? showname;
    [XmlAttribute] public int type;
    [XmlAttribute] public string? taozhuangid;
    [XmlAttribute] public string? resourcepath;
    [XmlAttribute] public string? maintemplate;
    [XmlAttribute] public string? randomtemplate;

    public override string PK => id!;

    /// <summary>
    /// The cast checks nothing: 2 gives Accessory, while 7 gives a value without a name, for which
    /// GetTypeStr falls to its last case.
    /// </summary>
    [XmlIgnore] public EquipmentType Type => (EquipmentType)type;
    [XmlIgnore] public TaozhuangBean? Taozhuang => TaozhuangBean.Get(taozhuangid);

    public static EquipmentBean? Get(string? equipmentId) =>
        string.IsNullOrEmpty(equipmentId) ? null : ConfigTable.Get<EquipmentBean>(equipmentId);

    /// <summary>
    /// Null also when the piece exists but belongs to another set.
    /// </summary>
    public static EquipmentBean? Get(string? taozhuangId, string? equipmentId) => TaozhuangBean.Get(taozhuangId)?.GetEquipment(equipmentId);

    public string GetTypeStr() => Type switch
    {
        EquipmentType.Weapon => "武器",
        EquipmentType.Armor => "防具",
        EquipmentType.Accessory => "饰品",
        _ => "未知",
    };
}
