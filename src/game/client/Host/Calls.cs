using KXFrameWork.Scut.RPC;
using RV58.Server.Shared.RpgSystem;

namespace K7.ServerAPI;

/// <summary>The way in for game masters.</summary>
public static partial class GMApi_Ext_GMLoginService
{
    [Flying] public static partial Task<SMsgLogin> GMLogin(this GMApi api, string username, string password, params object[] members);
    [Flying] public static partial Task<int> GMTokenLogin(this GMApi api, string token, params object[] members);
}

/// <summary>What game masters may do.</summary>
public static partial class GMApi_Ext_GMService
{
    [Flying] public static partial Task<bool> SendSystemMsgAll(this GMApi api, string content, params object[] members);
}

/// <summary>Chat.</summary>
public static partial class GameHostApi_Ext_ChatService
{
    public static partial Task ChatSendTo(this GameHostApi api, int uid, string txt, params object[] members);
    public static partial Task ChatSendWorld(this GameHostApi api, string txt, params object[] members);
}

/// <summary>Letters.</summary>
public static partial class GameHostApi_Ext_EmailService
{
    public static partial Task<BonusMsgDTO> DeliverMail(this GameHostApi api, int id, params object[] members);
    public static partial Task<List<Email>> GetMailList(this GameHostApi api, params object[] members);
    public static partial Task<bool> GMSendEmail(this GameHostApi api, Email email, int uid, params object[] members);
    [Flying] public static partial Task<bool> HasNewMail(this GameHostApi api, params object[] members);
    public static partial Task<Email> ReadMail(this GameHostApi api, int id, params object[] members);
}

/// <summary>Money, chests, the guided tour.</summary>
public static partial class GameHostApi_Ext_FinancialService
{
    public static partial Task<int> AcceptGuide(this GameHostApi api, params object[] members);
    public static partial Task<int> AddItemForTest(this GameHostApi api, string itemKey, int count, params object[] members);
    public static partial Task<CommonMsgDTO> BuyMoney(this GameHostApi api, int costGold, params object[] members);
    public static partial Task<int> BuyTenZhuzi(this GameHostApi api, string key, params object[] members);
    public static partial Task<int> ClearGuideInfo(this GameHostApi api, params object[] members);
    public static partial Task<CommonStrListMsgDTO> FinishAndGetGuideBonus(this GameHostApi api, string guideId, params object[] members);
    public static partial Task<int> GainDailyMoney(this GameHostApi api, int money, params object[] members);
    public static partial Task<CommonMsgDTO> GetMoneyForTest(this GameHostApi api, int money, params object[] members);
    public static partial Task<int> GetTimeBox(this GameHostApi api, string itemKey, params object[] members);
    public static partial Task<CommonStrListMsgDTO> OpenTimeBox(this GameHostApi api, OpenTimeBoxDTO dto, params object[] members);
    public static partial Task<int> QueryGold(this GameHostApi api, params object[] members);
}

/// <summary>Friends.</summary>
public static partial class GameHostApi_Ext_FriendshipService
{
    public static partial Task<SMsg_AgreeFriend> AgreeFriendship(this GameHostApi api, int target, params object[] members);
    public static partial Task<SMsg_ApplyFriend> ApplyFriendship(this GameHostApi api, int target, params object[] members);
    public static partial Task<SMsg_DeleteFriend> DeleteFriendship(this GameHostApi api, int target, params object[] members);
    public static partial Task<List<FriendInfo>> GetAllFriends(this GameHostApi api, params object[] members);
    public static partial Task RefuseFriendship(this GameHostApi api, int target, params object[] members);
    public static partial Task<List<FriendInfo>> SearchFriend(this GameHostApi api, string key, params object[] members);
}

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

/// <summary>The way into the game.</summary>
public static partial class GameHostApi_Ext_GameHostLoginService
{
    [Flying] public static partial Task<GameHost_ServerInfo> GetGameHostServerInfo(this GameHostApi api, params object[] members);
    [Flying] public static partial Task<string> Notice(this GameHostApi api, params object[] members);
    [Flying] public static partial Task<GameHost_TokenLogin> TokenLogin(this GameHostApi api, string token, string analyticsExtra, params object[] members);
}

/// <summary>Story maps.</summary>
public static partial class GameHostApi_Ext_GameMapService
{
    public static partial Task DeleteGameMapSave(this GameHostApi api, params object[] members);
    public static partial Task<ServerStoryResult> ExecuteServerStory(this GameHostApi api, string luaFile, string func, params object[] members);
    public static partial Task<int> UpdateGameMapInfo(this GameHostApi api, CMsgGameMapUpdate req, params object[] members);
}

/// <summary>The main road.</summary>
public static partial class GameHostApi_Ext_InfiniteTowerService
{
    public static partial Task<int> CalcIdleMoney(this GameHostApi api, params object[] members);
    public static partial Task<int> GatherIdleMoney(this GameHostApi api, params object[] members);
    public static partial Task<BonusMsgDTO> WinInfiniteFloor(this GameHostApi api, params object[] members);
}

