namespace K7.ClientAPI;

/// <summary>
/// Packs the calls that a battle makes to its screen. The same bytes are handed over, sent by a room or kept in a record.
/// </summary>
public static partial class SPvpBattleClientAPI
{
    private const string Receiver = "BattleView";

    private interface Calls
    {
        void Begin(int teamId);
        void Ready(int teamId);
        void FullSync(FieldInfo? fieldInfoInfo, TeamInfo[]? teamInfos, RoleInfo[]? roleInfos, CardInfo[]? cardInfos);
        void Sync(FieldInfo? fieldInfoInfo, TeamInfo[]? teamInfos, RoleInfo[]? roleInfos, CardInfo[]? cardInfos);
        void DoBattleOver(int winTeamId, StatisticsInfo? statisticsInfo);
        void DoBattleFullSyncBfInfo(FieldInfo? fieldInfoInfo);
        void DoBattleFullSyncCardInfo(CardInfo[]? cardInfos);
        void DoBattleFullSyncRoleInfo(RoleInfo[]? roleInfos);
        void DoBattleFullSyncTeamInfo(TeamInfo[]? teamInfos);
        void DoBattleSyncBfInfo(FieldInfo? fieldInfoInfo);
        void DoBattleSyncCardInfo(CardInfo[]? cardInfos);
        void DoBattleSyncRoleInfo(RoleInfo[]? roleInfos);
        void DoBattleSyncTeamInfo(TeamInfo[]? teamInfos);
        void DoBulletTime(int brId, List<int>? trIds, float duration);
        void FinishBulletTime(int brId, List<int>? trIds);
        void DoCreateRoleView(int brId);
        void DoPlayBuffEffect(int brId, string? buffKey, float duration);
        void DoDestroyBuffEffect(int brId, string? buffKey);
        void DoDisplayPopInfo(int tId, string? pData);
        void DoHideIndicator(int tId);
        void DoShowPointIndicator(int tId, int brId, string? pData);
        void DoShowLineIndicator(int tId, int brId, string? pData);
        void DoShowFriendIndicator(int tId, int brId, string? pData);
        void DoShowEnemyIndicator(int tId, int brId, string? pData);
        void DoShowPreviewArrow(int brId, string? pData);
        void DoHidePreviewArrow(int brId);
        void DoShowRiddleTimer(int tId, string? pData);
        void DoShowSkillRange(int tId, string? pData);
        void DoLog(string? originLog);
        void DoPlayEffect(string? pData);
        void DoPlaySoundEffect(int brId, string? pData);
        void DoPlayTutorial(string? pData);
        void DoStartTutorial(string? pData);
        void DoUserJoin(string[]? playerNames);
        void DoRoleMove(int brId, float speed);
        void DoRoleIdle(int brId, int mode);
        void DoRoleSpyMove(int brId, int mode);
        void DoRoleStun(int brId, int mode);
        void DoRolePlayTimeline(int brId, string? pData, bool isUnscaledTime);
        void DoRoleStopTimeline(int brId);
        void DoRoleSetScale(int brId, string? pData);
        void DoRoleShowObj(int brId, string? pData);
        void DoRoleHideObj(int brId, string? pData);
        void DoRoleShowDamage(int brId, string? pData, bool isCrtical);
        void DoRoleShowHeal(int brId, string? pData);
        void DoRoleShowShield(int brId, string? pData);
        void DoRoleShowStateText(int brId, string? pData, string? color, string? styleType);
        void DoRoleShowDeath(int brId, float posX, float posY, bool canRevive);
        void DoRoleShowRevive(int brId);
        void DoRoleWithdraw(int brId);
        void DoRoleDestroy(int brId);
        void DoRoleDrop(int brId);
        void DoRoleSub(int brId);
        void DoRoleEndSub(int brId);
        void DoRoleShowStatusBar(int brId);
        void DoRoleShowWaittingActions(int brId, string? pData);
        void DoRoleShowExecutingAction(int brId, string? pData);
        void DoRoleHideActions(int brId);
        void DoRoleShowLockedEnemy(int brId, string? pData);
        void DoRoleHideLockedEnemy(int brId);
    }
}
