using KXFrameWork.Scut.RPC;
using RV58.Server.Shared.RpgSystem;

namespace K7.ServerAPI;

/// <summary>The player, his cards, equipment and progress.</summary>
public static class GameHostApi_Ext_GameDataService
{
    public static Task<int> AchievementAccum(this GameHostApi api, string key, int count, params object[] members) =>
        api.RpcClient!.Expect<int>().CallAsync2(nameof(AchievementAccum), key, count, CallDetail.Main, members: members);

    public static Task<int> AchievementSet(this GameHostApi api, string key, int count, params object[] members) =>
        api.RpcClient!.Expect<int>().CallAsync2(nameof(AchievementSet), key, count, CallDetail.Main, members: members);

    public static Task<CommonRetCode> AddCardForTest(this GameHostApi api, string cardKey, int count, int costMoney, params object[] members) =>
        api.RpcClient!.Expect<CommonRetCode>().CallAsync3(nameof(AddCardForTest), cardKey, count, costMoney, CallDetail.Main, members: members);

    public static Task<CommonStrListMsgDTO> AddEquipmentForTest(this GameHostApi api, string taozhuangId, int count, int star, params object[] members) =>
        api.RpcClient!.Expect<CommonStrListMsgDTO>().CallAsync3(nameof(AddEquipmentForTest), taozhuangId, count, star, CallDetail.Main, members: members);

    public static Task<bool> AddGold(this GameHostApi api, int add, params object[] members) =>
        api.RpcClient!.Expect<bool>().CallAsync1(nameof(AddGold), add, CallDetail.Main, members: members);

    public static Task AddKeyShard(this GameHostApi api, int count, params object[] members) =>
        api.RpcClient!.CallAsync1(nameof(AddKeyShard), count, CallDetail.Main, members: members);

    public static Task<CommonStrListMsgDTO> AddSynchroOrbForTest(this GameHostApi api, string type, int count, int star, params object[] members) =>
        api.RpcClient!.Expect<CommonStrListMsgDTO>().CallAsync3(nameof(AddSynchroOrbForTest), type, count, star, CallDetail.Main, members: members);

    public static Task<int> ChangeCurrentForm(this GameHostApi api, int index, params object[] members) =>
        api.RpcClient!.Expect<int>().CallAsync1(nameof(ChangeCurrentForm), index, CallDetail.Main, members: members);

    public static Task<int> ChangeCurrentRankForm(this GameHostApi api, int index, params object[] members) =>
        api.RpcClient!.Expect<int>().CallAsync1(nameof(ChangeCurrentRankForm), index, CallDetail.Main, members: members);

    public static Task<int> CleanEquipmentsForTest(this GameHostApi api, params object[] members) =>
        api.RpcClient!.Expect<int>().CallAsync0(nameof(CleanEquipmentsForTest), CallDetail.Main, members: members);

    public static Task<int> CreateNewUser(this GameHostApi api, CMsgCreateNewUser req, params object[] members) =>
        api.RpcClient!.Expect<int>().CallAsync1(nameof(CreateNewUser), req, CallDetail.Main, members: members);

    public static Task<string> DemoMW(this GameHostApi api, string msg, int count, params object[] members) =>
        api.RpcClient!.Expect<string>().CallAsync2(nameof(DemoMW), msg, count, CallDetail.Main, members: members);

    public static Task<string> DemoMW2(this GameHostApi api, string msg, int count, params object[] members) =>
        api.RpcClient!.Expect<string>().CallAsync2(nameof(DemoMW2), msg, count, CallDetail.Main, members: members);

    public static Task<CommonRetCode> EquipEquipment(this GameHostApi api, string uuid, string roleKey, params object[] members) =>
        api.RpcClient!.Expect<CommonRetCode>().CallAsync2(nameof(EquipEquipment), uuid, roleKey, CallDetail.Main, members: members);

    public static Task<CommonRetCode> EquipRankSynchroOrb(this GameHostApi api, string uuid, params object[] members) =>
        api.RpcClient!.Expect<CommonRetCode>().CallAsync1(nameof(EquipRankSynchroOrb), uuid, CallDetail.Main, members: members);

    public static Task<CommonRetCode> EquipSynchroOrb(this GameHostApi api, string uuid, int index, params object[] members) =>
        api.RpcClient!.Expect<CommonRetCode>().CallAsync2(nameof(EquipSynchroOrb), uuid, index, CallDetail.Main, members: members);

    public static Task FinishAVGScene(this GameHostApi api, string beanId, params object[] members) =>
        api.RpcClient!.CallAsync1(nameof(FinishAVGScene), beanId, CallDetail.Main, members: members);

