namespace QinglanValley;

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
