/*
 * Maps one set of equipment with its nested pieces and its optional trigger. Get finds the set in
 * the config table; the GetEquipment overloads then search only this set's own array, by id or by
 * type.
 */
using System.Xml.Serialization;

namespace RV58.Bean;

/// <summary>A set of equipment, with its pieces and what it does.</summary>
[XmlType("taozhuang")]
public sealed class TaozhuangBean : BaseBean
{
    [XmlAttribute] public string? id;
    [XmlAttribute] public string? showname;
    [XmlElement("trigger")] public TriggerDelegate? trigger;
    [XmlAttribute] public string? source;
    [XmlAttribute] public string? desc;
    [XmlElement("equipment"), NotForMods] public EquipmentBean[]? equipments;

    public override string PK => id!;

    [XmlIgnore] public EquipmentBean[]? Equipments => equipments;

    public static TaozhuangBean? Get(string? id) => string.IsNullOrEmpty(id) ? null : ConfigTable.Get<TaozhuangBean>(id);

    /// <summary>
    /// A set without pieces is searched as an empty array, so the answer is null and not an
    /// exception.
    /// </summary>
    public EquipmentBean? GetEquipment(string? id) =>
        string.IsNullOrEmpty(id) ? null : Array.Find(equipments ?? [], piece => piece.id == id);

    /// <summary>
    /// If two pieces share a type, the first in the array wins.
    /// </summary>
    public EquipmentBean? GetEquipment(EquipmentType type) => Array.Find(equipments ?? [], piece => piece.Type == type);
}
