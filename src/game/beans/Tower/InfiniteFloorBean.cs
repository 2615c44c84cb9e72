using System.ComponentModel.DataAnnotations;
using System.Xml.Serialization;

namespace RV58.Bean;

/// <summary>A floor of the tower. It lies in its area's row and is found by its own id, too.</summary>
[XmlType("InfiniteFloor"), NotForMods, Indexed]
public sealed class InfiniteFloorBean : BaseBean
{
    [XmlAttribute] public string? Id;
    [XmlAttribute] public string? AreaId;

    /// <summary>The floor's number within the area.</summary>
    [XmlAttribute] public int AreaIndex;

    // Rewards of the first victory, then of each hour.
    [XmlAttribute] public int FirstMoney;
    [XmlAttribute] public string? CardBonus;
    [XmlAttribute] public string? GoldBonus;
    [XmlAttribute] public int IdleMoneyPerHour;
    [XmlAttribute] public string? IdleBonusPerHour;

    /// <summary>Roles, one to a line.</summary>
    [XmlAttribute] public string? BasicEnemy;

    /// <summary>In place of the others, if there are any.</summary>
    [XmlAttribute] public string? SpecialEnemy;

    /// <summary>Beside the others.</summary>
    [XmlElement("RoleConfig")] public RoleConfig[]? CustomEnemy;
    [XmlAttribute] public int EnemyCardLevel;
    [XmlAttribute, Required] public double EnemyHpFactor;
    [XmlAttribute, Required] public double EnemyDPSFactor;
    [XmlAttribute, Required] public double EnemySpiritFactor;

    [XmlAttribute] public string? ShowFarmBoss;
    [XmlAttribute] public string? UnlockFarmBoss;
    [XmlAttribute] public string? WinSetKeyValues;
    [XmlAttribute] public string? WinScript;
    [XmlAttribute] public string? LoseScript;
    [XmlAttribute] public string? OpenDesc;
    [XmlAttribute] public string? BattleScript;

    public override string PK => Id!;

    [XmlIgnore] public InfiniteAreaBean? Area => GetArea();

    [XmlIgnore]
    public string FinalBonus
    {
        get
        {
            var text = $"money:{FirstMoney}\ngold:{GoldBonus}\n";
            using var cards = new StringReader(CardBonus ?? "");
            while (cards.ReadLine() is { } card)
                text += $"card:{card}\n";
            return text;
        }
    }

    public static InfiniteFloorBean? Get(string? id) => string.IsNullOrEmpty(id) ? null : ConfigTable.Get<InfiniteFloorBean>(id);

    public InfiniteAreaBean? GetArea() => InfiniteAreaBean.Get(AreaId);

    public bool IsBossModel() => BattleScript == "BossMode";

    public RoleConfig[] GetBattleKeys()
    {
        var special = ParseEnemyConfig(SpecialEnemy);
        return [.. CustomEnemy ?? [], .. special.Count > 0 ? special : ParseEnemyConfig(BasicEnemy)];
    }

    public List<RoleConfig> ParseEnemyConfig(string? enemyStr) =>
        RoleConfig.Parse(enemyStr, EnemyCardLevel, EnemyHpFactor, EnemyDPSFactor, EnemySpiritFactor);
}
