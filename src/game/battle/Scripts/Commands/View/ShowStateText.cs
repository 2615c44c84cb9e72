/*
 * Shows a text over the role through the view; text, color and style go there as written, null
 * included, with no defaults filled in here.
 */
namespace K7.BattleSystem;

[KXSkillCmd("show_state_text")]
public sealed class ShowStateText : SkillCmd
{
    public string? Text { get; set; }
    public string? Color { get; set; }
    public string? StyleType { get; set; }

    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role) =>
        battle.View.RoleShowStateText(role, Text, Color, StyleType);
}
