using RV58.Server.Shared.RpgSystem;

namespace RV58.Server.Shared;

/// <summary>
/// Everything that belongs to a player. The game host writes it; clients have a copy that follows, and only read. The names of the
/// attributes are those in saved games.
/// </summary>
public sealed class GameData(SPojoDomain domain) : SaveablePojoDynamic(domain), IMaxIDStore
{
    /// <summary>How the names begin that scripts give.</summary>
    public const string Mark = "lua_";

    /// <summary>The host says by it when the mods came that the player had and that are gone now, in seconds since 1970.</summary>
    public const string HadModsSince = "had_mods_since";

    /// <summary>Names, or their beginnings, that rules depend on.</summary>
    private static readonly string[] ofHost = ["GMFlag", "pray_", "checkin_", "arrived", "seen", "letter_", "story_", HadModsSince];

    private const int HighestCardLevel = 15;

    // Not saved: where the player comes from, for statistics.
    public string? Channel;
    public string? IP;

    /// <summary>For each class the largest id so far. New objects go on from there.</summary>
    public SaveableNumberDictionary<int> MaxIDDictSharedByAllSPojoRoot { get => GetPojoAutoCreate<SaveableNumberDictionary<int>>(nameof(MaxIDDictSharedByAllSPojoRoot)); set => SavePojo(nameof(MaxIDDictSharedByAllSPojoRoot), value); }
    public DateTime LastSaveToDb { get => GetDT(nameof(LastSaveToDb)); set => SaveDT(nameof(LastSaveToDb), value); }

    public int Uid { get => Get(nameof(Uid), 0); set => Save(nameof(Uid), value); }
    public string Name { get => Get(nameof(Name), ""); set => Save(nameof(Name), value); }
    /// <summary>A second name.</summary>
    public string ZazUrarName { get => Get(nameof(ZazUrarName), ""); set => Save(nameof(ZazUrarName), value); }
    public int Gender { get => Get(nameof(Gender), 0); set => Save(nameof(Gender), value); }
    public string Head { get => Get(nameof(Head), "男剑主"); set => Save(nameof(Head), value); }
    public int Level { get => Get(nameof(Level), 0); set => Save(nameof(Level), value); }
    public int Exp { get => Get(nameof(Exp), 0); set => Save(nameof(Exp), value); }
    /// <summary>Shops call it 金钱.</summary>
    public int Money { get => Get(nameof(Money), 0); set => Save(nameof(Money), value); }
    public int DailyGainMoney { get => Get(nameof(DailyGainMoney), 0); set => Save(nameof(DailyGainMoney), value); }
    public int DailyPrayCount { get => Get(nameof(DailyPrayCount), 0); set => Save(nameof(DailyPrayCount), value); }
    /// <summary>Shops call it 元宝.</summary>
    public int Gold { get => Get(nameof(Gold), 0); set => Save(nameof(Gold), value); }

    public string GuideId { get => Get(nameof(GuideId), "1"); set => Save(nameof(GuideId), value); }
    public int GuideStatus { get => Get(nameof(GuideStatus), 0); set => Save(nameof(GuideStatus), value); }
    /// <summary>Where the player is on the main road, both counted from 1.</summary>
    public int InfiniteAreaIndex { get => Get(nameof(InfiniteAreaIndex), 1); set => Save(nameof(InfiniteAreaIndex), value); }
    public int InfiniteFloorIndex { get => Get(nameof(InfiniteFloorIndex), 1); set => Save(nameof(InfiniteFloorIndex), value); }
    public int InfiniteIdleMoney { get => Get(nameof(InfiniteIdleMoney), 0); set => Save(nameof(InfiniteIdleMoney), value); }
    public int LastCalcInfiniteIdleMoneyHour { get => Get(nameof(LastCalcInfiniteIdleMoneyHour), 0); set => Save(nameof(LastCalcInfiniteIdleMoneyHour), value); }

