namespace K7.BattleSystem;

[KXSkillCmd("set_team_flag")]
public sealed class SetTeamFlag : SkillCmd
{
    public string? Key { get; set; }
    public string? Value { get; set; }

    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role) =>
        role.Team.battleFlags[Key ?? ""] = Float(Value);
}
