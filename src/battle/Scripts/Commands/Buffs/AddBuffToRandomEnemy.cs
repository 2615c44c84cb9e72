namespace K7.BattleSystem;

/// <summary>Somebody on the field; the bench is out of reach.</summary>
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
        var enemies = battle.RoleHelper.GetFightingEnemies(role.Team.Id);
        if (CanDiff)
            enemies.RemoveAll(other => other.Buff.GetBuffLevel(Buff ?? "") > 0);
        var enemy = BattleTools.GetRandomElement(enemies, battle.Random);
        enemy?.Buff.AddBuff(Buff, Float(Dur), (int)Double(Level), cast.CardLevel, role, false);
    }
}
