/*
 * One battle setting as a key and a text, which whoever reads it has to parse.
 */
using System.Xml.Serialization;

namespace RV58.Bean;

[XmlType("b_setting")]
public sealed class BattleSettingBean : BaseBean
{
    [XmlAttribute] public string? Key;
    [XmlAttribute] public string? Val;

    public override string PK => Key ?? "";
}
