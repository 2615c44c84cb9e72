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
    public static int CalcEquipExp(List<EquipmentInstance> equipList) => LevelTables.Worth(equipList);

    /// <param name="finalLevel">The level to begin with, then the one reached.</param>
    /// <returns>How many new effects the piece gets.</returns>
    public static int CalcLevelupResult(EquipmentInstance equip, int exp, int maxLevel, ref int finalLevel, out int restExp, out int costMoney) =>
        LevelTables.LevelUp(equip.Star, exp, maxLevel, ref finalLevel, out restExp, out costMoney);

    /// <summary>
    /// What may be used up for a piece: the lowest level among those with the fewest stars, and others of this level, the fewest stars
    /// first. No more than it needs to reach the top, and none that is better than itself.
    /// </summary>
    public static List<EquipmentInstance> SelectSuggestUpgradeEquipments(EquipmentInstance target, List<EquipmentInstance> list, int maxSelectNum)
    {
        var offered = list.Where(piece => piece.Star <= target.Star).ToList();
        var level = offered.MinBy(piece => (piece.Star, piece.Level))?.Level;
        var chosen = offered.Where(piece => piece.Level == level).ToList();
        while (chosen.Count > maxSelectNum)
        {
            var best = chosen.Max(piece => piece.Star);
            chosen.Remove(chosen.Where(piece => piece.Star == best).Shuffle().First());
        }
        // What isn't needed for the top stays with the player, the least worth first.
        foreach (var piece in chosen.OrderBy(piece => piece.Exp).ToList())
        {
            var fewer = chosen.Where(other => other != piece).ToList();
            if (PieceUpgrade.Of(target, fewer).Level < GetEquipmentMaxLevel(target.Star))
                break;
            chosen = fewer;
        }
        return chosen;
    }
}
