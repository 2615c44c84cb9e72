/*
 * Turns the live teams, roles and cards of a battle into arrays of infos and hands them to its
 * view. FullSync and Sync take the same path and differ in whether ToFullInfo or ToSyncInfo makes
 * the entries.
 */
namespace K7.BattleSystem.Utility;

/// <summary>Gathers how a whole battle stands. "Full" tells what never changes, too.</summary>
public static class BattleInfoUtility
{
    public static FieldInfo GetBfFullInfo(BattleInstance battle) => battle.ToFullInfo();
    public static FieldInfo GetBFSyncInfo(BattleInstance battle) => battle.ToSyncInfo();

    public static TeamInfo[] GetTeamFullInfos(BattleInstance battle) => All(battle.TeamHelper.TeamList, static team => team.ToFullInfo());
    public static TeamInfo[] GetTeamSyncInfos(BattleInstance battle) => All(battle.TeamHelper.TeamList, static team => team.ToSyncInfo());

    public static RoleInfo[] GetRoleFullInfos(BattleInstance battle) => All(battle.RoleHelper.RoleList, static role => role.ToFullInfo());
    public static RoleInfo[] GetRoleSyncInfos(BattleInstance battle) => All(battle.RoleHelper.RoleList, static role => role.ToSyncInfo());

    public static CardInfo[] GetCardFullInfos(BattleInstance battle) => All(battle.CardHelper.CardList, static card => card.ToFullInfo());
    public static CardInfo[] GetCardSyncInfos(BattleInstance battle) => All(battle.CardHelper.CardList, static card => card.ToSyncInfo());

    public static void FullSync(BattleInstance battle)
    {
        // Tested before the arguments are built, since they walk every list; the view's own
        // FullSync sends without asking.
        if (battle.View.IsOpen)
            battle.View.FullSync(GetBfFullInfo(battle), GetTeamFullInfos(battle), GetRoleFullInfos(battle), GetCardFullInfos(battle));
    }

    public static void Sync(BattleInstance battle)
    {
        // The same test as in FullSync, and needed for the same reason.
        if (battle.View.IsOpen)
            battle.View.Sync(GetBFSyncInfo(battle), GetTeamSyncInfos(battle), GetRoleSyncInfos(battle), GetCardSyncInfos(battle));
    }

    private static TInfo[] All<T, TInfo>(List<T> list, Func<T, TInfo> tell)
    {
        // The size is fixed here and the order is the list's, so tell must not remove entries. An
        // empty list gives an empty array.
        var infos = new TInfo[list.Count];
        for (var i = 0; i < infos.Length; i++)
            infos[i] = tell(list[i]);
        return infos;
    }
}
