/*
 * Turns a row of the item table and a level into an instance that carries its own finished texts.
 * The description and the arguments of the triggers both pass through AtLevel, so they agree on
 * the level. Raising Level afterwards changes neither of them; a new instance has to be made for
 * that.
 */
using K7.BattleSystem.Utility;

namespace RV58.Roguelike;

/// <summary>Makes things for journeys. What they say and do is reckoned once, for the level that they are made at.</summary>
public static class RoguelikeItemInstanceHelper
{
    public static RoguelikeItemInstance CreateRoguelikeItemInstance(string key, int level) =>
        CreateRoguelikeItemInstance(ConfigTable.Get<RoguelikeShopItemBean>(key) ?? throw new KeyNotFoundException("No such thing on journeys: " + key), level);

    public static RoguelikeItemInstance CreateRoguelikeItemInstance(RoguelikeShopItemBean row, int level)
    {
        // Level has to be set first, because GetDesc and GetTriggers work from the item and not
        // from the row.
        var item = new RoguelikeItemInstance { Key = row.key, Level = level };
        item.Desc = GetDesc(item);
        item.Trigger = GetTriggers(item);
        return item;
    }

    public static string GetDesc(RoguelikeItemInstance item) => AtLevel(item.GetBean()?.desc, item.Level);

    public static TriggerDelegate[] GetTriggers(RoguelikeItemInstance item) =>
        [.. (item.GetBean()?.trigger ?? []).Select(trigger => new TriggerDelegate(trigger.Name, AtLevel(trigger.ArgvsString, item.Level)))];

    private static string AtLevel(string? text, int level) =>
        BattleConvertor.CalculateFields(BattleConvertor.RoguelikeCalculate(text ?? "", level));
}
