namespace RV58.Server.Shared;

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