    public static Task<string> GameMapStatusChanged(this GameHostApi api, string value, params object[] members) =>
        api.RpcClient!.Expect<string>().CallAsync1(nameof(GameMapStatusChanged), value, CallDetail.Main, members: members);

    public static Task<CommonRetCode> GetAchievementBonus(this GameHostApi api, string bonusKey, int bonusLevel, params object[] members) =>
        api.RpcClient!.Expect<CommonRetCode>().CallAsync2(nameof(GetAchievementBonus), bonusKey, bonusLevel, CallDetail.Main, members: members);

    public static Task<BonusMsgDTO> GetFarmBonus(this GameHostApi api, string id, params object[] members) =>
        api.RpcClient!.Expect<BonusMsgDTO>().CallAsync1(nameof(GetFarmBonus), id, CallDetail.Main, members: members);

    public static Task<List<AchievementInfo>> GetMyAchievementInfos(this GameHostApi api, params object[] members) =>
        api.RpcClient!.Expect<List<AchievementInfo>>().CallAsync0(nameof(GetMyAchievementInfos), CallDetail.Main, members: members).OrEmpty();

    public static Task<string> MWDevTest_Echo_NeedAuth(this GameHostApi api, string msg, params object[] members) =>
        api.RpcClient!.Expect<string>().CallAsync1(nameof(MWDevTest_Echo_NeedAuth), msg, CallDetail.Main, members: members);

    public static Task<Boxed<int, int>> MWDevTest_LongCall_NeedAuth(this GameHostApi api, string memo, int seq, int ms, params object[] members) =>
        api.RpcClient!.Expect<Boxed<int, int>>().CallAsync3(nameof(MWDevTest_LongCall_NeedAuth), memo, seq, ms, CallDetail.Main, members: members);

    public static Task<CommonRetCode> LevelUpEquipment(this GameHostApi api, string uuid, List<string> gouliangs, params object[] members) =>
        api.RpcClient!.Expect<CommonRetCode>().CallAsync2(nameof(LevelUpEquipment), uuid, gouliangs, CallDetail.Main, members: members);

    public static Task<SMsg_LevelUpGameCard> LevelUpGameCard(this GameHostApi api, string cardKey, params object[] members) =>
        api.RpcClient!.Expect<SMsg_LevelUpGameCard>().CallAsync1(nameof(LevelUpGameCard), cardKey, CallDetail.Main, members: members);

    public static Task<CommonRetCode> LevelUpSynchroOrb(this GameHostApi api, string uuid, List<string> gouliangs, params object[] members) =>
        api.RpcClient!.Expect<CommonRetCode>().CallAsync2(nameof(LevelUpSynchroOrb), uuid, gouliangs, CallDetail.Main, members: members);

    public static Task<CommonRetCode> LockEquipment(this GameHostApi api, string uuid, string roleKey, bool isLock, params object[] members) =>
        api.RpcClient!.Expect<CommonRetCode>().CallAsync3(nameof(LockEquipment), uuid, roleKey, isLock, CallDetail.Main, members: members);

    public static Task<CommonRetCode> LockSynchroOrb(this GameHostApi api, string uuid, bool isLock, params object[] members) =>
        api.RpcClient!.Expect<CommonRetCode>().CallAsync2(nameof(LockSynchroOrb), uuid, isLock, CallDetail.Main, members: members);

    public static Task<List<string>> Pray(this GameHostApi api, params object[] members) =>
        api.RpcClient!.Expect<List<string>>().CallAsync0(nameof(Pray), CallDetail.Main, members: members).OrEmpty();

    public static Task<string> PrayOne(this GameHostApi api, params object[] members) =>
        api.RpcClient!.Expect<string>().CallAsync0(nameof(PrayOne), CallDetail.Main, members: members);

    public static Task SetDataToHighVIP(this GameHostApi api, params object[] members) =>
        api.RpcClient!.CallAsync0(nameof(SetDataToHighVIP), CallDetail.Main, members: members);

    public static Task SetDataToMiddleVIP(this GameHostApi api, params object[] members) =>
        api.RpcClient!.CallAsync0(nameof(SetDataToMiddleVIP), CallDetail.Main, members: members);

    public static Task SetGamecardLevel(this GameHostApi api, int level, params object[] members) =>
        api.RpcClient!.CallAsync1(nameof(SetGamecardLevel), level, CallDetail.Main, members: members);

    public static Task<CommonRetCode> SetKeyValues(this GameHostApi api, string key, string values, params object[] members) =>
        api.RpcClient!.Expect<CommonRetCode>().CallAsync2(nameof(SetKeyValues), key, values, CallDetail.Main, members: members);

