namespace K7.BattleSystem;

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
