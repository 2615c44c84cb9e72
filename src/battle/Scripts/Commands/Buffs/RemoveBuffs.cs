namespace K7.BattleSystem;

[KXSkillCmd("remove_buffs")]
public sealed class RemoveBuffs : SkillCmd
{
    /// <summary>0 the good ones, 1 the bad ones.</summary>
    public int BuffType { get; set; }

    /// <summary>How many levels of each effect go; -1 for all.</summary>
    public int Level { get; set; }

    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role) =>
        role.Buff.RemoveBuffsByType((BUFF_TYPE)BuffType, Level);
}
