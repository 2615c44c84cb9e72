namespace QinglanValley;

/// <summary>What screens tell about an orb.</summary>
internal static class OrbTexts
{
    /// <summary>What it does for the whole formation at its level.</summary>
    public static string Effect(SynchroOrbInstance orb) =>
        orb.MainTrigger is { } trigger ? $"{TriggerHelper.GetMainTriggerTotalEffectByLevel(trigger, orb.Level)}" : "";

    /// <summary>The cards that it raises, one on each line.</summary>
    public static string AmplifiedCards(SynchroOrbInstance orb) =>
        string.Join('\n', orb.AmplifyCards.GetItems().Select(card => $"{Gamecard.GetCard(card.Key)?.showname}等级+{card.Value}"));
}
