/*
 * Hands the scale to the view as the text it was given, without parsing it here.
 */
namespace K7.BattleSystem;

[KXSkillCmd("set_scale")]
public sealed class SetScale : SkillCmd
{
    public string? Scale { get; set; }

    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role) =>
        battle.View.RoleSetScale(role, Scale);
}
