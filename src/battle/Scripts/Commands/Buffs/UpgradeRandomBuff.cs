namespace K7.BattleSystem;

[KXSkillCmd("upgrade_random_buff")]
public sealed class UpgradeRandomBuff : SkillCmd
{
    public int BuffType { get; set; }
    public float Duraton { get; set; }
    public int Level { get; set; }

    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role)
    {
        if (role.Buff.Any(battle, (BUFF_TYPE)BuffType) is { } buff)
            role.Buff.AddBuff(buff.Key, Duraton, Level, buff.CardLevel, buff.buffSource, false);
    }
}
