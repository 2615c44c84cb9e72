/*
 * A named text value of one role, held in the DefineVars of BattleRoleBean and not a row itself.
 */
using System.Xml.Serialization;

namespace RV58.Bean;

[XmlType("br_define_var")]
public sealed class BattleRoleDefineVar
{
    [XmlAttribute] public string? Key;
    [XmlAttribute] public string? Val;
}
