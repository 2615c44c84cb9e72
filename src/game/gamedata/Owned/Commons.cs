/*
 * Lists the keys of cards that have both the right type and a row of the same key in the skill or
 * hero table. The List methods filter lazily at each walk, while the others return a new array.
 */
namespace RV58.Server.Shared;

/// <summary>All cards that there are.</summary>
public static class Commons
{
    public static IEnumerable<string> GetAllSkillsList() =>
        Gamecard.GetAllCards().Where(card => card.Type == GameCardType.SKILL && Skill.GetSkill(card.key) is not null).Select(card => card.key!);

    public static IEnumerable<string> GetAllHeroesList() =>
        Gamecard.GetAllCards().Where(card => card.Type == GameCardType.HERO && Hero.GetHero(card.key) is not null).Select(card => card.key!);

    public static string[] GetAllSkills() => [.. GetAllSkillsList()];
    public static string[] GetAllHeroes() => [.. GetAllHeroesList()];
    /// <summary>
    /// Union drops repeated keys; skills stand before heroes.
    /// </summary>
    public static string[] GetAllCards() => [.. GetAllSkillsList().Union(GetAllHeroesList())];
}