    public SList<EquipmentInstance> Equipments { get => GetList<EquipmentInstance>(nameof(Equipments)); set => SaveList(nameof(Equipments), value); }
    public SList<SynchroOrbInstance> SynchroOrbs { get => GetList<SynchroOrbInstance>(nameof(SynchroOrbs)); set => SaveList(nameof(SynchroOrbs), value); }
    /// <summary>Orbs for ranked matches, by UUID.</summary>
    public SList<string> RankSynchroOrbs { get => GetStringList(nameof(RankSynchroOrbs)); set => SaveStringList(nameof(RankSynchroOrbs), value); }
    public RoguelikeRuntimeData RoguelikeData { get => GetPojoAutoCreate<RoguelikeRuntimeData>(nameof(RoguelikeData)); set => SavePojo(nameof(RoguelikeData), value); }
    /// <summary>Journeys that were left and go on later.</summary>
    public SaveableStrDictionary RogueLikeRuntimeJson { get => GetPojoAutoCreate<SaveableStrDictionary>(nameof(RogueLikeRuntimeJson)); set => SavePojo(nameof(RogueLikeRuntimeJson), value); }
    [SPojoInclude]
    public int ChallengeTicket { get => Get(nameof(ChallengeTicket), 0); set => Save(nameof(ChallengeTicket), value); }
    [SPojoInclude]
    public int LeitaiTicket { get => Get(nameof(LeitaiTicket), 0); set => Save(nameof(LeitaiTicket), value); }
    [SPojoInclude]
    public int KeyPiece { get => Get(nameof(KeyPiece), 0); set => Save(nameof(KeyPiece), value); }
    public Vector3 Position { get => GetUD<Vector3>(nameof(Position)); set => SaveUD(nameof(Position), value); }
    public SList<HeroInstance> Heroes { get => GetList<HeroInstance>(nameof(Heroes)); set => SaveList(nameof(Heroes), value); }
    public SList<SkillInstance> Skills { get => GetList<SkillInstance>(nameof(Skills)); set => SaveList(nameof(Skills), value); }
    public SList<ItemInstance> Items { get => GetList<ItemInstance>(nameof(Items)); set => SaveList(nameof(Items), value); }
    public SList<TimeBoxInstance> TimeBoxList { get => GetList<TimeBoxInstance>(nameof(TimeBoxList)); set => SaveList(nameof(TimeBoxList), value); }
    /// <summary>Copies of cards, locked ones too.</summary>
    public SList<GamecardInstance> GameCards { get => GetList<GamecardInstance>(nameof(GameCards)); set => SaveList(nameof(GameCards), value); }
    public SList<string> CurHeroCardGroup { get => GetStringList(nameof(CurHeroCardGroup)); set => SaveStringList(nameof(CurHeroCardGroup), value); }
    public SList<string> CurSkillCardGroup { get => GetStringList(nameof(CurSkillCardGroup)); set => SaveStringList(nameof(CurSkillCardGroup), value); }
    public SList<string> UnLockedFarmBoss { get => GetStringList(nameof(UnLockedFarmBoss)); set => SaveStringList(nameof(UnLockedFarmBoss), value); }
    public SList<string> FirstPassFarmBoss { get => GetStringList(nameof(FirstPassFarmBoss)); set => SaveStringList(nameof(FirstPassFarmBoss), value); }

    public int SelectedTeamIndex { get => Get(nameof(SelectedTeamIndex), 0); set => Save(nameof(SelectedTeamIndex), value); }
    public int SelectedRankTeamIndex { get => Get(nameof(SelectedRankTeamIndex), 0); set => Save(nameof(SelectedRankTeamIndex), value); }
    /// <summary>A deck's index, and the UUID of its orb.</summary>
    public SaveableStrDictionary TeamEquippedOrbs { get => GetPojoAutoCreate<SaveableStrDictionary>(nameof(TeamEquippedOrbs)); set => SavePojo(nameof(TeamEquippedOrbs), value); }
    /// <summary>The cards of the decks: "0_Role", "0_Skill".</summary>
    public SaveableStrDictionary TeamBuild { get => GetPojoAutoCreate<SaveableStrDictionary>(nameof(TeamBuild)); set => SavePojo(nameof(TeamBuild), value); }

    public string CurrentMap { get => Get(nameof(CurrentMap), ""); set => Save(nameof(CurrentMap), value); }
    public GameMapRecord? CurrentGameMap { get => GetPojo<GameMapRecord>(nameof(CurrentGameMap)); set => SavePojo(nameof(CurrentGameMap), value); }
    public RpgRoot RpgData { get => GetPojoAutoCreate<RpgRoot>(nameof(RpgData)); set => SavePojo(nameof(RpgData), value); }
    public SaveableStrDictionary Flags { get => GetPojoAutoCreate<SaveableStrDictionary>(nameof(Flags)); set => SavePojo(nameof(Flags), value); }
    public int LastRefreshDay { get => Get(nameof(LastRefreshDay), 0); set => Save(nameof(LastRefreshDay), value); }
    /// <summary>Gone the next day.</summary>
    public SaveableIntDictionary DailyFlags { get => GetPojoAutoCreate<SaveableIntDictionary>(nameof(DailyFlags)); set => SavePojo(nameof(DailyFlags), value); }
    public int LastRefreshHour { get => Get(nameof(LastRefreshHour), 0); set => Save(nameof(LastRefreshHour), value); }
    public SaveableIntDictionary HourFlags { get => GetPojoAutoCreate<SaveableIntDictionary>(nameof(HourFlags)); set => SavePojo(nameof(HourFlags), value); }
    public SaveableIntDictionary AchievementCounter { get => GetPojoAutoCreate<SaveableIntDictionary>(nameof(AchievementCounter)); set => SavePojo(nameof(AchievementCounter), value); }
    public SaveableStrDictionary KeyValues { get => GetPojoAutoCreate<SaveableStrDictionary>(nameof(KeyValues)); set => SavePojo(nameof(KeyValues), value); }
    public SaveableDoubleDictionary AVGCounter { get => GetPojoAutoCreate<SaveableDoubleDictionary>(nameof(AVGCounter)); set => SavePojo(nameof(AVGCounter), value); }

