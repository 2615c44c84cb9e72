/*
 * A named text value in the DefineVars of BattleCustomDataBean, whose GetDefineVar takes the first
 * with a matching Key.
 */
using System.Xml.Serialization;

namespace RV58.Bean;

[XmlType("b_define_var")]
public sealed class BattleCustomDefineVar
{
    [XmlAttribute] public string? Key;
    [XmlAttribute] public string? Val;
}
