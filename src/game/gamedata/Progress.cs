using System.ComponentModel.DataAnnotations;
using System.ComponentModel.DataAnnotations.Schema;
using System.Globalization;

namespace RV58.Server.Shared;

/// <summary>An achievement, and how far the player is.</summary>
[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class AchievementInfo
{
    public string? Key { get; set; }
    public string? Grade { get; set; }
    public string? Category { get; set; }
    public string? Showname { get; set; }
    public string? Desc { get; set; }
    public string? Variable { get; set; }
    public string? Progress { get; set; }
    public AchievementStatus Status { get; set; }
    public BonusStatus Bonus0Status { get; set; }
    public BonusStatus Bonus1Status { get; set; }
    public BonusStatus Bonus2Status { get; set; }

    public void InitByBean(Achievement bean) => (Key, Grade, Category, Showname, Variable) = (bean.key, bean.grade, bean.category, bean.showname, bean.variable);
}

public static class AchievementTools
{
    public static List<AchievementInfo> GetMyAchievementInfos(GameData data) => Achievement.GetAllBeans().ConvertAll(row =>
    {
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

/// <summary>A task of the day. Its condition is a name and a count: win_leitai#3.</summary>
[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class DailyTaskNode
{
    public const string CONDITION_PRE = "dailytask_condition_";
    public const string COLLECT_PRE = "dailytask_collect_";
    public const string GATHER_MONEY = CONDITION_PRE + "gather_money";
    public const string WIN_LEITAI = CONDITION_PRE + "win_leitai";
    public const string WIN_RANK = CONDITION_PRE + "win_rank";
    public const string ENHANCE_EQUIP = CONDITION_PRE + "enhance_equip";
    public const string WIN_BOSS = CONDITION_PRE + "win_boss";

    public string? Id { get; set; }
    public string? Bonus { get; set; }
    public string? BonusTxt { get; set; }
    public string? Desc { get; set; }
    public string? Title { get; set; }
    public string? Condition { get; set; }

    /// <summary>The counter among the flags of the day; empty when the condition can't be read.</summary>
    public string GetConditionKey(out int count)
    {
        count = 0;
        if (Condition?.Split('#') is not [var name, var needed])
            return "";
        count = int.Parse(needed, CultureInfo.InvariantCulture);
        return CONDITION_PRE + name;
    }

    public bool IsCompleted(SaveableIntDictionary kvs) => kvs.TryGetValue(GetConditionKey(out var needed), out var count) && count >= needed;
    public string GetCollectKey() => COLLECT_PRE + Id;
    public bool HasCollected(SaveableIntDictionary kvs) => kvs.ContainsKey(GetCollectKey());
    public string ProgressString(SaveableIntDictionary kvs) => kvs.ValueOr(GetConditionKey(out var needed), 0).Text() + "/" + needed.Text();
}

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class SevenDaysCheckInNode
{
    public int Id { get; set; }
    public string? Bonus { get; set; }
    public string? BonusTxt { get; set; }
}

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class CanCheckInDTO
{
    public bool CanCheckIn { get; set; }
    public int CheckInDays { get; set; }
    public string? Msg { get; set; }
    public string? Bonus { get; set; }
    public string? BonusTxt { get; set; }
}

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class CheckInDTO
{
    public bool RtnCode { get; set; }
    public string? Msg { get; set; }
    public string? Bonus { get; set; }
    public string? BonusTxt { get; set; }
}

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class PlayerLevelUpgradeBonusNode
{
    public int Id { get; set; }
    public int PlayerLevel { get; set; }
    public string? Bonus { get; set; }
    public string? BonusTxt { get; set; }
}

/// <summary>A level whose reward was fetched.</summary>
[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class LevelUpgradeRecord : IStoredRecord
{
    [Key, DatabaseGenerated(DatabaseGeneratedOption.Identity)]
    public int Id { get; set; }

    public int Uid { get; set; }
    public int Level { get; set; }
    public string? Bonus { get; set; }

    [Index, Column(TypeName = IStoredRecord.Created)]
    public DateTime CreateAt { get; set; }

    [Index, Column(TypeName = IStoredRecord.Updated)]
    public DateTime UpdateAt { get; set; }
}

[ProtoContract(ImplicitFields = ImplicitFields.AllPublic)]
public class LevelUpgradeInfo;
