/*
 * Groups the argument texts that a trigger has at one level.
 */
using System.Xml.Serialization;

namespace RV58.Bean;

[XmlType("triggerlevelvalue")]
public sealed class MainTriggerLevelValue
{
    [XmlElement("argvarray")] public List<ArgvArray>? argvs;
}
