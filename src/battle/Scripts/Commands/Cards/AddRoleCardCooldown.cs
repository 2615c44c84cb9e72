namespace K7.BattleSystem;

[KXSkillCmd("add_role_card_cd")]
public sealed class AddRoleCardCooldown : RoleCardCmd
{
    protected override void Change(BattleRoleInstance role, BattleCardInstanceBase card, int by) => card.CDTimer = MathF.Max(0, card.CDTimer + by);
}
