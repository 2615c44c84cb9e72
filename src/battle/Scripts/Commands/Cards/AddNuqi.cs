namespace K7.BattleSystem;

/// <summary>Gives the role's team rage, or takes some.</summary>
[KXSkillCmd("add_nuqi")]
public sealed class AddNuqi : SkillCmd
{
    public string? AddPower { get; set; }

    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role) =>
        role.Team.NuqiSystem.CurNuqi += Int(AddPower);
}
