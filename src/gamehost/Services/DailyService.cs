/*
 * Hands out check-in bonuses, daily task rewards, achievement bonuses and level rewards. Each
 * reward leaves a mark in the player's data, and a second request is measured against it. Check-in
 * uses two key values, the day of the last one and the place in the cycle, while tasks use the
 * daily flags and achievements a key for each bonus level. The lists of rewards come from the
 * host's content.
 */
namespace GameHost.Services;

/// <summary>What a day brings, and what a player has done for good: check-in, tasks, levels, achievements.</summary>
[KXService("GameHost")]
public sealed class DailyService : PlayerService
{
    private const string LastDay = "checkin_day";
    private const string Days = "checkin_count";

    [KXSMethod]
    public CanCheckInDTO CanCheckIn()
    {
        // After today's check-in this is already the bonus of the next one.
        var next = NextCheckIn();
        var isOpen = !CheckedIn();
        // After the last day the first one opens again.
        var days = isOpen ? Data.Number(Days) % Host.Content.CheckIns.Count : Data.Number(Days);
        return new() { CanCheckIn = isOpen, CheckInDays = days, Msg = "", Bonus = next.Bonus, BonusTxt = next.BonusTxt };
    }

    [KXSMethod]
    public CheckInDTO CheckIn()
    {
        // Must be read before the count below goes up, or the player would get the following day's
        // bonus.
        var today = NextCheckIn();
        if (CheckedIn())
            return new() { RtnCode = false, Msg = "今天已经签到", Bonus = "", BonusTxt = "" };
        var days = Data.Number(Days);
        // A full cycle goes on with 1, not 0, because this check-in is the first of the new one.
        Data.KeyValues[Days] = (days == Host.Content.CheckIns.Count ? 1 : days + 1).ToString(CultureInfo.InvariantCulture);
        Data.KeyValues[LastDay] = Today;
        var given = Grants.Give(Data, today.Bonus);
        Count("checkin");
        return new() { RtnCode = true, Msg = Grants.Tell(given), Bonus = today.Bonus, BonusTxt = today.BonusTxt };
    }

    [KXSMethod]
    public List<SevenDaysCheckInNode> GetSevenDaysCheckInList() => Host.Content.CheckIns;

    [KXSMethod]
    public List<DailyTaskNode> GetAllDailyTask() => Host.Content.DailyTasks;

    [KXSMethod]
    public CommonMsgDTO CollectDailyTaskBonus(string id)
    {
        // The task must exist, be completed and not be collected yet.
        if (Host.Content.DailyTasks.Find(task => task.Id == id) is not { } task || !task.IsCompleted(Data.DailyFlags) || task.HasCollected(Data.DailyFlags))
            return CommonMsgDTO.FailMsg("还没有完成");
        // The same flag is what HasCollected looks at, so the reward can't be collected again
        // while it stands.
        Data.AddDailyFlag(task.GetCollectKey(), 1);
        Count("daily_task");
        return CommonMsgDTO.SuccessMsg(Grants.Tell(Grants.Give(Data, task.Bonus)));
    }

    [KXSMethod]
    public List<AchievementInfo> GetMyAchievementInfos() => AchievementTools.GetMyAchievementInfos(Data);

    [KXSMethod]
    public CommonRetCode GetAchievementBonus(string bonusKey, int bonusLevel)
    {
        // Bonus levels run from 0 to 2.
        if (Achievement.GetBean(bonusKey) is not { } row || bonusLevel is < 0 or > 2)
            return CommonRetCode.Fail;
        // The row names the counter that decides its status; one that was never written counts as
        // 0.
        var status = row.GetStatus(Data.AchievementCounter.ValueOr(row.variable!, 0));
        if (AchievementTools.GetBonusStatus(bonusKey, bonusLevel, status, Data) != BonusStatus.CanGet)
            return CommonRetCode.Fail;
        Data.KeyValues[$"{bonusKey}_bonus_{bonusLevel}"] = "1";
        // The rewards of the levels stand in one text, divided by bars: from "a|b|c", level 1
        // gives b.
        Grants.Give(Data, (row.misc ?? "").Split('|').ElementAtOrDefault(bonusLevel));
        return CommonRetCode.Success;
    }

    [KXSMethod]
    public List<PlayerLevelUpgradeBonusNode> GetLevelUpgradeList() => Host.Content.LevelRewards;

    [KXSMethod]
    public List<LevelUpgradeRecord> GetLevelUpgradeRecords() => Host.Records.All<LevelUpgradeRecord>(Uid);

    [KXSMethod]
    public List<BonusDTO> DeliverLevelUpgradeBonus(int level) => LevelRewards.Give(Host, Data, level, Grants);

    /// <summary>
    /// The day on which the data was last refreshed, not the clock's, so a new check-in opens only
    /// once the player's data has moved on to a new day.
    /// </summary>
    private string Today => Data.LastRefreshDay.ToString(CultureInfo.InvariantCulture);

    private bool CheckedIn() => Data.GetKeyValues(LastDay) == Today;

    /// <summary>
    /// The count of check-ins done is the index of the next: after three, the fourth entry. The
    /// remainder leads from the end back to the first, and the list must not be empty.
    /// </summary>
    private SevenDaysCheckInNode NextCheckIn() => Host.Content.CheckIns[Data.Number(Days) % Host.Content.CheckIns.Count];
}
