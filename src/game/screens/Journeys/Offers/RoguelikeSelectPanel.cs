namespace RV58.Roguelike;

/// <summary>The reward of an event: the player takes one of a few things along.</summary>
public sealed class RoguelikeSelectPanel : RewardChoice
{
    public RoguelikeOfferUI m_SelectItemPrefab = null!;

    /// <param name="condition">What the tags of the things contain.</param>
    /// <param name="callback">Gets the key of the chosen one; empty when there was none to choose.</param>
    public void Show(int count, string condition, Action<string>? callback) => ShowBonusCard(_logic.DrawRewards(count, condition), callback);

    /// <param name="bonus">The keys of the things.</param>
    /// <inheritdoc cref="Show(int, string, Action{string})"/>
    public void Show(IReadOnlyCollection<string> bonus, Action<string>? callback) =>
        ShowBonusCard([.. bonus.Select(key => RoguelikeItemInstanceHelper.CreateRoguelikeItemInstance(key, _logic.NextLevel(key)))], callback);

    public void ShowBonusCard(IReadOnlyCollection<RoguelikeItemInstance> bonusList, Action<string>? callback) =>
        Offer(bonusList, m_SelectItemPrefab, chosen => callback?.Invoke(chosen?.Key ?? ""));

    /// <summary>Describes a thing, and of a skill also what its card does.</summary>
    protected override string Describe(RoguelikeItemInstance item) => RoguelikeOfferUI.Describe(item);
}