/// <summary>The arena.</summary>
public static partial class GameHostApi_Ext_LeitaiService
{
    public static partial Task AddLeitaiTicket(this GameHostApi api, int count, params object[] members);
    public static partial Task<Dictionary<int, LeitaiInfo>> GetLeitaiInfoList(this GameHostApi api, params object[] members);
    [Flying] public static partial Task<LeitaiInfo> GetOrCreateLeitaiInfo(this GameHostApi api, params object[] members);
    public static partial Task ResetAllLeitaiInfo(this GameHostApi api, params object[] members);
    public static partial Task<LeitaiRetCode> UpdateLeitaiTeamInfo(this GameHostApi api, params object[] members);
    public static partial Task<LeitaiRetCode> UseLeitaiTicket(this GameHostApi api, int heUid, params object[] members);
}

/// <summary>The arena, without a login.</summary>
public static partial class GameHostApi_Ext_LeitaiServiceNoAuth
{
    [Flying] public static partial Task ResetAllLeitaiInfoNoAuth(this GameHostApi api, params object[] members);
}

/// <summary>What a day brings.</summary>
public static partial class GameHostApi_Ext_MiscService
{
    public static partial Task AddChallengeTicket(this GameHostApi api, int count, params object[] members);
    public static partial Task<CommonMsgDTO> AddDailyTaskProgress(this GameHostApi api, string id, int progress, params object[] members);
    public static partial Task AddKeyPiece(this GameHostApi api, int count, params object[] members);
    [Flying] public static partial Task<CanCheckInDTO> CanCheckIn(this GameHostApi api, params object[] members);
    public static partial Task<CheckInDTO> CheckIn(this GameHostApi api, params object[] members);
    public static partial Task<CommonMsgDTO> CollectDailyTaskBonus(this GameHostApi api, string id, params object[] members);
    public static partial Task<List<BonusDTO>> DeliverLevelUpgradeBonus(this GameHostApi api, int level, params object[] members);
    public static partial Task FlagNewDay(this GameHostApi api, params object[] members);
    public static partial Task FlagNewHour(this GameHostApi api, params object[] members);
    [Flying] public static partial Task<List<DailyTaskNode>> GetAllDailyTask(this GameHostApi api, params object[] members);
    public static partial Task<List<PlayerLevelUpgradeBonusNode>> GetLevelUpgradeList(this GameHostApi api, params object[] members);
    public static partial Task<List<LevelUpgradeRecord>> GetLevelUpgradeRecords(this GameHostApi api, params object[] members);
    public static partial Task<List<SevenDaysCheckInNode>> GetSevenDaysCheckInList(this GameHostApi api, params object[] members);
}

/// <summary>Journeys.</summary>
public static partial class GameHostApi_Ext_RogueLikeService
{
    public static partial Task ClearRoguelikeAll(this GameHostApi api, params object[] members);
    public static partial Task ClearRoguelikeRuntimeData(this GameHostApi api, string key, params object[] members);
    public static partial Task<List<BonusDTO>> RoguelikeFinish(this GameHostApi api, string key, int round, int score, int finishType, params object[] members);
    public static partial Task SaveRoguelikeRuntimeData(this GameHostApi api, string key, string rogueLikeData, params object[] members);
    public static partial Task<bool> UnlockRecord(this GameHostApi api, string key, params object[] members);
}

/// <summary>The story and what it remembers.</summary>
public static partial class GameHostApi_Ext_RpgService
{
    [Flying] public static partial Task<bool> ContainsFlag(this GameHostApi api, RpgDomain type, string flag, params object[] members);
    [Flying] public static partial Task<bool> ContinueStory(this GameHostApi api, string storyId, params object[] members);
    [Flying] public static partial Task<double> GetFlagValue(this GameHostApi api, RpgDomain type, string flag, params object[] members);
    [Flying] public static partial Task<bool> IncreaseFlag(this GameHostApi api, RpgDomain type, string flag, double value, params object[] members);
    [Flying] public static partial Task<bool> NewChapter(this GameHostApi api, string chapterId, params object[] members);
    [Flying] public static partial Task<bool> RunServerScript(this GameHostApi api, CMsgRunServerScript clientEnv, params object[] members);
    [Flying] public static partial Task<bool> SetFlagValue(this GameHostApi api, RpgDomain type, string flag, double value, params object[] members);
    [Flying] public static partial Task<bool> SwitchToSceneInChapter(this GameHostApi api, string sceneKey, params object[] members);
}

