/*
 * Describes a farm field as a config row, with its ticket count, its bonuses and its enemies.
 * GetBattleKeys puts the enemies together from the RoleConfig elements and from the BasicEnemy
 * text, which ParseEnemyConfig reads with the row's level and factors.
 */
using System.ComponentModel.DataAnnotations;
using System.Xml.Serialization;

namespace RV58.Bean;

/// <summary>A place to fight for rewards, again and again.</summary>
[XmlType("farmfield")]
public sealed class FarmFieldBean : BaseBean
{
    [XmlAttribute] public string? id;
    [XmlAttribute] public string? showname;
    [XmlAttribute] public int type;
    [XmlAttribute] public string? icon;
    [XmlAttribute, NotForMods] public int ticketcount;
    [XmlAttribute] public string? desc;
    [XmlAttribute, NotForMods] public string? bonus;
    [XmlAttribute, NotForMods] public string? firstbonus;
    [XmlAttribute] public string? bonusdesc;
    [XmlAttribute, NotForMods] public int unlockKeyPieces;

    /// <summary>Roles, one to a line.</summary>
    [XmlAttribute] public string? BasicEnemy;
    [XmlElement("RoleConfig")] public RoleConfig[]? CustomEnemy;
    [XmlAttribute] public int EnemyCardLevel;
    [XmlAttribute, Required] public double EnemyHpFactor;
    [XmlAttribute, Required] public double EnemyDPSFactor;
    [XmlAttribute, Required] public double EnemySpiritFactor;
    [XmlAttribute] public string? BattleScript;

    public override string PK => id!;

    /// <summary>
    /// An unchecked cast: 3 gives Card, while 0, the default of a missing attribute, gives a value
    /// without a name.
    /// </summary>
    [XmlIgnore] public FarmType Type => (FarmType)type;

    public static FarmFieldBean? Get(string? id) => string.IsNullOrEmpty(id) ? null : ConfigTable.Get<FarmFieldBean>(id);

    /// <summary>
    /// With 1 custom and 2 basic roles the result has 3, the custom one first; without custom roles
    /// only the basic ones remain.
    /// </summary>
    public RoleConfig[] GetBattleKeys() => [.. CustomEnemy ?? [], .. ParseEnemyConfig(BasicEnemy)];

    public List<RoleConfig> ParseEnemyConfig(string? enemyStr) =>
        RoleConfig.Parse(enemyStr, EnemyCardLevel, EnemyHpFactor, EnemyDPSFactor, EnemySpiritFactor);
}
