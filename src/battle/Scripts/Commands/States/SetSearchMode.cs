namespace K7.BattleSystem;

[KXSkillCmd("set_search_mode")]
public sealed class SetSearchMode : SkillCmd
{
    public string? Tar { get; set; }
    public SearchEnemyMode searchMode { get; set; }

    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role) =>
        BattleConvertor.GetRoleInstance(battle, cast, Tar)?.AI.SearchMode = searchMode;
}