/// <summary>Ranked matches.</summary>
public static partial class GameHostApi_Ext_SPvpService
{
    public static partial Task<MatchResult> AgreeFriendFightRequest(this GameHostApi api, int he, params object[] members);
    [Flying] public static partial Task<MatchResult> BeginMatch(this GameHostApi api, params object[] members);
    [Flying] public static partial Task BeginMatch1(this GameHostApi api, params object[] members);
    public static partial Task<SMsgCreateSpvpRoom> CreateSPvpMatchRoom(this GameHostApi api, CMsgCreateSpvpRoom res, params object[] members);
    public static partial Task<byte[]> DownloadBytesFromOss(this GameHostApi api, string ossPath, params object[] members);
    public static partial Task<RankRecordDTO> DownloadRankReplay(this GameHostApi api, int rankid, params object[] members);
    public static partial Task<List<RunningMatchRoomInfo>> GetAllRunningMatchRooms(this GameHostApi api, params object[] members);
    public static partial Task<List<BattleReplay>> GetBattleReplays(this GameHostApi api, params object[] members);
    [Flying] public static partial Task<RankUser> GetOrCreateRankUser(this GameHostApi api, params object[] members);
    [Flying] public static partial Task<string> GetRankRanking(this GameHostApi api, params object[] members);
    public static partial Task<RankListDTO> GetRankRecord(this GameHostApi api, int page, params object[] members);
    [Flying] public static partial Task<RoomInfo> GetRoomInfo(this GameHostApi api, int id, params object[] members);
    public static partial Task<RankListDTO> GetTopRankRecord(this GameHostApi api, int page, params object[] members);
    public static partial Task<List<RankUser>> GetTopRankUsers(this GameHostApi api, params object[] members);
    public static partial Task<bool> RankWin(this GameHostApi api, params object[] members);
    public static partial Task<int> RefuseFriendFightRequest(this GameHostApi api, int he, params object[] members);
    public static partial Task<MatchResult> RequestFriendFight(this GameHostApi api, int uid, params object[] members);
    public static partial Task<int> StopFriendFightRequest(this GameHostApi api, params object[] members);
    [Flying] public static partial Task<int> StopMatch(this GameHostApi api, params object[] members);
}

/// <summary>Shops.</summary>
public static partial class GameHostApi_Ext_ShopService
{
    public static partial Task<BuyShopItemResult> BuyShopItem(this GameHostApi api, string shopName, string id, int count, string transactionId, params object[] members);
    public static partial Task<string> CreateTransactionId(this GameHostApi api, string shopName, string id, params object[] members);
    public static partial Task<List<ShopHistory>> GetShopHistory(this GameHostApi api, string shopName, params object[] members);
    public static partial Task<ShopItem> GetShopItem(this GameHostApi api, string shopName, string id, params object[] members);
    public static partial Task<List<ShopItem>> GetShopList(this GameHostApi api, string name, params object[] members);
}

/// <summary>Accounts, and where the game hosts are.</summary>
public static partial class LoginHostApi_Ext_KXPassportService
{
    [Flying] public static partial Task<string> GetServerConfigString(this LoginHostApi api, string key, params object[] members);
    [Flying] public static partial Task<List<ServerNode>> GetServerList(this LoginHostApi api, params object[] members);
    [Flying] public static partial Task<string> MWDevTest_Echo(this LoginHostApi api, string msg, params object[] members);
    [Flying] public static partial Task<Boxed<int, int>> MWDevTest_LongCall(this LoginHostApi api, string memo, int seq, int ms, params object[] members);
    [Flying] public static partial Task<SMsgLogin> Login(this LoginHostApi api, CMsgLogin req, params object[] members);
    [Flying] public static partial Task<SMsg_RealNameAuth> RealNameAuth(this LoginHostApi api, CMsg_RealNameAuth req, params object[] members);
    [Flying] public static partial Task<SMsgRegister> Register(this LoginHostApi api, CMsgRegister req, params object[] members);
}

public static class ServerApiEx_999
{
    /// <summary>What ten prayers take.</summary>
    public static Task<int> BuyTenZhuzi(this GameHostApi api) => api.BuyTenZhuzi("祈福灵珠");
}

public static class ServerApiEx_AN
{
    public static Task<SMsgLogin> Login(this LoginHostApi api, string username, string password) =>
        api.Login(new CMsgLogin { Username = username, Password = password });

    public static Task<SMsgRegister> Register(this LoginHostApi api, string username, string password) =>
        api.Register(new CMsgRegister { Username = username, Password = password });
}

public static class ServerApiEx_cg
{
    /// <summary>Leaves a map as it is now.</summary>
    public static Task<int> UpdateGameMapInfo(this GameHostApi api, string mapKey, string content) =>
        api.UpdateGameMapInfo(new CMsgGameMapUpdate { mapKey = mapKey, mapContent = content });
}

/// <summary>Plug-ins of the servers.</summary>
public static partial class ServerHelperApi_Ext_KXServerHelper
{
    [Flying] public static partial Task<Dictionary<string, string>> GetGameHostPlugInMd5(this ServerHelperApi api, params object[] members);
    [Flying] public static partial Task UpdateData(this ServerHelperApi api, string file, params object[] members);
    [Flying] public static partial Task UpdateGameHostPlugIn(this ServerHelperApi api, string file, params object[] members);
}

/// <summary>A list without anything in it arrives as none.</summary>
internal static class EmptyResults
{
    public static async Task<T> OrEmpty<T>(this Task<T> call) where T : class, new() => await call ?? new();
}

/// <summary>The call waits for no other.</summary>
[AttributeUsage(AttributeTargets.Method)]
internal sealed class FlyingAttribute : Attribute;
