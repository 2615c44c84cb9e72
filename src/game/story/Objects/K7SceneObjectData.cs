/*
 * Holds a position's three coordinates as XML attributes, the text form that K7SceneObject saves
 * and loads.
 */
using System.Xml.Serialization;

namespace Scripts.GameMap;

public sealed class K7SceneObjectData
{
    [XmlAttribute] public float X { get; set; }
    [XmlAttribute] public float Y { get; set; }
    [XmlAttribute] public float Z { get; set; }
}
