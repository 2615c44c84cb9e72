namespace K7.BattleSystem;

/// <summary>
/// A command of the skill scripts. It is made anew for each line that runs, with the line's arguments as its public
/// properties, and never waits: what lasts asks the battle to call it back.
/// </summary>
public abstract class SkillCmd
{
    /// <summary>Names the role that it is about: "caster", "target" …</summary>
    public string? Src { get; set; }

    /// <summary>Does nothing when there is no such role.</summary>
    public virtual void Execute(BattleInstance battle, in BattleCastContext cast)
    {
        if (BattleConvertor.GetRoleInstance(battle, cast, Src) is { } role)
            Execute(battle, cast, role);
    }

    protected abstract void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role);

    protected static float Float(string? text) => BattleNumbers.Float(text);
    protected static int Int(string? text) => BattleNumbers.Int(text);
    protected static double Double(string? text) => BattleNumbers.Double(text);
}
