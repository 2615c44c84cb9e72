namespace K7.BattleSystem;

[KXSkillCmd("minus_buff_lv")]
public sealed class MinusBuffLevel : SkillCmd
{
    public string? Buff { get; set; }
    public string? MinusLevel { get; set; }

    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role) =>
        role.Buff.MinusBuffLevel(Buff ?? "", (int)Math.Round(Double(MinusLevel)));
}
