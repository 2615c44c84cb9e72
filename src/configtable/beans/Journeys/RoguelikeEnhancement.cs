/*
 * One enhancement within a RecordBean, with a cost that is 0 when left out and a single trigger.
 */
using System.Xml.Serialization;

namespace RV58.Bean;

public sealed class RoguelikeEnhancement
{
    [XmlAttribute] public string? id;
    [XmlAttribute] public string? desc;
    [XmlAttribute] public int cost;
    [XmlElement("trigger")] public TriggerDelegate? trigger;
}
