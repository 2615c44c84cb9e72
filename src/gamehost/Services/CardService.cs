/*
 * Lets a player unlock, level up and draw cards, and arrange them in decks and groups. Each method
 * checks the request against the player's data before it changes anything, and a refusal shows in
 * the answer: false, 0, an empty list or a fail code. The rules themselves lie in Cards and
 * Prayer, and the two kinds of deck and of group share Form and Group.
 */
namespace GameHost.Services;

/// <summary>Cards and decks.</summary>
[KXService("GameHost")]
public sealed class CardService : PlayerService
{
    [KXSMethod]
    public bool UnlockGameCard(string cardKey)
    {
        if (!Data.CanUnlock(cardKey))
            return false;
        Cards.Unlock(Data, cardKey);
        return true;
    }

    [KXSMethod]
    public SMsg_LevelUpGameCard LevelUpGameCard(string cardKey)
    {
        if (!Data.CanLevelUp(cardKey))
            return new() { RetCode = LevelUpGameCardRetCode.Fail, Msg = "卡牌或金钱不足" };
        // LevelUp can raise the player's own level as well, and only a comparison with the earlier
        // value shows it.
        var before = Data.Level;
        Cards.LevelUp(Data, cardKey);
        Count("levelup_card");
        // These two are counted afresh over heroes and skills and then set, not added to, so a
        // repeated call can't count a card twice.
        Data.AchievementCounter["card_level10"] = CardsOf(10);
        Data.AchievementCounter["card_level15"] = CardsOf(15);
        if (Data.Level == before)
            return new() { RetCode = LevelUpGameCardRetCode.Success, Msg = "" };
        Data.AchievementCounter["player_level"] = Data.Level;
        return new() { RetCode = LevelUpGameCardRetCode.PlayerLevelUp, Msg = Data.Level.ToString(CultureInfo.InvariantCulture) };

        int CardsOf(int level) => Data.Heroes.Count(hero => hero.Level >= level) + Data.Skills.Count(skill => skill.Level >= level);
    }

    /// <summary>The new cards. What the player doesn't own yet stays locked until the screen unlocks it, or he logs in again.</summary>
    [KXSMethod]
    public List<string> Pray()
    {
        // The price is taken before the draw, so a player without an orb gets an empty list and no
        // counter moves.
        if (!Data.TryPay(Purse.Prayer, 1))
            return [];
        var drawn = Prayer.Draw(Data, Host.Random);
        foreach (var key in drawn)
            Cards.AddCopies(Data, key, 1);
        Data.DailyPrayCount++;
        Count("pray");
        return drawn;
    }

    /// <summary>Nobody offers single prayers any more.</summary>
    [KXSMethod]
    public string PrayOne() => "";

    [KXSMethod]
    public int UpdateFormRoles(int index, List<string>? roleList) => Form(index, roleList ?? [], heroes: true);

    [KXSMethod]
    public int UpdateFormSkills(int index, List<string>? skillList) => Form(index, skillList ?? [], heroes: false);

    /// <summary>
    /// Answers with the deck that is selected afterwards. A refused request therefore returns the
    /// old index.
    /// </summary>
    [KXSMethod]
    public int ChangeCurrentForm(int index)
    {
        if (IsDeck(index) && Cards.IsFull(Data, index))
            Data.SelectedTeamIndex = index;
        return Data.SelectedTeamIndex;
    }

    [KXSMethod]
    public int ChangeCurrentRankForm(int index)
    {
        if (IsDeck(index) && Cards.IsFull(Data, index))
            Data.SelectedRankTeamIndex = index;
        return Data.SelectedRankTeamIndex;
    }

    [KXSMethod]
    public int SubmitHeroCardGroup(List<string>? list) => Group(Data.CurHeroCardGroup, list ?? []);

    [KXSMethod]
    public int SubmitSkillCardGroup(List<string>? list) => Group(Data.CurSkillCardGroup, list ?? []);

    private int Form(int index, List<string> keys, bool heroes)
    {
        // An index out of range or cards that can't form a deck leave the stored deck as it was.
        if (!IsDeck(index) || !Cards.CanForm(Data, keys, heroes))
            return 0;
        // An entry without cards would read as a broken one.
        if (keys.Count == 0)
            Data.TeamBuild.Remove(index + (heroes ? "_Role" : "_Skill"));
        else if (heroes)
            Data.SetDeckRoleCards(index, keys);
        else
            Data.SetDeckSkillCards(index, keys);
        return 1;
    }

    private int Group(SList<string> group, List<string> keys)
    {
        // A key may appear once, and the player must have copies of the card or the card itself.
        // The check comes before the clearing, so a refused list costs nothing, while an empty
        // list passes and empties the group.
        if (keys.Distinct().Count() != keys.Count || !keys.All(key => Data.GetGameCardCount(key) > 0 || Data.HasCard(key)))
            return 0;
        group.Clear();
        group.AddRange(keys);
        return 1;
    }

    /// <summary>
    /// Decks count from 0, so the number of decks is itself no valid index.
    /// </summary>
    private static bool IsDeck(int index) => index is >= 0 and < Cards.Decks;
}
