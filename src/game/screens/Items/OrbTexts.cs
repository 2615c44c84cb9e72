namespace QinglanValley;

/// <summary>What screens tell about an orb.</summary>
internal static class OrbTexts
{
    /// <summary>What it does for the whole formation at its level.</summary>
    public static string Effect(SynchroOrbInstance orb) =>
        orb.MainTrigger is { } trigger ? $"{TriggerHelper.GetMainTriggerTotalEffectByLevel(trigger, orb.Level)}" : "";

    /// <summary>For the formation that carries it.</summary>
    public static string Summary(SynchroOrbInstance orb) =>
        $"<size=28>{orb.Data?.showname ?? "残破的契印"}</size> 等级：{orb.Level}\n血条加成：{orb.PlayerHpAmplify}\n{Effect(orb)}";

    /// <summary>The cards that it raises, one on each line.</summary>
    public static string AmplifiedCards(SynchroOrbInstance orb) =>
        string.Join('\n', orb.AmplifyCards.GetItems().Select(card => $"{Gamecard.GetCard(card.Key)?.showname}等级+{card.Value}"));
}
