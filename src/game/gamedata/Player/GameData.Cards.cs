namespace RV58.Server.Shared;

// Cards: when they can be unlocked and levelled up, and the decks that they stand in.
public sealed partial class GameData
{
    private const int HighestCardLevel = 15;

    public bool CanUnlock(string cardKey) =>
        Gamecard.GetCard(cardKey) is { } row && GetGameCardCount(cardKey) >= 1 && row.Type switch
        {
            GameCardType.SKILL => GetSkillByKey(cardKey) is not { Level: > 0 },
            GameCardType.HERO => GetHeroByKey(cardKey) is not { Level: > 0 },
            _ => true,
        };

    public bool CanLevelUp(string cardKey)
    {
        if (Gamecard.GetCard(cardKey) is not { } row || GetGameCardByKey(cardKey) is not { Count: > 0 } owned)
            return false;
        var level = GetCurLevel(row);
        return level is > 0 and < HighestCardLevel && GamecardUpgrade.GetByLevel(level + 1) is { } next
            && owned.Count >= next.CardNeed(row.quality) && Money >= next.money;
    }

    /// <summary>Heroes and skills, without those that an update took out of the game.</summary>
    [SPojoIgnore] public IEnumerable<HeroInstance> KnownHeroes => Heroes.Where(hero => Gamecard.GetCard(hero.Key) is not null);

    /// <inheritdoc cref="KnownHeroes"/>
    [SPojoIgnore] public IEnumerable<SkillInstance> KnownSkills => Skills.Where(skill => Gamecard.GetCard(skill.Key) is not null);

    [SPojoIgnore] public int CollectedCards => KnownHeroes.Count() + KnownSkills.Count();

    public bool HasRoleCardCanLevelUp() => Heroes.Any(hero => CanLevelUp(hero.Key));
    public bool HasSkillCardCanLevelUp() => Skills.Any(skill => CanLevelUp(skill.Key));
    public bool HasCardCanLevelUp() => HasRoleCardCanLevelUp() || HasSkillCardCanLevelUp();

    /// <summary>0 for a card that is still locked.</summary>
    public int GetCurLevel(string cardKey, int type) =>
        Math.Max(0, ((GameCardType)type == GameCardType.HERO ? GetHeroByKey(cardKey)?.Level : GetSkillByKey(cardKey)?.Level) ?? 0);

    public int GetCurLevel(Gamecard cardD) => GetCurLevel(cardD.key!, cardD.type);
    public int GetCurLevel(GamecardInstance cardI) => GetCurLevel(cardI.Key, cardI.Gamecard?.type ?? 0);

    public void SetDeckRoleCards(int index, List<string> cards) => TeamBuild[index.Text() + "_Role"] = string.Join('#', cards);
    public void SetDeckSkillCards(int index, List<string> cards) => TeamBuild[index.Text() + "_Skill"] = string.Join('#', cards);

    public string[] GetDeckRoleCards(int index)
    {
        if (TeamBuild.TryGetValue(index.Text() + "_Role", out var cards) && string.IsNullOrEmpty(cards))
            KXUtils.LogError("找到空的侠客卡组");
        return string.IsNullOrEmpty(cards) ? [] : cards.Split('#');
    }

    public string[] GetDeckSkillCards(int index) =>
        TeamBuild.ValueOr(index.Text() + "_Skill", "") is { Length: > 0 } cards ? cards.Split('#') : [];

    public SynchroOrbInstance? GetEquippedSynchroOrbByTeamIndex(int index) =>
        TeamEquippedOrbs.TryGetValue(index.Text(), out var uuid) ? GetSynchroOrbsByUuid(uuid) : null;

    public SynchroOrbInstance? GetEquippedSynchroOrb() => GetEquippedSynchroOrbByTeamIndex(SelectedTeamIndex);

    /// <summary>Levels that the orb of the selected deck adds to a card.</summary>
    public int GetEquippedSynchroOrbAmplifyCardLevel(string key) => GetEquippedSynchroOrb()?.GetAmplifyCardValue(key) ?? 0;

    public bool HasSynchroOrbEquipped(SynchroOrbInstance orb) => HasSynchroOrbEquipped(orb.UUID);
    public bool HasSynchroOrbEquipped(string? uuid) => TeamEquippedOrbs.GetItems().Exists(entry => entry.Value == uuid);

    /// <summary>Free to be used up: not locked, and in no formation.</summary>
    public bool IsFree(SynchroOrbInstance orb) => orb.IsLocked == 0 && !HasSynchroOrbEquipped(orb) && !RankSynchroOrbs.Contains(orb.UUID!);
}
