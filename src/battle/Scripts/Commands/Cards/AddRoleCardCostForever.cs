namespace K7.BattleSystem;

/// <summary>From the next time on, for the rest of the battle.</summary>
[KXSkillCmd("add_role_card_cost_forever")]
public sealed class AddRoleCardCostForever : RoleCardCmd
{
    protected override void Change(BattleRoleInstance role, BattleCardInstanceBase card, int by)
    {
        var (flags, key) = (role.Stat.BattleFlagDic, "CMD__COST_ADD_NUQI" + Type.Text());
        flags[key] = (Int(flags.GetValueOrDefault(key, "0")) + by).Text();
    }
}
