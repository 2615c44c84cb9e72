/*
 * Builds FinalHeroInstance objects from a saved hero or from a bare hero key. The methods that
 * take a HeroInstance wrap it with a player level and an orb, which is passed in or looked up for
 * the selected team. Those that take a key make a temporary HeroInstance on the shared dummy
 * context, set its level, and pass extra triggers in place of orb and player level.
 */
namespace RV58.Server.Shared;

/// <summary>Heroes as they fight, for each place that needs them.</summary>
public static class FinalHeroInstanceFactory
{
    /// <summary>With the orb of the selected deck.</summary>
    public static FinalHeroInstance Generate(GameData data, HeroInstance heroInstance, int playerLevel) =>
        new(heroInstance, data.GetEquippedSynchroOrbByTeamIndex(data.SelectedTeamIndex), playerLevel);

    public static FinalHeroInstance Generate(HeroInstance heroInstance, SynchroOrbInstance? equippedOrb, int playerLevel) =>
        new(heroInstance, equippedOrb, playerLevel);

    public static FinalHeroInstance GenerateWithPlayerLevel(HeroInstance heroInstance, SynchroOrbInstance? equippedOrb, int playerLevel) =>
        new(heroInstance, equippedOrb, playerLevel);

    /// <summary>Null when there is no such hero.</summary>
    public static FinalHeroInstance? GenerateWithBeanAndLevel(string heroKey, int level, List<TriggerDelegate>? extraTriggers)
    {
        // An unknown key ends in a log entry and null, so callers must check the result;
        // GenerateRogueLikeHero makes no such lookup here.
        if (Hero.GetHero(heroKey) is { } hero)
            return new(new HeroInstance(SPojoContextCurrent.SharedDummy, hero) { Level = level }, extraTriggers);
        KXUtils.LogError($"找不到侠客的配置表数据：{heroKey}。当前hero表中有{ConfigTable.GetAll<Hero>().Count().Text()}个Hero");
        return null;
    }

    public static FinalHeroInstance GenerateRogueLikeHero(string heroKey, int level, List<TriggerDelegate>? extraTriggers) =>
        new(new HeroInstance(SPojoContextCurrent.SharedDummy, heroKey) { Level = level }, extraTriggers);
}
