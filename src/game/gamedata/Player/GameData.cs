using RV58.Server.Shared.RpgSystem;

namespace RV58.Server.Shared;

/// <summary>
/// Everything that belongs to a player. The game host writes it; clients have a copy that follows, and only read. The names of the
/// attributes are those in saved games.
/// </summary>
public sealed partial class GameData(SPojoDomain domain) : SaveablePojoDynamic(domain), IMaxIDStore
{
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
}
