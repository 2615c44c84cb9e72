using KXFrameWork.Rpc;

namespace K7.ClientAPI;

public static partial class SPvpBattleClientAPI
{
    /// <summary>Each call in a pooled stream, which the caller disposes.</summary>
    public static class StreamPacker
    {
        public static KXPooledMemStream Begin(int teamId, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.CreateStream("BattleView.Begin", teamId, members, streamInfo, tolvar);

        public static KXPooledMemStream Ready(int teamId, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.CreateStream("BattleView.Ready", teamId, members, streamInfo, tolvar);

        public static KXPooledMemStream FullSync(FieldInfo? fieldInfoInfo, TeamInfo[]? teamInfos, RoleInfo[]? roleInfos, CardInfo[]? cardInfos, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.CreateStream("BattleView.FullSync", fieldInfoInfo, teamInfos, roleInfos, cardInfos, members, streamInfo, tolvar);

        public static KXPooledMemStream Sync(FieldInfo? fieldInfoInfo, TeamInfo[]? teamInfos, RoleInfo[]? roleInfos, CardInfo[]? cardInfos, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.CreateStream("BattleView.Sync", fieldInfoInfo, teamInfos, roleInfos, cardInfos, members, streamInfo, tolvar);

        public static KXPooledMemStream DoBattleOver(int winTeamId, StatisticsInfo? statisticsInfo, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.CreateStream("BattleView.DoBattleOver", winTeamId, statisticsInfo, members, streamInfo, tolvar);

        public static KXPooledMemStream DoBattleFullSyncBfInfo(FieldInfo? fieldInfoInfo, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.CreateStream("BattleView.DoBattleFullSyncBfInfo", fieldInfoInfo, members, streamInfo, tolvar);

        public static KXPooledMemStream DoBattleFullSyncCardInfo(CardInfo[]? cardInfos, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.CreateStream("BattleView.DoBattleFullSyncCardInfo", cardInfos, members, streamInfo, tolvar);

        public static KXPooledMemStream DoBattleFullSyncRoleInfo(RoleInfo[]? roleInfos, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.CreateStream("BattleView.DoBattleFullSyncRoleInfo", roleInfos, members, streamInfo, tolvar);

        public static KXPooledMemStream DoBattleFullSyncTeamInfo(TeamInfo[]? teamInfos, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.CreateStream("BattleView.DoBattleFullSyncTeamInfo", teamInfos, members, streamInfo, tolvar);

        public static KXPooledMemStream DoBattleSyncBfInfo(FieldInfo? fieldInfoInfo, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.CreateStream("BattleView.DoBattleSyncBfInfo", fieldInfoInfo, members, streamInfo, tolvar);

        public static KXPooledMemStream DoBattleSyncCardInfo(CardInfo[]? cardInfos, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.CreateStream("BattleView.DoBattleSyncCardInfo", cardInfos, members, streamInfo, tolvar);

        public static KXPooledMemStream DoBattleSyncRoleInfo(RoleInfo[]? roleInfos, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.CreateStream("BattleView.DoBattleSyncRoleInfo", roleInfos, members, streamInfo, tolvar);

        public static KXPooledMemStream DoBattleSyncTeamInfo(TeamInfo[]? teamInfos, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.CreateStream("BattleView.DoBattleSyncTeamInfo", teamInfos, members, streamInfo, tolvar);

        public static KXPooledMemStream DoBulletTime(int brId, List<int>? trIds, float duration, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.CreateStream("BattleView.DoBulletTime", brId, trIds, duration, members, streamInfo, tolvar);

        public static KXPooledMemStream FinishBulletTime(int brId, List<int>? trIds, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.CreateStream("BattleView.FinishBulletTime", brId, trIds, members, streamInfo, tolvar);

        public static KXPooledMemStream DoCreateRoleView(int brId, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.CreateStream("BattleView.DoCreateRoleView", brId, members, streamInfo, tolvar);

        public static KXPooledMemStream DoPlayBuffEffect(int brId, string? buffKey, float duration, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.CreateStream("BattleView.DoPlayBuffEffect", brId, buffKey, duration, members, streamInfo, tolvar);

        public static KXPooledMemStream DoDestroyBuffEffect(int brId, string? buffKey, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.CreateStream("BattleView.DoDestroyBuffEffect", brId, buffKey, members, streamInfo, tolvar);

        public static KXPooledMemStream DoDisplayPopInfo(int tId, string? pData, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.CreateStream("BattleView.DoDisplayPopInfo", tId, pData, members, streamInfo, tolvar);

        public static KXPooledMemStream DoHideIndicator(int tId, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.CreateStream("BattleView.DoHideIndicator", tId, members, streamInfo, tolvar);

        public static KXPooledMemStream DoShowPointIndicator(int tId, int brId, string? pData, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.CreateStream("BattleView.DoShowPointIndicator", tId, brId, pData, members, streamInfo, tolvar);

        public static KXPooledMemStream DoShowLineIndicator(int tId, int brId, string? pData, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.CreateStream("BattleView.DoShowLineIndicator", tId, brId, pData, members, streamInfo, tolvar);

        public static KXPooledMemStream DoShowFriendIndicator(int tId, int brId, string? pData, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.CreateStream("BattleView.DoShowFriendIndicator", tId, brId, pData, members, streamInfo, tolvar);

        public static KXPooledMemStream DoShowEnemyIndicator(int tId, int brId, string? pData, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.CreateStream("BattleView.DoShowEnemyIndicator", tId, brId, pData, members, streamInfo, tolvar);

        public static KXPooledMemStream DoShowPreviewArrow(int brId, string? pData, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.CreateStream("BattleView.DoShowPreviewArrow", brId, pData, members, streamInfo, tolvar);

        public static KXPooledMemStream DoHidePreviewArrow(int brId, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.CreateStream("BattleView.DoHidePreviewArrow", brId, members, streamInfo, tolvar);

        public static KXPooledMemStream DoShowRiddleTimer(int tId, string? pData, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.CreateStream("BattleView.DoShowRiddleTimer", tId, pData, members, streamInfo, tolvar);

        public static KXPooledMemStream DoShowSkillRange(int tId, string? pData, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.CreateStream("BattleView.DoShowSkillRange", tId, pData, members, streamInfo, tolvar);

        public static KXPooledMemStream DoLog(string? originLog, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.CreateStream("BattleView.DoLog", originLog, members, streamInfo, tolvar);

        public static KXPooledMemStream DoPlayEffect(string? pData, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.CreateStream("BattleView.DoPlayEffect", pData, members, streamInfo, tolvar);

        public static KXPooledMemStream DoPlaySoundEffect(int brId, string? pData, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.CreateStream("BattleView.DoPlaySoundEffect", brId, pData, members, streamInfo, tolvar);

        public static KXPooledMemStream DoPlayTutorial(string? pData, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.CreateStream("BattleView.DoPlayTutorial", pData, members, streamInfo, tolvar);

        public static KXPooledMemStream DoStartTutorial(string? pData, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.CreateStream("BattleView.DoStartTutorial", pData, members, streamInfo, tolvar);

        public static KXPooledMemStream DoUserJoin(string[]? playerNames, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.CreateStream("BattleView.DoUserJoin", playerNames, members, streamInfo, tolvar);

        public static KXPooledMemStream DoRoleMove(int brId, float speed, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.CreateStream("BattleView.DoRoleMove", brId, speed, members, streamInfo, tolvar);

        public static KXPooledMemStream DoRoleIdle(int brId, int mode, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.CreateStream("BattleView.DoRoleIdle", brId, mode, members, streamInfo, tolvar);

        public static KXPooledMemStream DoRoleSpyMove(int brId, int mode, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.CreateStream("BattleView.DoRoleSpyMove", brId, mode, members, streamInfo, tolvar);

        public static KXPooledMemStream DoRoleStun(int brId, int mode, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.CreateStream("BattleView.DoRoleStun", brId, mode, members, streamInfo, tolvar);

        public static KXPooledMemStream DoRolePlayTimeline(int brId, string? pData, bool isUnscaledTime, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.CreateStream("BattleView.DoRolePlayTimeline", brId, pData, isUnscaledTime, members, streamInfo, tolvar);

        public static KXPooledMemStream DoRoleStopTimeline(int brId, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.CreateStream("BattleView.DoRoleStopTimeline", brId, members, streamInfo, tolvar);

        public static KXPooledMemStream DoRoleSetScale(int brId, string? pData, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.CreateStream("BattleView.DoRoleSetScale", brId, pData, members, streamInfo, tolvar);

        public static KXPooledMemStream DoRoleShowObj(int brId, string? pData, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.CreateStream("BattleView.DoRoleShowObj", brId, pData, members, streamInfo, tolvar);

        public static KXPooledMemStream DoRoleHideObj(int brId, string? pData, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.CreateStream("BattleView.DoRoleHideObj", brId, pData, members, streamInfo, tolvar);

        public static KXPooledMemStream DoRoleShowDamage(int brId, string? pData, bool isCrtical, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.CreateStream("BattleView.DoRoleShowDamage", brId, pData, isCrtical, members, streamInfo, tolvar);

        public static KXPooledMemStream DoRoleShowHeal(int brId, string? pData, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.CreateStream("BattleView.DoRoleShowHeal", brId, pData, members, streamInfo, tolvar);

        public static KXPooledMemStream DoRoleShowShield(int brId, string? pData, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.CreateStream("BattleView.DoRoleShowShield", brId, pData, members, streamInfo, tolvar);

        public static KXPooledMemStream DoRoleShowStateText(int brId, string? pData, string? color, string? styleType, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.CreateStream("BattleView.DoRoleShowStateText", brId, pData, color, styleType, members, streamInfo, tolvar);

        public static KXPooledMemStream DoRoleShowDeath(int brId, float posX, float posY, bool canRevive, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.CreateStream("BattleView.DoRoleShowDeath", brId, posX, posY, canRevive, members, streamInfo, tolvar);

        public static KXPooledMemStream DoRoleShowRevive(int brId, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.CreateStream("BattleView.DoRoleShowRevive", brId, members, streamInfo, tolvar);

        public static KXPooledMemStream DoRoleWithdraw(int brId, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.CreateStream("BattleView.DoRoleWithdraw", brId, members, streamInfo, tolvar);

        public static KXPooledMemStream DoRoleDestroy(int brId, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.CreateStream("BattleView.DoRoleDestroy", brId, members, streamInfo, tolvar);

        public static KXPooledMemStream DoRoleDrop(int brId, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.CreateStream("BattleView.DoRoleDrop", brId, members, streamInfo, tolvar);

        public static KXPooledMemStream DoRoleSub(int brId, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.CreateStream("BattleView.DoRoleSub", brId, members, streamInfo, tolvar);

        public static KXPooledMemStream DoRoleEndSub(int brId, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.CreateStream("BattleView.DoRoleEndSub", brId, members, streamInfo, tolvar);

        public static KXPooledMemStream DoRoleShowStatusBar(int brId, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.CreateStream("BattleView.DoRoleShowStatusBar", brId, members, streamInfo, tolvar);

        public static KXPooledMemStream DoRoleShowWaittingActions(int brId, string? pData, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.CreateStream("BattleView.DoRoleShowWaittingActions", brId, pData, members, streamInfo, tolvar);

        public static KXPooledMemStream DoRoleShowExecutingAction(int brId, string? pData, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.CreateStream("BattleView.DoRoleShowExecutingAction", brId, pData, members, streamInfo, tolvar);

        public static KXPooledMemStream DoRoleHideActions(int brId, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.CreateStream("BattleView.DoRoleHideActions", brId, members, streamInfo, tolvar);

        public static KXPooledMemStream DoRoleShowLockedEnemy(int brId, string? pData, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.CreateStream("BattleView.DoRoleShowLockedEnemy", brId, pData, members, streamInfo, tolvar);

        public static KXPooledMemStream DoRoleHideLockedEnemy(int brId, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.CreateStream("BattleView.DoRoleHideLockedEnemy", brId, members, streamInfo, tolvar);
    }
}
