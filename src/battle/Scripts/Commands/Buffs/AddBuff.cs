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
        var (time, level, cardLevel, giver) = (Float(Dur), (int)Double(Level), cast.CardLevel, cast.CastRole);
        if (role.Buff.AddBuff(Buff, time, level, cardLevel, giver, HideStateText) is not { } buff || string.IsNullOrEmpty(Child))
            return;
        var parts = Child.Trim().Split(',');
        if (BattleConvertor.GetRoleInstance(battle, cast, parts[0]) is { } other)
            buff.AddChild(other.Buff.AddBuff(parts[1], time, level, cardLevel, giver, HideStateText));
    }
}
