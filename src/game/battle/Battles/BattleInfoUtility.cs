namespace K7.BattleSystem.Utility;

/// <summary>Gathers how a whole battle stands. "Full" tells what never changes, too.</summary>
public static class BattleInfoUtility
{
    public static FieldInfo GetBfFullInfo(BattleInstance battle) => battle.ToFullInfo();
    public static FieldInfo GetBFSyncInfo(BattleInstance battle) => battle.ToSyncInfo();

    public static TeamInfo[] GetTeamFullInfos(BattleInstance battle) => [.. battle.TeamHelper.TeamList.Select(static team => team.ToFullInfo())];
    public static TeamInfo[] GetTeamSyncInfos(BattleInstance battle) => [.. battle.TeamHelper.TeamList.Select(static team => team.ToSyncInfo())];

    public static RoleInfo[] GetRoleFullInfos(BattleInstance battle) => BattleRoleInstanceUtility.ToFullInfo(battle.RoleHelper.RoleList);
    public static RoleInfo[] GetRoleSyncInfos(BattleInstance battle) => BattleRoleInstanceUtility.ToSyncInfo(battle.RoleHelper.RoleList);

    public static CardInfo[] GetCardFullInfos(BattleInstance battle) => BattleCardInstanceUtility.ToFullInfo(battle.CardHelper.CardList);
    public static CardInfo[] GetCardSyncInfos(BattleInstance battle) => BattleCardInstanceUtility.ToSyncInfo(battle.CardHelper.CardList);

    /// <summary>The call that was sent; null when nobody watches.</summary>
    public static byte[]? FullSync(BattleInstance battle) => battle.View.IsOpen
        ? battle.View.FullSync(GetBfFullInfo(battle), GetTeamFullInfos(battle), GetRoleFullInfos(battle), GetCardFullInfos(battle))
        : null;

    /// <inheritdoc cref="FullSync"/>
    public static byte[]? Sync(BattleInstance battle) => battle.View.IsOpen
        ? battle.View.Sync(GetBFSyncInfo(battle), GetTeamSyncInfos(battle), GetRoleSyncInfos(battle), GetCardSyncInfos(battle))
        : null;
}
