namespace RV58.Server.Shared;

/// <summary>How equipment grows by using up other pieces.</summary>
public static class EquipmentHelper
{
    // What pieces may have is rolled by rows, not by these lists: see "equip_main_0" among the key values.
    public static readonly IReadOnlyList<string> WeaponMainAttr = ["attack", "attack_p", "atkspeed_p", "skilldmg_p", "atkdmg_p", "criticalp_p", "criticald_p"];
    public static readonly IReadOnlyList<string> ArmorMainAttr = ["hp", "hp_p", "shield_p", "recover_p", "anti_skilldmg_p", "anti_atkdmg_p", "anti_alldmg_p"];
    public static readonly IReadOnlyList<string> AccessoryMainAttr =
        ["attack", "attack_p", "hp", "hp_p", "atkspeed_p", "skilldmg_p", "atkdmg_p", "shield_p", "recover_p", "anti_skilldmg_p", "anti_atkdmg_p", "anti_alldmg_p", "movespeed_p", "criticalp_p", "criticald_p"];
    public static readonly IReadOnlyList<string> SubAttr = AccessoryMainAttr;
    public static readonly IReadOnlyList<string> AccessorySubAttr = [];

    /// <summary>More than anybody has when the level is the last.</summary>
    public static int CalcEquipLevelUpExp(int star, int level) => LevelTables.Need(star, level);

    public static int GetCurrentLevelMaxExp(int star, int level) => LevelTables.Needs(star)[level - 1];
    public static int GetEquipmentMaxLevel(int star) => LevelTables.MaxLevel(star);
    public static int CalcEquipLevelUpMoney(int star, int level, int exp) => LevelTables.Money(level, exp);

    /// <summary>What these pieces are worth when they are used up.</summary>
    public static int CalcEquipExp(List<EquipmentInstance> equipList) => equipList.Sum(piece => LevelTables.Worth(piece.Star, piece.Level, piece.Exp));

    /// <param name="finalLevel">The level to begin with, then the one reached.</param>
    /// <returns>How many new effects the piece gets.</returns>
    public static int CalcLevelupResult(EquipmentInstance equip, int exp, int maxLevel, ref int finalLevel, out int restExp, out int costMoney) =>
        LevelTables.LevelUp(equip.Star, exp, maxLevel, ref finalLevel, out restExp, out costMoney);

    public static List<EquipmentInstance> SelectSuggestUpgradeEquipments(EquipmentInstance target, List<EquipmentInstance> list, int maxSelectNum) =>
        LevelTables.Suggest(list, maxSelectNum, piece => piece.Level, piece => piece.Exp, chosen =>
        {
            var (level, most) = (target.Level, GetEquipmentMaxLevel(target.Star));
            CalcLevelupResult(target, CalcEquipExp(chosen) + target.Exp, most, ref level, out _, out _);
            return level >= most;
        });
}
