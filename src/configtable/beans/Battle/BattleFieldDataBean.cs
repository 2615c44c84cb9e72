/*
 * A row that names a battle's scene and scripts, and lists the roles and cards of both sides.
 */
using System.Xml.Serialization;

namespace RV58.Bean;

/// <summary>A battle of the story.</summary>
[XmlType("bf_data")]
public sealed class BattleFieldDataBean : BaseBean
{
    [XmlAttribute] public string? Key;
    [XmlAttribute] public string? Scene;
    /// <summary>
    /// Repeated MyRoles elements stand directly in the row, with no element around them; the same
    /// holds for the next three lists.
    /// </summary>
    [XmlElement("MyRoles")] public RoleConfig[]? MyRoles;
    [XmlElement("MyFuncCards")] public RoleConfig[]? MyCards;
    [XmlElement("EnemyRoles")] public RoleConfig[]? EnemyRoles;
    [XmlElement("EnemyFuncCards")] public RoleConfig[]? EnemyCards;
    [XmlAttribute] public string? LuaScript;
    [XmlAttribute] public string? AvgScript;

    public override string PK => Key ?? "";
}
