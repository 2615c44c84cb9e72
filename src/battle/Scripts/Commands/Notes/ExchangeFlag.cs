namespace K7.BattleSystem;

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
