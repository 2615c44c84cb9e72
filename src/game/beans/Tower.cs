/*
 * Describes the tower's areas and floors and the farm fields as config rows, and turns their enemy
 * texts into the roles of a battle. An area holds its floors as nested elements and finds them by
 * number or id; a floor finds its area again through AreaId. For a battle, GetBattleKeys joins the
 * roles written out as elements with those that ParseEnemyConfig reads from text, using the row's
 * own level and factors.
 */
using System.ComponentModel.DataAnnotations;
using System.Xml.Serialization;

namespace RV58.Bean;

/// <summary>A place of the tower, with its floors.</summary>
[XmlType("InfiniteArea")]
public sealed class InfiniteAreaBean : BaseBean
{
    [XmlAttribute] public string? Id;
    [XmlAttribute] public string? ShowName;
    [XmlAttribute] public string? Desc;
    [XmlAttribute] public string? Icon;
    [XmlElement("InfiniteFloor"), NotForMods] public InfiniteFloorBean[]? Floors;

    public override string PK => Id!;

    public static InfiniteAreaBean? Get(string? id) => string.IsNullOrEmpty(id) ? null : ConfigTable.Get<InfiniteAreaBean>(id);

    /// <summary>The floors of all areas.</summary>
    public static IEnumerable<InfiniteFloorBean> AllFloors() => ConfigTable.GetAll<InfiniteAreaBean>().SelectMany(static area => area.Floors ?? []);

    /// <summary>Floors are passed in the order of their ids. What doesn't exist lies beyond all of them.</summary>
    public static int GetFloorId(int areaId, int areaFloorId) =>
        Numbers.IsInt(Get(areaId.Text())?.GetFloorByAreaIndex(areaFloorId)?.Id, out var id) ? id : int.MaxValue;

    /// <param name="id">"3-2": the second floor of area 3.</param>
    public static InfiniteFloorBean? GetFloor(string id)
    {
        // "3-2" gives "3" and "2". Text without a dash throws at parts[1], and parts after the
        // second are ignored.
        var parts = id.Split('-');
        var (area, floor) = (Numbers.Int(parts[0]), Numbers.Int(parts[1]));
        // The number is written out again, so "03-2" finds the area with the id "3". An unknown
        // area or floor gives null, but text that is no number has thrown before.
        return Get(area.Text())?.GetFloorByAreaIndex(floor);
    }

    /// <summary>
    /// The first match wins if two floors share a number. With no match it gives null, which
    /// GetFloorId turns into int.MaxValue.
    /// </summary>
    public InfiniteFloorBean? GetFloorByAreaIndex(int areaIndex) => Array.Find(Floors ?? [], floor => floor.AreaIndex == areaIndex);

    public InfiniteFloorBean? GetFloorByFloorId(string id) => Array.Find(Floors ?? [], floor => floor.Id == id);
}

/// <summary>A floor of the tower. It lies in its area's row and is found by its own id, too.</summary>
[XmlType("InfiniteFloor"), NotForMods, Indexed]
public sealed class InfiniteFloorBean : BaseBean
{
    [XmlAttribute] public string? Id;
    /// <summary>
    /// GetArea relies on this id, not on the row that the floor is nested in, so the two must
    /// agree.
    /// </summary>
    [XmlAttribute] public string? AreaId;

    /// <summary>The floor's number within the area.</summary>
    [XmlAttribute] public int AreaIndex;

    // Rewards of the first victory, then of each hour.
    [XmlAttribute] public int FirstMoney;
    /// <summary>
    /// One card to a line; FinalBonus splits it.
    /// </summary>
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

    /// <summary>
    /// Looked up at each read, and null if AreaId is empty.
    /// </summary>
    [XmlIgnore] public InfiniteAreaBean? Area => GetArea();

    [XmlIgnore]
    public string FinalBonus
    {
        get
        {
            // One "key:value" to a line, each ended by \n. FirstMoney 100, GoldBonus "5" and two
            // card lines a and b give money:100, gold:5, card:a, card:b. A null GoldBonus still
            // leaves the line "gold:".
            var text = $"money:{FirstMoney}\ngold:{GoldBonus}\n";
            using var cards = new StringReader(CardBonus ?? "");
            while (cards.ReadLine() is { } card)
                text += $"card:{card}\n";
            return text;
        }
    }

    public static InfiniteFloorBean? Get(string? id) => string.IsNullOrEmpty(id) ? null : ConfigTable.Get<InfiniteFloorBean>(id);

    public InfiniteAreaBean? GetArea() => InfiniteAreaBean.Get(AreaId);

    /// <summary>
    /// Compares the whole text and its case, so a BattleScript of "bossmode" doesn't count.
    /// </summary>
    public bool IsBossModel() => BattleScript == "BossMode";

    public RoleConfig[] GetBattleKeys()
    {
        // What counts is the number of parsed roles, not whether the text is there: a SpecialEnemy
        // that yields none falls back to BasicEnemy.
        var special = ParseEnemyConfig(SpecialEnemy);
        // Custom roles come first. With 1 custom, 2 special and 3 basic roles the result has 3:
        // the custom one, then the special ones.
        return [.. CustomEnemy ?? [], .. special.Count > 0 ? special : ParseEnemyConfig(BasicEnemy)];
    }

    /// <summary>
    /// Level and factors come from this floor, so the same text can give other roles on another
    /// floor.
    /// </summary>
    public List<RoleConfig> ParseEnemyConfig(string? enemyStr) =>
        RoleConfig.Parse(enemyStr, EnemyCardLevel, EnemyHpFactor, EnemyDPSFactor, EnemySpiritFactor);
}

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
    /// The cast checks nothing: a row without the attribute keeps type 0, which is none of the
    /// named values, not even None.
    /// </summary>
    [XmlIgnore] public FarmType Type => (FarmType)type;

    public static FarmFieldBean? Get(string? id) => string.IsNullOrEmpty(id) ? null : ConfigTable.Get<FarmFieldBean>(id);

    /// <summary>
    /// Unlike a floor, a field has no special enemies: custom roles come first, then the basic
    /// ones.
    /// </summary>
    public RoleConfig[] GetBattleKeys() => [.. CustomEnemy ?? [], .. ParseEnemyConfig(BasicEnemy)];

    public List<RoleConfig> ParseEnemyConfig(string? enemyStr) =>
        RoleConfig.Parse(enemyStr, EnemyCardLevel, EnemyHpFactor, EnemyDPSFactor, EnemySpiritFactor);
}

/// <summary>
/// Rows store these numbers, so renumbering a member changes what existing rows mean.
/// </summary>
public enum FarmType
{
    None = -1,
    Equip = 1,
    SynchroOrb = 2,
    Card = 3,
    Money = 4,
    Activity = 5,
}
