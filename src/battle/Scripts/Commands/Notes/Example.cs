namespace K7.BattleSystem;

/// <summary>Does nothing. It shows authors how a command looks.</summary>
[KXSkillCmd("example")]
public sealed class Example : SkillCmd
{
    public string? Sample { get; set; }

    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role) { }
}
