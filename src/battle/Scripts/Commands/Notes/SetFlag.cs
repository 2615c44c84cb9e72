namespace K7.BattleSystem;

/// <summary>Notes something about a role, for later lines to read.</summary>
[KXSkillCmd("set_flag")]
public sealed class SetFlag : SkillCmd
{
    public string? VarKey { get; set; }
    public string? VarVal { get; set; }

    /// <summary>The players may know.</summary>
    public bool IsShowPop { get; set; }

    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role)
    {
        role.Stat.BattleFlagDic[VarKey ?? ""] = VarVal ?? "";
        if (IsShowPop)
            battle.View.RoleShowStateText(role, VarKey + " ：" + VarVal);
    }
}
