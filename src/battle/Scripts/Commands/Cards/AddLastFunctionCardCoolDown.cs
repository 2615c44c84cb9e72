namespace K7.BattleSystem;

[KXSkillCmd("add_last_function_card_cd")]
public sealed class AddLastFunctionCardCoolDown : SkillCmd
{
    public string? Val { get; set; }

    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role)
    {
        if (role.Team.CardSystem.LastFuncCard is { } card)
            card.CDTimer = MathF.Max(0, card.CDTimer + Int(Val));
    }
}
