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

[KXSkillCmd("set_team_flag")]
public sealed class SetTeamFlag : SkillCmd
{
    public string? Key { get; set; }
    public string? Value { get; set; }

    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role) =>
        role.Team.battleFlags[Key ?? ""] = Float(Value);
}

/// <summary>Changes a note about a role to and fro. The first time it becomes <see cref="SwitchVal"/>.</summary>
[KXSkillCmd("exchange_flag")]
public sealed class ExchangeFlag : SkillCmd
{
    public string? VarKey { get; set; }
    public string? VarVal { get; set; }
    public string? SwitchVal { get; set; }
    public bool IsShowPop { get; set; }

    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role)
    {
        var flags = role.Stat.BattleFlagDic;
        var (key, first, second) = (VarKey ?? "", VarVal ?? "", SwitchVal ?? "");
        var before = flags.GetValueOrDefault(key, first);
        flags[key] = before == first ? second : first;
        if (IsShowPop)
            battle.View.RoleShowStateText(role, key + " ：" + (before == first ? second : before == second ? first : ""));
    }
}

/// <summary>Notes something for the later lines of the same skill.</summary>
[KXSkillCmd("set_zhaoshi_var")]
public sealed class SetZhaoshiVar : SkillCmd
{
    public string? VarKey { get; set; }
    public string? VarVal { get; set; }

    /// <summary>Runs for a skill, not for a role.</summary>
    public override void Execute(BattleInstance battle, in BattleCastContext cast) => cast.GetCastSkill()?.SetTempVar(VarKey ?? "", Float(VarVal));

    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role) => Execute(battle, cast);
}

/// <summary>Gives an enemy a name for later lines.</summary>
[KXSkillCmd("select_enemy")]
public sealed class SelectEnemy : SkillCmd
{
    public string? SelRoleTag { get; set; }
    public string? FilterRoleInfo { get; set; }

    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role) =>
        SkillCmdManager.SelectRole(battle, role, SelRoleTag, FilterRoleInfo, isEnemy: true);
}

/// <summary>Gives a team-mate a name for later lines.</summary>
[KXSkillCmd("select_friend")]
public sealed class SelectFriend : SkillCmd
{
    public string? SelRoleTag { get; set; }
    public string? FilterRoleInfo { get; set; }

    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role) =>
        SkillCmdManager.SelectRole(battle, role, SelRoleTag, FilterRoleInfo, isEnemy: false);
}

/// <summary>Adds to an attribute of a role for the rest of the battle.</summary>
[KXSkillCmd("add_attr")]
public sealed class AddAttr : SkillCmd
{
    public string? VarKey { get; set; }
    public string? VarVal { get; set; }

    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role) =>
        role.Affix.AddAffix(new(BattleAffixInstance.Attribute, VarKey + "#" + VarVal, "CMD"));
}

/// <summary>Adds to an attribute of another role, for as long as it is what it is.</summary>
[KXSkillCmd("set_custom_val")]
public sealed class SetCustomVal : SkillCmd
{
    public string? Tar { get; set; }
    public string? Key { get; set; }
    public string? Val { get; set; }

    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role)
    {
        if (BattleConvertor.GetRoleInstance(battle, cast, Tar) is { Stat.IsDead: false } other)
            other.Affix.AddAffix(new(BattleAffixInstance.Attribute, Key + "#" + Val, "ROLE_" + other.Key));
    }
}

/// <summary>Does nothing. It shows authors how a command looks.</summary>
[KXSkillCmd("example")]
public sealed class Example : SkillCmd
{
    public string? Sample { get; set; }

    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role) { }
}