    /// <summary>Beyond every floor when there is no such place.</summary>
    [SPojoIgnore] public int CurrentInfiniteTowerFloorId => InfiniteAreaBean.GetFloorId(InfiniteAreaIndex, InfiniteFloorIndex);

    /// <summary>What statistics tell with each event.</summary>
    public Dictionary<string, object?> GetAnalyticsExtra() => new()
    {
        ["infinite_floor"] = InfiniteFloorIndex,
        ["gold"] = Gold,
        ["money"] = Money,
        ["role_name"] = Name,
        ["role_id"] = "",
        ["server_name"] = "",
        ["user_name"] = "",
        ["level"] = Level,
        ["rougue"] = 0,
        ["tili"] = 0,
        ["channel"] = Channel,
        ["#ip"] = IP,
        ["account_id"] = Uid.Text(),
    };

    // Cards: when they can be unlocked and levelled up, and the decks that they stand in.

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

    // What the player has, by key, and how more is added. Only the game host adds.

    public EquipmentInstance? GetEquipmentByUuid(string? uuid) => Equipments.FirstOrDefault(piece => piece.UUID == uuid);
    public SynchroOrbInstance? GetSynchroOrbsByUuid(string? uuid) => SynchroOrbs.FirstOrDefault(orb => orb.UUID == uuid);
    public HeroInstance? GetHeroByKey(string? key) => Heroes.FirstOrDefault(hero => hero.Key == key);
    public SkillInstance? GetSkillByKey(string? key) => Skills.FirstOrDefault(skill => skill.Key == key);
    public ItemInstance? GetItemByKey(string? key) => Items.FirstOrDefault(item => item.Key == key);
    public GamecardInstance? GetGameCardByKey(string? key) => GameCards.FirstOrDefault(card => card.Key == key);

    public bool HasCard(string key) => GetSkillByKey(key) is not null || GetHeroByKey(key) is not null;

    /// <summary>0 also for 钥匙碎片, 擂台券 and 副本挑战券, which have members of their own.</summary>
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

    // What scripts remember of a player lies among what the host does, under names that can't be the host's.

    /// <summary>Null when no script has remembered anything under this name. Older saves have it without its beginning.</summary>
    public string? GetMark(string name) =>
        KeyValues.ContainsKey(Mark + name) ? GetKeyValues(Mark + name)
        : KeyValues.ContainsKey(name) && !IsOfHost(name) ? GetKeyValues(name)
        : null;

    private static bool IsOfHost(string key) => key.Contains("_bonus_") || ofHost.Any(begin => key.StartsWith(begin, StringComparison.Ordinal));
}

/// <summary>Reads that leave nothing behind: the dictionaries' own <c>Get</c> adds what isn't there.</summary>
public static class DictionaryReads
{
    public static int ValueOr(this SaveableIntDictionary dictionary, string key, int otherwise) =>
        dictionary.TryGetValue(key, out var value) ? value : otherwise;

    public static double ValueOr(this SaveableDoubleDictionary dictionary, string key, double otherwise) =>
        dictionary.TryGetValue(key, out var value) ? value : otherwise;

    public static string ValueOr(this SaveableStrDictionary dictionary, string key, string otherwise) =>
        dictionary.TryGetValue(key, out var value) && value is not null ? value : otherwise;
}

/// <summary>The game doesn't want its roots checked.</summary>
public sealed class KnowRootSPojoTypes : SingletonI<KnowRootSPojoTypes, IKnowSavableRootTypes>, IKnowSavableRootTypes
{
    public IReadOnlyCollection<Type>? SavableRootTypes => null;

    /// <summary>For programs that play the game, before they use a saveable class.</summary>
    public static void Bind()
    {
        Solo<IKnowSavableRootTypes, KnowRootSPojoTypes>.Bind();
        PSolo<IKnowSavableRootTypes>.Bind(static () => Instance);
    }
}

/// <summary>What journeys have brought so far.</summary>
public sealed class RoguelikeRuntimeData(SPojoDomain domain) : SaveablePojo(domain)
{
    public SaveableStrDictionary Achievement { get => GetPojoAutoCreate<SaveableStrDictionary>(nameof(Achievement)); set => SavePojo(nameof(Achievement), value); }

    /// <summary>The journey that the player is on; empty when there is none.</summary>
    public string CurrentRecordKey { get => Get(nameof(CurrentRecordKey), ""); set => Save(nameof(CurrentRecordKey), value); }
    public SList<string> UnlockRecord { get => GetStringList(nameof(UnlockRecord)); set => SaveStringList(nameof(UnlockRecord), value); }
}
