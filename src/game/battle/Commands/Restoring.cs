/*
 * Works out how much a heal or a shield gives, applies it and reports it. Execute in the base
 * class finds the helper, rounds the script's value down and raises it by the attribute named in
 * the constructor. The subclass then applies the amount in Restore and, if that returns more than
 * 0, counts and displays it in Show.
 */
namespace K7.BattleSystem;

/// <summary>Gives a role something that its helper's skill makes more of.</summary>
public abstract class Restoring(string bonus) : SkillCmd
{
    public string? Val { get; set; }

    /// <summary>Who gives it, if not the caster.</summary>
    public string? OverrideSrc { get; set; }

    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role)
    {
        var helper = string.IsNullOrEmpty(OverrideSrc) ? cast.CastRole : BattleConvertor.GetRoleInstance(battle, cast, OverrideSrc);
        if (helper is null || role.Stat.IsDead)
            return;
        // A card has no skill of its own: that of its receiver counts.
        var skilled = helper == helper.Team.CardSystem.VirtualCaster && role.Team == helper.Team ? role : helper;
        // Rounded down before the bonus, so 25.9 counts as 25.
        var amount = (int)MathF.Floor(Float(Val));
        // 25 and 16 % are 29, though a little less as binary numbers.
        if (skilled.Attr[bonus] is > 0 and var more)
            amount = (int)Math.Floor(Math.Round((more + 1) * amount, 3));
        if (Restore(role, amount) is > 0 and var restored)
            Show(battle, helper, role, restored);
    }

    /// <summary>
    /// Returns the number that Show gets; with 0 or less, nothing is counted or shown.
    /// </summary>
    protected abstract int Restore(BattleRoleInstance role, int amount);

    protected abstract void Show(BattleInstance battle, BattleRoleInstance helper, BattleRoleInstance role, int restored);
}

[KXSkillCmd("heal")]
public sealed class Heal() : Restoring("recover_p")
{
    protected override int Restore(BattleRoleInstance role, int amount) => role.Stat.BeHeal(amount);

    protected override void Show(BattleInstance battle, BattleRoleInstance helper, BattleRoleInstance role, int restored)
    {
        // Counted for the helper, even when the receiver's attribute made the bonus.
        battle.StatisticsSystem.HealMap.AddIfWatched(helper.Id, restored);
        battle.View.RoleShowHeal(role, restored);
    }
}

/// <summary>
/// A shield_p of 0.2 turns 50 into 60.
/// </summary>
[KXSkillCmd("shield")]
public sealed class Shield() : Restoring("shield_p")
{
    protected override int Restore(BattleRoleInstance role, int amount) => role.Stat.AddShield(amount);

    protected override void Show(BattleInstance battle, BattleRoleInstance helper, BattleRoleInstance role, int restored)
    {
        battle.StatisticsSystem.ShieldMap.AddIfWatched(helper.Id, restored);
        battle.View.RoleShowShield(role, restored);
    }
}
