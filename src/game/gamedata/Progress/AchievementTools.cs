/*
 * Turns the achievement table and a player's data into a list of AchievementInfo, one for each
 * row, and works out whether each reward can be fetched.
 */
namespace RV58.Server.Shared;

/// <summary>
/// GetBonusStatus compares the level with the status as a number: a status of 2 opens levels 0 and
/// 1, while level 2 stays NotGet. An open level is AlreadyGet once the player's value for it is
/// "1".
/// </summary>
public static class AchievementTools
{
    public static List<AchievementInfo> GetMyAchievementInfos(GameData data) => Achievement.GetAllBeans().ConvertAll(row =>
    {
        // A counter that isn't stored counts as 0.
        var count = data.AchievementCounter.ValueOr(row.variable!, 0);
        var status = row.GetStatus(count);
        var info = new AchievementInfo
        {
            Status = status,
            Desc = row.GetDesc(count),
            Progress = row.GetProgress(count),
            Bonus0Status = GetBonusStatus(row.key!, 0, status, data),
            Bonus1Status = GetBonusStatus(row.key!, 1, status, data),
            Bonus2Status = GetBonusStatus(row.key!, 2, status, data),
        };
        info.InitByBean(row);
        return info;
    });

    /// <param name="level">The reward's place, from 0.</param>
    public static BonusStatus GetBonusStatus(string achievementKey, int level, AchievementStatus status, GameData data) =>
        level >= (int)status ? BonusStatus.NotGet
        : data.GetKeyValues(achievementKey + "_bonus_" + level.Text()) == "1" ? BonusStatus.AlreadyGet
        : BonusStatus.CanGet;
}
