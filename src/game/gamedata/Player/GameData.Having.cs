namespace RV58.Server.Shared;

// What the player has, by key, and how more is added. Only the game host adds.
public sealed partial class GameData
{
    public EquipmentInstance? GetEquipmentByUuid(string? uuid) => Equipments.FirstOrDefault(piece => piece.UUID == uuid);
    public SynchroOrbInstance? GetSynchroOrbsByUuid(string? uuid) => SynchroOrbs.FirstOrDefault(orb => orb.UUID == uuid);
    public HeroInstance? GetHeroByKey(string? key) => Heroes.FirstOrDefault(hero => hero.Key == key);
    public SkillInstance? GetSkillByKey(string? key) => Skills.FirstOrDefault(skill => skill.Key == key);
    public ItemInstance? GetItemByKey(string? key) => Items.FirstOrDefault(item => item.Key == key);
    public GamecardInstance? GetGameCardByKey(string? key) => GameCards.FirstOrDefault(card => card.Key == key);

    public bool HasCard(string key) => GetSkillByKey(key) is not null || GetHeroByKey(key) is not null;
    public int GetItemCount(string key) => GetItemByKey(key)?.Count ?? 0;
    public int GetGameCardCount(string key) => GetGameCardByKey(key)?.Count ?? 0;

    public List<GamecardInstance> GetAllUnlockHeroGameCards() => [.. KnownHeroes.Select(hero => GetGameCardByKey(hero.Key)).OfType<GamecardInstance>()];
    public List<GamecardInstance> GetAllUnlockSkillGameCards() => [.. KnownSkills.Select(skill => GetGameCardByKey(skill.Key)).OfType<GamecardInstance>()];

    public void AddItem(string itemKey) => AddItem(itemKey, 1);

    public void AddItem(ItemInstance? itemI)
    {
        if (itemI is null)
            return;
        if (GetItemByKey(itemI.Key) is { } owned)
            owned.Count += itemI.Count;
        else
            Items.Add(itemI);
    }

    /// <summary>Nothing when there is no such item.</summary>
    public void AddItem(string itemKey, int count)
    {
        if (GetItemByKey(itemKey) is { } owned)
            owned.Count += count;
        else if (ItemInstanceFactory.Generate(Domain, itemKey, count) is { } item)
            Items.Add(item);
    }

    public void AddGameCard(string cardKey) => AddGameCard(cardKey, 1);

    public void AddGameCard(GamecardInstance? cardI)
    {
        if (cardI is null)
            return;
        if (GetGameCardByKey(cardI.Key) is { } owned)
            owned.Count += cardI.Count;
        else
            GameCards.Add(cardI);
    }

    /// <summary>Nothing when there is no such card.</summary>
    public void AddGameCard(string cardKey, int count)
    {
        if (GetGameCardByKey(cardKey) is { } owned)
            owned.Count += count;
        else if (GamecardInstanceFactory.Generate(Domain, cardKey, count) is { } card)
            GameCards.Add(card);
    }

    public void AddHero(string itemKey) => AddHero(HeroInstanceFactory.Generate(Domain, itemKey));

    public void AddHero(HeroInstance? heroI)
    {
        if (heroI is not null && GetHeroByKey(heroI.Key) is null)
            Heroes.Add(heroI);
    }

    public void AddSkill(string itemKey) => AddSkill(SkillInstanceFactory.Generate(Domain, itemKey));

    public void AddSkill(SkillInstance? skillI)
    {
        if (skillI is not null && GetSkillByKey(skillI.Key) is null)
            Skills.Add(skillI);
    }

    public bool HasKeyValues(string key) => KeyValues.ContainsKey(key);
    public string GetKeyValues(string key) => KeyValues.ValueOr(key, "");
    public bool HasUnlockSpeedBattle() => HasKeyValues("UnlockSpeedBattle");
    public int GetDailyFlag(string key) => DailyFlags.ValueOr(key, 0);
    public void AddDailyFlag(string key, int value) => DailyFlags[key] = GetDailyFlag(key) + value;
}
