using KXFrameWork.Scut.RPC;
using RV58.Server.Shared.RpgSystem;

namespace K7.ServerAPI;

/// <summary>What a day brings.</summary>
public static class GameHostApi_Ext_MiscService
{
    public static Task AddChallengeTicket(this GameHostApi api, int count, params object[] members) =>
        api.RpcClient!.CallAsync1(nameof(AddChallengeTicket), count, CallDetail.Main, members: members);

    public static Task<CommonMsgDTO> AddDailyTaskProgress(this GameHostApi api, string id, int progress, params object[] members) =>
        api.RpcClient!.Expect<CommonMsgDTO>().CallAsync2(nameof(AddDailyTaskProgress), id, progress, CallDetail.Main, members: members);

    public static Task AddKeyPiece(this GameHostApi api, int count, params object[] members) =>
        api.RpcClient!.CallAsync1(nameof(AddKeyPiece), count, CallDetail.Main, members: members);

    public static Task<CanCheckInDTO> CanCheckIn(this GameHostApi api, params object[] members) =>
        api.RpcClient!.Expect<CanCheckInDTO>().CallAsync0(nameof(CanCheckIn), CallDetail.Flying, members: members);

    public static Task<CheckInDTO> CheckIn(this GameHostApi api, params object[] members) =>
        api.RpcClient!.Expect<CheckInDTO>().CallAsync0(nameof(CheckIn), CallDetail.Main, members: members);

    public static Task<CommonMsgDTO> CollectDailyTaskBonus(this GameHostApi api, string id, params object[] members) =>
        api.RpcClient!.Expect<CommonMsgDTO>().CallAsync1(nameof(CollectDailyTaskBonus), id, CallDetail.Main, members: members);

    public static Task<List<BonusDTO>> DeliverLevelUpgradeBonus(this GameHostApi api, int level, params object[] members) =>
        api.RpcClient!.Expect<List<BonusDTO>>().CallAsync1(nameof(DeliverLevelUpgradeBonus), level, CallDetail.Main, members: members).OrEmpty();

    public static Task FlagNewDay(this GameHostApi api, params object[] members) =>
        api.RpcClient!.CallAsync0(nameof(FlagNewDay), CallDetail.Main, members: members);

    public static Task FlagNewHour(this GameHostApi api, params object[] members) =>
        api.RpcClient!.CallAsync0(nameof(FlagNewHour), CallDetail.Main, members: members);

    public static Task<List<DailyTaskNode>> GetAllDailyTask(this GameHostApi api, params object[] members) =>
        api.RpcClient!.Expect<List<DailyTaskNode>>().CallAsync0(nameof(GetAllDailyTask), CallDetail.Flying, members: members).OrEmpty();

    public static Task<List<PlayerLevelUpgradeBonusNode>> GetLevelUpgradeList(this GameHostApi api, params object[] members) =>
        api.RpcClient!.Expect<List<PlayerLevelUpgradeBonusNode>>().CallAsync0(nameof(GetLevelUpgradeList), CallDetail.Main, members: members).OrEmpty();

    public static Task<List<LevelUpgradeRecord>> GetLevelUpgradeRecords(this GameHostApi api, params object[] members) =>
        api.RpcClient!.Expect<List<LevelUpgradeRecord>>().CallAsync0(nameof(GetLevelUpgradeRecords), CallDetail.Main, members: members).OrEmpty();

    public static Task<List<SevenDaysCheckInNode>> GetSevenDaysCheckInList(this GameHostApi api, params object[] members) =>
        api.RpcClient!.Expect<List<SevenDaysCheckInNode>>().CallAsync0(nameof(GetSevenDaysCheckInList), CallDetail.Main, members: members).OrEmpty();
}
