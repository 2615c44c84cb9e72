namespace K7.BattleSystem;

[KXSkillCmd("add_buff_time")]
public sealed class AddBuffTime : SkillCmd
{
    public string? Buff { get; set; }

    /// <summary>In seconds.</summary>
    public string? AddTime { get; set; }

    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role) =>
        role.Buff.AddBuffTime(Buff ?? "", (int)Math.Round(Double(AddTime)));
}