    public static Task<CommonRetCode> SetZazUrarName(this GameHostApi api, string name, params object[] members) =>
        api.RpcClient!.Expect<CommonRetCode>().CallAsync1(nameof(SetZazUrarName), name, CallDetail.Main, members: members);

    public static Task<CommonRetCode> SetPlayerHead(this GameHostApi api, string head, params object[] members) =>
        api.RpcClient!.Expect<CommonRetCode>().CallAsync1(nameof(SetPlayerHead), head, CallDetail.Main, members: members);

    public static Task SetPlayerLevel(this GameHostApi api, int level, params object[] members) =>
        api.RpcClient!.CallAsync1(nameof(SetPlayerLevel), level, CallDetail.Main, members: members);

    public static Task<int> SubmitHeroCardGroup(this GameHostApi api, List<string> list, params object[] members) =>
        api.RpcClient!.Expect<int>().CallAsync1(nameof(SubmitHeroCardGroup), list, CallDetail.Main, members: members);

    public static Task<int> SubmitSkillCardGroup(this GameHostApi api, List<string> list, params object[] members) =>
        api.RpcClient!.Expect<int>().CallAsync1(nameof(SubmitSkillCardGroup), list, CallDetail.Main, members: members);

    public static Task<string> GoBackBeforeMods(this GameHostApi api, params object[] members) =>
        api.RpcClient!.Expect<string>().CallAsync0(nameof(GoBackBeforeMods), CallDetail.Main, members: members);

    public static Task StayAfterMods(this GameHostApi api, params object[] members) =>
        api.RpcClient!.CallAsync0(nameof(StayAfterMods), CallDetail.Main, members: members);

    public static Task<string> SyncData(this GameHostApi api, params object[] members) =>
        api.RpcClient!.Expect<string>().CallAsync0(nameof(SyncData), CallDetail.Main, members: members);

    public static Task<bool> TestAddMoney(this GameHostApi api, params object[] members) =>
        api.RpcClient!.Expect<bool>().CallAsync0(nameof(TestAddMoney), CallDetail.Main, members: members);

    public static Task<CommonRetCode> UnEquipEquipment(this GameHostApi api, string uuid, string roleKey, params object[] members) =>
        api.RpcClient!.Expect<CommonRetCode>().CallAsync2(nameof(UnEquipEquipment), uuid, roleKey, CallDetail.Main, members: members);

    public static Task<CommonRetCode> UnEquipRankSynchroOrb(this GameHostApi api, string uuid, params object[] members) =>
        api.RpcClient!.Expect<CommonRetCode>().CallAsync1(nameof(UnEquipRankSynchroOrb), uuid, CallDetail.Main, members: members);

    public static Task<CommonRetCode> UnEquipSynchroOrb(this GameHostApi api, string uuid, int index, params object[] members) =>
        api.RpcClient!.Expect<CommonRetCode>().CallAsync2(nameof(UnEquipSynchroOrb), uuid, index, CallDetail.Main, members: members);

    public static Task<int> UnlockAllFarmBossTest(this GameHostApi api, params object[] members) =>
        api.RpcClient!.Expect<int>().CallAsync0(nameof(UnlockAllFarmBossTest), CallDetail.Main, members: members);

    public static Task<int> UnlockAllInfiniteTowerForTest(this GameHostApi api, params object[] members) =>
        api.RpcClient!.Expect<int>().CallAsync0(nameof(UnlockAllInfiniteTowerForTest), CallDetail.Main, members: members);

    public static Task<int> UnLockFarmBoss(this GameHostApi api, string bossKey, bool needKeyShard, params object[] members) =>
        api.RpcClient!.Expect<int>().CallAsync2(nameof(UnLockFarmBoss), bossKey, needKeyShard, CallDetail.Main, members: members);

    public static Task<bool> UnlockGameCard(this GameHostApi api, string cardKey, params object[] members) =>
        api.RpcClient!.Expect<bool>().CallAsync1(nameof(UnlockGameCard), cardKey, CallDetail.Main, members: members);

    public static Task<int> UpdateFormRoles(this GameHostApi api, int index, List<string> roleList, params object[] members) =>
        api.RpcClient!.Expect<int>().CallAsync2(nameof(UpdateFormRoles), index, roleList, CallDetail.Main, members: members);

    public static Task<int> UpdateFormSkills(this GameHostApi api, int index, List<string> skillList, params object[] members) =>
        api.RpcClient!.Expect<int>().CallAsync2(nameof(UpdateFormSkills), index, skillList, CallDetail.Main, members: members);
}
