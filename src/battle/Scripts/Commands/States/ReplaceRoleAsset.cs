namespace K7.BattleSystem;

/// <summary>Turns a role into another.</summary>
[KXSkillCmd("replace_role")]
public sealed class ReplaceRoleAsset : SkillCmd
{
    public string? RoleKey { get; set; }

    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role) =>
        role.ReplaceRoleAsset(RoleKey ?? "");
}
