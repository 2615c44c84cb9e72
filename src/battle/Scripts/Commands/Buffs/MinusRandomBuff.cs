namespace K7.BattleSystem;

[KXSkillCmd("minus_random_buff")]
public sealed class MinusRandomBuff : SkillCmd
{
    public int BuffType { get; set; }
    public int Level { get; set; }

    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role)
    {
        if (role.Buff.Any(battle, (BUFF_TYPE)BuffType) is { } buff)
            role.Buff.MinusBuffLevel(buff.Key, Level);
    }
}
