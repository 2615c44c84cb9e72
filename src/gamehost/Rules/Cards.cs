namespace GameHost.Rules;

/// <summary>Collection cards, and the heroes and skills that they stand for.</summary>
internal static class Cards
{
    public const int InDeck = 4;
    public const int Decks = 5;

    /// <summary>From anywhere but a prayer, which leaves it to the player to unlock what is new.</summary>
    public static void Add(GameData data, string key, int count)
    {
        AddCopies(data, key, count);
        if (data.CanUnlock(key))
            Unlock(data, key);
    }

    public static void AddCopies(GameData data, string key, int count)
    {
        var isNew = data.GetGameCardByKey(key) is null;
        data.AddGameCard(key, count);
        if (isNew)
            data.AchievementCounter["own_card"] = data.GameCards.Count;
    }

    public static void Unlock(GameData data, string key)
    {
        var card = Gamecard.GetCard(key)!;
        var level = GamecardInitLevel.GetInitLevel(card.quality);
        if (card.Type == GameCardType.HERO)
        {
            data.AddHero(key);
            data.GetHeroByKey(key)!.Level = level;
        }
        else
        {
            data.AddSkill(key);
            data.GetSkillByKey(key)!.Level = level;
        }
    }

    /// <summary>Raises a card that can be raised. The player learns from it, too.</summary>
    /// <returns>The card's new level.</returns>
    public static int LevelUp(GameData data, string key)
    {
        var row = Gamecard.GetCard(key)!;
        var next = GamecardUpgrade.GetByLevel(data.GetCurLevel(row) + 1)!;
        data.GetGameCardByKey(key)!.Count -= next.CardNeed(row.quality);
        data.Gain(Purse.Money, -next.money);
        if (row.Type == GameCardType.HERO)
            data.GetHeroByKey(key)!.Level = next.level;
        else
            data.GetSkillByKey(key)!.Level = next.level;
        data.Exp = Sums.Add(data.Exp, next.exp);
        data.Level = Math.Max(data.Level, PlayerUpgrade.GetLevel(data.Exp));
        return next.level;
    }

    /// <summary>Whether these can stand in a deck: no more than four, none twice, all unlocked and of one kind.</summary>
    public static bool CanForm(GameData data, IReadOnlyList<string> keys, bool heroes) =>
        keys.Count <= InDeck && keys.Distinct().Count() == keys.Count
        && keys.All(key => data.GetCurLevel(key, (int)(heroes ? GameCardType.HERO : GameCardType.SKILL)) > 0);

    public static bool IsFull(GameData data, int deck) =>
        data.GetDeckRoleCards(deck).Length == InDeck && data.GetDeckSkillCards(deck).Length == InDeck;
}
