namespace K7.BattleSystem;

[KXSkillCmd("add_buff_to_random_enemy")]
public sealed class AddBuffToRandomEnemy : SkillCmd
{
    public string? Buff { get; set; }

    /// <summary>In seconds.</summary>
    public string? Dur { get; set; }
    public string? Level { get; set; }

    /// <summary>Somebody who hasn't got it yet.</summary>
    public bool CanDiff { get; set; }

    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role)
    {
        var enemy = battle.RoleHelper.GetRandomEnemy(role.Team.Id);
        if (CanDiff && enemy?.Buff.GetBuffLevel(Buff ?? "") > 0)
        {
            var without = battle.RoleHelper.GetEnemies(role.Team.Id).FindAll(other => other.Buff.GetBuffLevel(Buff ?? "") == 0);
            enemy = BattleTools.GetRandomElement(without, battle.Random);
        }
        enemy?.Buff.AddBuff(Buff, Float(Dur), (int)Double(Level), cast.CardLevel, role, false);
    }
}
