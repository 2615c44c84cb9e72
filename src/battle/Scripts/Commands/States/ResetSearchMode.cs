namespace K7.BattleSystem;

[KXSkillCmd("reset_search_mode")]
public sealed class ResetSearchMode : SkillCmd
{
    public string? Tar { get; set; }

    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role)
    {
        if (BattleConvertor.GetRoleInstance(battle, cast, Tar) is { } other && BattleAssetLoader.Get<RoleAsset>(other.Key) is { } asset)
            other.AI.SearchMode = asset.SearchMode;
    }
}
