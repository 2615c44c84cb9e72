/*
 * Stops the role's movement through StopMove and reads no arguments.
 */
namespace K7.BattleSystem;

[KXSkillCmd("cancel_move")]
public sealed class CancelMove : SkillCmd
{
    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role) => role.Movement.StopMove();
}
