/*
 * Describes a synchro orb as a config row, with its texts, its resource path and an optional
 * trigger.
 */
using RV58.Bean;
using System.Xml.Serialization;

namespace K7.Shared.Bean;

/// <summary>An orb that a team carries.</summary>
[XmlType("synchroorb")]
public sealed class SynchroOrbBean : BaseBean
{
    [XmlAttribute] public string? id;
    [XmlAttribute] public string? showname;
    [XmlAttribute] public string? resourcepath;
    [XmlAttribute] public string? source;
    [XmlAttribute] public string? desc;
    [XmlElement("trigger"), NotForMods] public TriggerDelegate? trigger;

    public override string PK => id!;

    /// <summary>
    /// A null or empty key gives null without a search, so optional references can be passed as
    /// they are.
    /// </summary>
    public static SynchroOrbBean? Get(string? key) => string.IsNullOrEmpty(key) ? null : ConfigTable.Get<SynchroOrbBean>(key);
}
