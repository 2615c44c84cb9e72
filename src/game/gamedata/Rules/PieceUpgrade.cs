namespace RV58.Server.Shared;

/// <summary>What a piece becomes when others are used up for it.</summary>
/// <param name="Added">The experience that these are worth.</param>
/// <param name="Fours">How many levels divisible by four it reaches: each brings something new.</param>
public readonly record struct PieceUpgrade(int Level, int Exp, int Added, int Fours, int Cost)
{
    public static PieceUpgrade Of(IPiece target, IEnumerable<IPiece> materials)
    {
        var (level, most, added) = (target.Level, LevelTables.MaxLevel(target.Star), LevelTables.Worth(materials));
        var fours = LevelTables.LevelUp(target.Star, target.Exp + added, most, ref level, out var rest, out var cost);
        return new(level, level < most ? rest : 0, added, fours, cost);
    }

    /// <summary>Nothing makes it better any more.</summary>
    public static bool IsDone(IPiece piece) => piece.Level >= LevelTables.MaxLevel(piece.Star);
}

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

/// <summary>How orbs grow by using up others.</summary>
public static class SynchroOrbHelper
{
    /// <summary>More than anybody has when the level is the last.</summary>
    public static int CalcSynchroOrbLevelUpExp(int star, int level) => LevelTables.Need(star, level);

    public static int GetCurrentLevelMaxExp(int star, int level) => LevelTables.Needs(star)[level - 1];
    public static int GetSynchroOrbMaxLevel(int star) => LevelTables.MaxLevel(star);
    public static int CalcSynchroOrbLevelUpMoney(int star, int level, int exp) => LevelTables.Money(level, exp);

    /// <summary>What these orbs are worth when they are used up.</summary>
    public static int CalcEquipExp(List<SynchroOrbInstance> orbList) => LevelTables.Worth(orbList);

    /// <inheritdoc cref="EquipmentHelper.CalcLevelupResult"/>
    public static int CalcLevelupResult(SynchroOrbInstance synchroOrb, int exp, int maxLevel, ref int finalLevel, out int restExp, out int costMoney) =>
        LevelTables.LevelUp(synchroOrb.Star, exp, maxLevel, ref finalLevel, out restExp, out costMoney);

    /// <summary>How many cards an orb makes stronger.</summary>
    public static int GetSynchroOrbMaxAmplifyCardsCount(int star, int level) => star is >= 2 and <= 5 ? level / 4 + 2 : 0;

    public static int GetSoulApplify(int star, int level) => level * 100;
}

/// <summary>What equipment and orbs need to grow, and what they are worth when they are used up. Both follow the same tables.</summary>
internal static class LevelTables
{
    public const int Never = int.MaxValue;

    // By stars, from two on: experience from each level to the next.
    private static readonly int[][] needs =
    [
        [60, 75, 85, 100],
        [60, 75, 85, 100, 110, 120, 125, 140],
        [.. Enumerable.Range(0, 12).Select(i => 120 + i * 20)],
        [.. Enumerable.Range(0, 16).Select(i => 200 + i * 40)],
    ];

    private static readonly int[] worth = [50, 100, 200, 300];

    public static int[] Needs(int star) => star is >= 2 and <= 5 ? needs[star - 2] : throw new KeyNotFoundException($"No table for {star.Text()} stars");

    public static int MaxLevel(int star) => star is >= 2 and <= 5 ? Needs(star).Length : 0;

    public static int Need(int star, int level) => level >= 1 && level <= MaxLevel(star) ? Needs(star)[level - 1] : Never;

    public static int Money(int level, int exp) => level > 9 ? exp : exp / 2;

    public static int Worth(IEnumerable<IPiece> pieces) =>
        pieces.Sum(static piece => worth[Needs(piece.Star).Length / 4 - 1] + Needs(piece.Star).Take(piece.Level).Sum() + piece.Exp);

    /// <returns>How many levels divisible by four were reached.</returns>
    public static int LevelUp(int star, int exp, int maxLevel, ref int level, out int restExp, out int costMoney)
    {
        (restExp, costMoney) = (exp, 0);
        var fours = 0;
        // Who is at the top already keeps all.
        while (level < maxLevel && Need(star, level) is var need && restExp >= need)
        {
            restExp -= need;
            costMoney += Money(level, need);
            if (++level % 4 == 0)
                fours++;
        }
        return fours;
    }
}
