/*
 * Script commands that add, lengthen, weaken or remove buffs. Each receives a role and acts on
 * that role's Buff, except the random-enemy command, which uses the role's team to find an
 * opponent. Numbers written as text are parsed at execution, and a fraction is cut off or rounded
 * depending on the command.
 */
namespace K7.BattleSystem;

[KXSkillCmd("buff")]
public sealed class AddBuff : SkillCmd
{
    public string? Buff { get; set; }

    /// <summary>In seconds.</summary>
    public string? Dur { get; set; }
    public string? Level { get; set; }

    /// <summary>"target,晕眩": a buff of somebody that ends with this one.</summary>
    public string? Child { get; set; }
    public bool HideStateText { get; set; }

    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role)
    {
        // The level is cut, not rounded: "2.9" gives level 2. Card level and giver come from the
        // cast, not from the role that receives the buff.
        var (time, level, cardLevel, giver) = (Float(Dur), (int)Double(Level), cast.CardLevel, cast.CastRole);
        // When no buff comes back there is nothing to tie a child to, so the child is skipped as
        // well.
        if (role.Buff.AddBuff(Buff, time, level, cardLevel, giver, HideStateText) is not { } buff || string.IsNullOrEmpty(Child))
            return;
        // The part before the comma names who gets the child and the part after it the buff, so
        // Child must have both.
        var parts = Child.Trim().Split(',');
        // The child shares the parent's time, level and giver; if nobody answers to the name, the
        // parent stands alone.
        if (BattleConvertor.GetRoleInstance(battle, cast, parts[0]) is { } other)
            buff.AddChild(other.Buff.AddBuff(parts[1], time, level, cardLevel, giver, HideStateText));
    }
}

[KXSkillCmd("add_buff_time")]
public sealed class AddBuffTime : SkillCmd
{
    public string? Buff { get; set; }

    /// <summary>In seconds.</summary>
    public string? AddTime { get; set; }

    /// <summary>
    /// Only whole seconds are added: "1.4" adds 1, and "2.5" adds 2 because halves go to the even
    /// number.
    /// </summary>
    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role) =>
        role.Buff.AddBuffTime(Buff ?? "", (int)Math.Round(Double(AddTime)));
}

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
        // Enemies are those of the role given, not of the caster, and that role also counts as the
        // giver of the buff.
        var enemies = battle.RoleHelper.GetFightingEnemies(role.Team.Id);
        // Narrowing comes before the draw, so the pick falls only on enemies without the buff
        // rather than being wasted on somebody who has it.
        if (CanDiff)
            enemies.RemoveAll(other => other.Buff.GetBuffLevel(Buff ?? "") > 0);
        var enemy = BattleTools.GetRandomElement(enemies, battle.Random);
        enemy?.Buff.AddBuff(Buff, Float(Dur), (int)Double(Level), cast.CardLevel, role, false);
    }
}

[KXSkillCmd("minus_buff_lv")]
public sealed class MinusBuffLevel : SkillCmd
{
    public string? Buff { get; set; }
    public string? MinusLevel { get; set; }

    /// <summary>
    /// Rounds where AddBuff cuts: "1.6" takes off 2 levels.
    /// </summary>
    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role) =>
        role.Buff.MinusBuffLevel(Buff ?? "", (int)Math.Round(Double(MinusLevel)));
}

[KXSkillCmd("minus_random_buff")]
public sealed class MinusRandomBuff : SkillCmd
{
    public int BuffType { get; set; }
    public int Level { get; set; }

    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role)
    {
        // BuffType limits the choice to one kind of buff; a role that has none of it is left as it
        // is.
        if (role.Buff.Any(battle, (BUFF_TYPE)BuffType) is { } buff)
            role.Buff.MinusBuffLevel(buff.Key, Level);
    }
}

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

[KXSkillCmd("upgrade_random_buff")]
public sealed class UpgradeRandomBuff : SkillCmd
{
    public int BuffType { get; set; }
    public float Duraton { get; set; }
    public int Level { get; set; }

    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role)
    {
        // Adds the chosen buff again under its own key. Its card level and source are carried
        // over, so the first giver remains the source, not whoever cast this command.
        if (role.Buff.Any(battle, (BUFF_TYPE)BuffType) is { } buff)
            role.Buff.AddBuff(buff.Key, Duraton, Level, buff.CardLevel, buff.buffSource, false);
    }
}
