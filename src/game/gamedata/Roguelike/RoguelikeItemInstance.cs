namespace RV58.Roguelike;

/// <summary>A thing carried on a journey, at a level.</summary>
public sealed class RoguelikeItemInstance
{
    public string? Key;
    public int Level;
    public string? Desc;
    public TriggerDelegate[] Trigger = [];

    public RoguelikeItemInstance() { }

    public RoguelikeItemInstance(string key, int level, string desc, TriggerDelegate[] trigger) =>
        (Key, Level, Desc, Trigger) = (key, level, desc, trigger);

    public RoguelikeShopItemBean? GetBean() => Key is null ? null : ConfigTable.Get<RoguelikeShopItemBean>(Key);

    /// <summary>The card that it belongs to; empty when there is none.</summary>
    public string GetBindCard() => GetBean()?.bindCard ?? "";
}
