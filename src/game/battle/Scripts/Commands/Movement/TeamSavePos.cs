/*
 * Resolves Tar once and stores the resulting point on the role's team, so a role that moves later
 * doesn't move the saved point.
 */
namespace K7.BattleSystem;

/// <summary>The team remembers a point: "saved_pos".</summary>
[KXSkillCmd("team_save_pos")]
public sealed class TeamSavePos : SkillCmd
{
    public string? Tar { get; set; }

    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role) =>
        role.Team.SavedPos = BattleConvertor.GetTagPos(battle, cast, Tar, role);
}
