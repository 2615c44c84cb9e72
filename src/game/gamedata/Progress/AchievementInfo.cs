/*
 * Carries one row of the achievement table to a player, joined with his own progress; InitByBean
 * fills the fixed half and the caller sets the rest.
 */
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

    /// <summary>
    /// Copies five table values and leaves Desc, Progress and the statuses alone, so it may run
    /// before or after those are set.
    /// </summary>
    public void InitByBean(Achievement bean) => (Key, Grade, Category, Showname, Variable) = (bean.key, bean.grade, bean.category, bean.showname, bean.variable);
}
