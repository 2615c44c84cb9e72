namespace K7.ServerAPI;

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
