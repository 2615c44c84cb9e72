namespace K7.BattleSystem;

/// <summary>Does nothing: darts are handed out nowhere yet.</summary>
[KXSkillCmd("add_dart_card")]
public sealed class AddDartCard : SkillCmd
{
    public string? SkillKey { get; set; }
    public string? Count { get; set; }

    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role) { }
}
