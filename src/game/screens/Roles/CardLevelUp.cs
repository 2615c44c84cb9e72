namespace QinglanValley;

/// <summary>Raises a hero or a skill by a level, with all that the player is asked and told.</summary>
internal static class CardLevelUp
{
    /// <param name="happened">The event that tells the card's key and its new level.</param>
    public static async Task Ask(GamecardInstance card, int happened)
    {
        if (GameHostApiCtrl.Current is not { Root: { } data } api)
            return;
        if (GamecardUpgrade.GetByLevel(data.GetCurLevel(card) + 1) is not { } next)
            UITools.DisplayPopInfo("已满级！", PopKind.Refusal);
        else if (data.Money < next.money)
            UITools.DisplayPopInfo($"金钱不够！需要消耗：{next.money}", PopKind.Refusal);
        else if (!data.CanLevelUp(card.Key))
            UITools.DisplayPopInfo("缺少升级所需卡牌！", PopKind.Refusal);
        else if (await UITools.ShowMessageBoxAsync($"是否消耗{next.money}金钱升级？"))
            UITools.BlockUIConnectTask(() => Raise(api, data, card, happened));
    }

    private static async Task Raise(GameHostApi api, GameData data, GamecardInstance card, int happened)
    {
        var playerLevel = data.Level;
        AudioManager.Instance?.PlayEffect("ui/dive.ogg");
        var reply = await UITools.WithLoadingUI(api.LevelUpGameCard(card.Key), "升级中……", 1);
        if (reply.RetCode == LevelUpGameCardRetCode.Fail)
        {
            UITools.ShowConfirmBox("升级失败! " + reply.Msg);
            return;
        }
        if (reply.RetCode is not (LevelUpGameCardRetCode.Success or LevelUpGameCardRetCode.PlayerLevelUp))
            throw new InvalidDataException($"The game host answers a level-up with {reply.RetCode}");

        var level = data.GetCurLevel(card);
        var isPlayerRaised = reply.RetCode == LevelUpGameCardRetCode.PlayerLevelUp;
        AudioManager.Instance?.PlayEffect(isPlayerRaised ? "ui/pray_X10_end.ogg" : "ui/levelup.ogg");
        var news = $"{card.showname}等级提升至{level}!" + (isPlayerRaised ? $"\n青岚谷等级提升！ {playerLevel} -> {data.Level}" : "");
        var rewards = isPlayerRaised ? await TakeLevelRewards(api, data.Level) : [];
        UITools.ShowConfirmBox(news, () => UITools.ShowBonusPanel(BonusHelper.ConvertToShowInfoList(rewards), null));
        GameEventManager.Instance.Send(happened, card.Key, level);
        if (isPlayerRaised)
            GameEventManager.Instance.Send(ClientEventID.OnPlayerLevelUp, data.Level);
    }

    /// <summary>What the player's levels bring, with those of earlier levels that he hasn't got yet.</summary>
    private static async Task<List<BonusDTO>> TakeLevelRewards(GameHostApi api, int level)
    {
        var taken = (await api.GetLevelUpgradeRecords()).Select(record => record.Level).ToHashSet();
        var rewards = new List<BonusDTO>();
        foreach (var reached in (await api.GetLevelUpgradeList()).Select(reward => reward.PlayerLevel).Where(reached => reached <= level && !taken.Contains(reached)))
            rewards.AddRange(await api.DeliverLevelUpgradeBonus(reached));
        return rewards;
    }
}

/// <summary>What a card's next level takes, and what the player has of it.</summary>
internal sealed record NextLevel(int Cards, int OwnedCards, int Money, int OwnedMoney)
{
    public bool HasCards => OwnedCards >= Cards;
    public bool HasMoney => OwnedMoney >= Money;

    /// <summary>Null after the last level.</summary>
    public static NextLevel? Of(GameData data, GamecardInstance? card, int level) => GamecardUpgrade.GetByLevel(level + 1) is { } row
        ? new(row.CardNeed(card?.quality), card?.Count ?? 0, row.money, data.Money)
        : null;

    public static string Describe(NextLevel? next) => next is null
        ? "<color=#33ff33>升级所需卡牌：已满级</color>"
        : $"<color={(next.HasCards ? "#33ff33" : "red")}>升级所需卡牌：{next.OwnedCards}/{next.Cards}</color>";

    /// <summary>The price on the button that raises the card. After the last level there is none to show.</summary>
    public static void ShowPrice(Button? button, NextLevel? next, string price)
    {
        if (button is null)
            return;
        button.Owner.Find("Count")?.Get<Label>()?.Text = price;
        foreach (var part in (string[])["Count", "Price", "Money"])
            button.Owner.Find(part)?.Active = next is not null;
    }
}
