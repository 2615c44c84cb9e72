/*
 * Hands the role to DropRole together with its own team; it reads no arguments.
 */
namespace K7.BattleSystem;

[KXSkillCmd("back_to_seat")]
public sealed class BackToSeat : SkillCmd
{
    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role) =>
        BattleTeamRoleUtility.DropRole(role.Team, battle, role);
}
