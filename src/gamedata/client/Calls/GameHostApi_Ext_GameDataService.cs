using KXFrameWork.Scut.RPC;

namespace K7.ServerAPI;

/// <summary>The player, his cards, equipment and progress.</summary>
public static partial class GameHostApi_Ext_GameDataService
{
    public static partial Task<int> AchievementAccum(this GameHostApi api, string key, int count, params object[] members);
    public static partial Task<int> AchievementSet(this GameHostApi api, string key, int count, params object[] members);
    public static partial Task<CommonRetCode> AddCardForTest(this GameHostApi api, string cardKey, int count, int costMoney, params object[] members);
    public static partial Task<CommonStrListMsgDTO> AddEquipmentForTest(this GameHostApi api, string taozhuangId, int count, int star, params object[] members);
    public static partial Task<bool> AddGold(this GameHostApi api, int add, params object[] members);
    public static partial Task AddKeyShard(this GameHostApi api, int count, params object[] members);
    public static partial Task<CommonStrListMsgDTO> AddSynchroOrbForTest(this GameHostApi api, string type, int count, int star, params object[] members);
    public static partial Task<int> ChangeCurrentForm(this GameHostApi api, int index, params object[] members);
    public static partial Task<int> ChangeCurrentRankForm(this GameHostApi api, int index, params object[] members);
    public static partial Task<int> CleanEquipmentsForTest(this GameHostApi api, params object[] members);
    public static partial Task<int> CreateNewUser(this GameHostApi api, CMsgCreateNewUser req, params object[] members);
    public static partial Task<string> DemoMW(this GameHostApi api, string msg, int count, params object[] members);
    public static partial Task<string> DemoMW2(this GameHostApi api, string msg, int count, params object[] members);
    public static partial Task<CommonRetCode> EquipEquipment(this GameHostApi api, string uuid, string roleKey, params object[] members);
    public static partial Task<CommonRetCode> EquipRankSynchroOrb(this GameHostApi api, string uuid, params object[] members);
    public static partial Task<CommonRetCode> EquipSynchroOrb(this GameHostApi api, string uuid, int index, params object[] members);
    public static partial Task FinishAVGScene(this GameHostApi api, string beanId, params object[] members);
    public static partial Task<string> GameMapStatusChanged(this GameHostApi api, string value, params object[] members);
    public static partial Task<CommonRetCode> GetAchievementBonus(this GameHostApi api, string bonusKey, int bonusLevel, params object[] members);
    public static partial Task<BonusMsgDTO> GetFarmBonus(this GameHostApi api, string id, params object[] members);
    public static partial Task<List<AchievementInfo>> GetMyAchievementInfos(this GameHostApi api, params object[] members);
    public static partial Task<string> MWDevTest_Echo_NeedAuth(this GameHostApi api, string msg, params object[] members);
    public static partial Task<Boxed<int, int>> MWDevTest_LongCall_NeedAuth(this GameHostApi api, string memo, int seq, int ms, params object[] members);
    public static partial Task<CommonRetCode> LevelUpEquipment(this GameHostApi api, string uuid, List<string> gouliangs, params object[] members);
    public static partial Task<SMsg_LevelUpGameCard> LevelUpGameCard(this GameHostApi api, string cardKey, params object[] members);
    public static partial Task<CommonRetCode> LevelUpSynchroOrb(this GameHostApi api, string uuid, List<string> gouliangs, params object[] members);
    public static partial Task<CommonRetCode> LockEquipment(this GameHostApi api, string uuid, string roleKey, bool isLock, params object[] members);
    public static partial Task<CommonRetCode> LockSynchroOrb(this GameHostApi api, string uuid, bool isLock, params object[] members);
    public static partial Task<List<string>> Pray(this GameHostApi api, params object[] members);
    public static partial Task<string> PrayOne(this GameHostApi api, params object[] members);
    public static partial Task SetDataToHighVIP(this GameHostApi api, params object[] members);
    public static partial Task SetDataToMiddleVIP(this GameHostApi api, params object[] members);
    public static partial Task SetGamecardLevel(this GameHostApi api, int level, params object[] members);
    public static partial Task<CommonRetCode> SetKeyValues(this GameHostApi api, string key, string values, params object[] members);
    public static partial Task<CommonRetCode> SetZazUrarName(this GameHostApi api, string name, params object[] members);
    public static partial Task<CommonRetCode> SetPlayerHead(this GameHostApi api, string head, params object[] members);
    public static partial Task SetPlayerLevel(this GameHostApi api, int level, params object[] members);
    public static partial Task<int> SubmitHeroCardGroup(this GameHostApi api, List<string> list, params object[] members);
    public static partial Task<int> SubmitSkillCardGroup(this GameHostApi api, List<string> list, params object[] members);
    public static partial Task<string> GoBackBeforeMods(this GameHostApi api, long since, params object[] members);
    public static partial Task StayAfterMods(this GameHostApi api, params object[] members);
    public static partial Task<string> SyncData(this GameHostApi api, params object[] members);
    public static partial Task<bool> TestAddMoney(this GameHostApi api, params object[] members);
    public static partial Task<CommonRetCode> UnEquipEquipment(this GameHostApi api, string uuid, string roleKey, params object[] members);
    public static partial Task<CommonRetCode> UnEquipRankSynchroOrb(this GameHostApi api, string uuid, params object[] members);
    public static partial Task<CommonRetCode> UnEquipSynchroOrb(this GameHostApi api, string uuid, int index, params object[] members);
    public static partial Task<int> UnlockAllFarmBossTest(this GameHostApi api, params object[] members);
    public static partial Task<int> UnlockAllInfiniteTowerForTest(this GameHostApi api, params object[] members);
    public static partial Task<int> UnLockFarmBoss(this GameHostApi api, string bossKey, bool needKeyShard, params object[] members);
    public static partial Task<bool> UnlockGameCard(this GameHostApi api, string cardKey, params object[] members);
    public static partial Task<int> UpdateFormRoles(this GameHostApi api, int index, List<string> roleList, params object[] members);
    public static partial Task<int> UpdateFormSkills(this GameHostApi api, int index, List<string> skillList, params object[] members);
}
