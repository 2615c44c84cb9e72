/*
 * Turns calls to the battle screen into byte arrays. Each method hands MethodPacker.Void.Serialize
 * a name made of "BattleView." and its own name, then its arguments in the order declared, then
 * members, streamInfo and tolvar. Nothing is sent or kept here: BattleViewCalls, where the class
 * goes by the name Pack, passes the bytes on to the battle. The names are plain text, so renaming
 * a method doesn't change the name that is packed, and swapping two arguments of one type changes
 * the message without a compiler error.
 */
using KXFrameWork.Rpc;

namespace K7.ClientAPI;

public static partial class SPvpBattleClientAPI
{
    /// <summary>Each call as bytes.</summary>
    public static class BytesPacker
    {
        /// <summary>
        /// The last three parameters recur in all methods and are passed on untouched; left out,
        /// they are an empty span and two nulls. Because of them a method can't be used directly as
        /// a Func&lt;int, byte[]&gt;, since method groups don't fill in defaults. That is why
        /// BattleViewCalls writes id =&gt; Pack.Begin(id).
        /// </summary>
        public static byte[] Begin(int teamId, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.Serialize("BattleView.Begin", teamId, members, streamInfo, tolvar);

        /// <summary>
        /// Has the same shape as Begin, so only the name tells the two messages apart.
        /// </summary>
        public static byte[] Ready(int teamId, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.Serialize("BattleView.Ready", teamId, members, streamInfo, tolvar);

        /// <summary>
        /// Field, teams, roles and cards go as four arguments of one call, so they describe the
        /// same moment. BattleInfoUtility.FullSync fills them with the results of ToFullInfo.
        /// </summary>
        public static byte[] FullSync(FieldInfo? fieldInfoInfo, TeamInfo[]? teamInfos, RoleInfo[]? roleInfos, CardInfo[]? cardInfos, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.Serialize("BattleView.FullSync", fieldInfoInfo, teamInfos, roleInfos, cardInfos, members, streamInfo, tolvar);

        /// <summary>
        /// Takes the same types as FullSync. The compiler can't notice if full infos are passed
        /// here; the caller keeps the two apart, as BattleInfoUtility.Sync does with ToSyncInfo.
        /// </summary>
        public static byte[] Sync(FieldInfo? fieldInfoInfo, TeamInfo[]? teamInfos, RoleInfo[]? roleInfos, CardInfo[]? cardInfos, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.Serialize("BattleView.Sync", fieldInfoInfo, teamInfos, roleInfos, cardInfos, members, streamInfo, tolvar);

        /// <summary>
        /// The winner is given by team id, apart from the statistics, which may be null by the
        /// signature.
        /// </summary>
        public static byte[] DoBattleOver(int winTeamId, StatisticsInfo? statisticsInfo, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.Serialize("BattleView.DoBattleOver", winTeamId, statisticsInfo, members, streamInfo, tolvar);

        /// <summary>
        /// Carries the field alone, where FullSync sends it along with teams, roles and cards.
        /// </summary>
        public static byte[] DoBattleFullSyncBfInfo(FieldInfo? fieldInfoInfo, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.Serialize("BattleView.DoBattleFullSyncBfInfo", fieldInfoInfo, members, streamInfo, tolvar);

        /// <summary>
        /// The array is one argument, so many cards still make one message. SyncTeamsAndCards sends
        /// it second, after the teams.
        /// </summary>
        public static byte[] DoBattleFullSyncCardInfo(CardInfo[]? cardInfos, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.Serialize("BattleView.DoBattleFullSyncCardInfo", cardInfos, members, streamInfo, tolvar);

        /// <summary>
        /// SyncTeamsAndRoles sends this after the team infos, with every role of the battle and not
        /// only the new one.
        /// </summary>
        public static byte[] DoBattleFullSyncRoleInfo(RoleInfo[]? roleInfos, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.Serialize("BattleView.DoBattleFullSyncRoleInfo", roleInfos, members, streamInfo, tolvar);

        /// <summary>
        /// Goes out first in both SyncTeamsAndRoles and SyncTeamsAndCards, ahead of the roles or
        /// cards.
        /// </summary>
        public static byte[] DoBattleFullSyncTeamInfo(TeamInfo[]? teamInfos, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.Serialize("BattleView.DoBattleFullSyncTeamInfo", teamInfos, members, streamInfo, tolvar);

        /// <summary>
        /// Differs from DoBattleFullSyncBfInfo in its name alone; which kind of FieldInfo is inside
        /// isn't checked.
        /// </summary>
        public static byte[] DoBattleSyncBfInfo(FieldInfo? fieldInfoInfo, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.Serialize("BattleView.DoBattleSyncBfInfo", fieldInfoInfo, members, streamInfo, tolvar);

        /// <summary>
        /// CardInfo serves full and sync infos alike, so the type doesn't show which of them the
        /// array holds.
        /// </summary>
        public static byte[] DoBattleSyncCardInfo(CardInfo[]? cardInfos, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.Serialize("BattleView.DoBattleSyncCardInfo", cardInfos, members, streamInfo, tolvar);

        /// <summary>
        /// As with the cards, the caller answers for passing role infos that fit the name.
        /// </summary>
        public static byte[] DoBattleSyncRoleInfo(RoleInfo[]? roleInfos, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.Serialize("BattleView.DoBattleSyncRoleInfo", roleInfos, members, streamInfo, tolvar);

        /// <summary>
        /// A null array is accepted and handed to the serializer as null, not turned into an empty
        /// one.
        /// </summary>
        public static byte[] DoBattleSyncTeamInfo(TeamInfo[]? teamInfos, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.Serialize("BattleView.DoBattleSyncTeamInfo", teamInfos, members, streamInfo, tolvar);

        /// <summary>
        /// BattleViewCalls passes the role's Id first and then the targets as a list of ids. The
        /// duration stays a float and isn't turned into text.
        /// </summary>
        public static byte[] DoBulletTime(int brId, List<int>? trIds, float duration, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.Serialize("BattleView.DoBulletTime", brId, trIds, duration, members, streamInfo, tolvar);

        /// <summary>
        /// Has no duration but names the role and the targets again, so the message can be
        /// understood without the one that began it.
        /// </summary>
        public static byte[] FinishBulletTime(int brId, List<int>? trIds, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.Serialize("BattleView.FinishBulletTime", brId, trIds, members, streamInfo, tolvar);

        /// <summary>
        /// Only the id travels; what the role looks like isn't part of this message.
        /// </summary>
        public static byte[] DoCreateRoleView(int brId, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.Serialize("BattleView.DoCreateRoleView", brId, members, streamInfo, tolvar);

        /// <summary>
        /// The key comes before the duration. The duration is a number here, while DoPlayEffect has
        /// it inside its text.
        /// </summary>
        public static byte[] DoPlayBuffEffect(int brId, string? buffKey, float duration, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.Serialize("BattleView.DoPlayBuffEffect", brId, buffKey, duration, members, streamInfo, tolvar);

        /// <summary>
        /// DoPlayBuffEffect returns bytes and no handle, so the effect is named again by role id
        /// and buff key.
        /// </summary>
        public static byte[] DoDestroyBuffEffect(int brId, string? buffKey, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.Serialize("BattleView.DoDestroyBuffEffect", brId, buffKey, members, streamInfo, tolvar);

        /// <summary>
        /// The first argument is tId where many others have brId. Both are int, so the compiler
        /// won't catch a mix-up.
        /// </summary>
        public static byte[] DoDisplayPopInfo(int tId, string? pData, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.Serialize("BattleView.DoDisplayPopInfo", tId, pData, members, streamInfo, tolvar);

        /// <summary>
        /// Names neither the kind of indicator nor the card, so the four show calls below share
        /// this one way to hide.
        /// </summary>
        public static byte[] DoHideIndicator(int tId, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.Serialize("BattleView.DoHideIndicator", tId, members, streamInfo, tolvar);

        /// <summary>
        /// ShowIndicator fills pData with card, cast type and range joined by "#", or with a scope
        /// after the card, as in "7#5#2#3". It passes -1 as brId for a card without a role.
        /// </summary>
        public static byte[] DoShowPointIndicator(int tId, int brId, string? pData, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.Serialize("BattleView.DoShowPointIndicator", tId, brId, pData, members, streamInfo, tolvar);

        /// <summary>
        /// Same arguments as the point call. The kind of indicator is in the name and not in pData,
        /// so a new kind needs a new method here and an arm in ShowIndicator.
        /// </summary>
        public static byte[] DoShowLineIndicator(int tId, int brId, string? pData, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.Serialize("BattleView.DoShowLineIndicator", tId, brId, pData, members, streamInfo, tolvar);

        /// <summary>
        /// tId and brId are neighbours of one type: the team's id comes first.
        /// </summary>
        public static byte[] DoShowFriendIndicator(int tId, int brId, string? pData, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.Serialize("BattleView.DoShowFriendIndicator", tId, brId, pData, members, streamInfo, tolvar);

        /// <summary>
        /// ShowIndicator ends up here for Enemy and for any value its switch doesn't list.
        /// </summary>
        public static byte[] DoShowEnemyIndicator(int tId, int brId, string? pData, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.Serialize("BattleView.DoShowEnemyIndicator", tId, brId, pData, members, streamInfo, tolvar);

        /// <summary>
        /// The end point comes as text with two decimals per axis, such as "(1.50, 0.00, 2.00)".
        /// Only the role's id is given for the other end.
        /// </summary>
        public static byte[] DoShowPreviewArrow(int brId, string? pData, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.Serialize("BattleView.DoShowPreviewArrow", brId, pData, members, streamInfo, tolvar);

        /// <summary>
        /// The role's id is enough; the end point isn't repeated.
        /// </summary>
        public static byte[] DoHidePreviewArrow(int brId, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.Serialize("BattleView.DoHidePreviewArrow", brId, members, streamInfo, tolvar);

        /// <summary>
        /// The seconds are text, written with the invariant culture by BattleViewCalls: 2.5 arrives
        /// as "2.5".
        /// </summary>
        public static byte[] DoShowRiddleTimer(int tId, string? pData, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.Serialize("BattleView.DoShowRiddleTimer", tId, pData, members, streamInfo, tolvar);

        /// <summary>
        /// pData is passed on as it is; its form is up to the caller.
        /// </summary>
        public static byte[] DoShowSkillRange(int tId, string? pData, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.Serialize("BattleView.DoShowSkillRange", tId, pData, members, streamInfo, tolvar);

        /// <summary>
        /// The line is complete when it gets here. BattleViewCalls.Log has filled the placeholders,
        /// so braces in it have no meaning any more.
        /// </summary>
        public static byte[] DoLog(string? originLog, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.Serialize("BattleView.DoLog", originLog, members, streamInfo, tolvar);

        /// <summary>
        /// Has no role id: the place, the angles and the duration are all fields of the one text
        /// that BattleViewCalls.PlayEffect builds.
        /// </summary>
        public static byte[] DoPlayEffect(string? pData, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.Serialize("BattleView.DoPlayEffect", pData, members, streamInfo, tolvar);

        /// <summary>
        /// Unlike DoPlayEffect it is tied to a role. The signature allows a null sound, but
        /// BattleViewCalls sends "" instead.
        /// </summary>
        public static byte[] DoPlaySoundEffect(int brId, string? pData, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.Serialize("BattleView.DoPlaySoundEffect", brId, pData, members, streamInfo, tolvar);

        /// <summary>
        /// One text and no id, so whatever the receiver has to know must be in pData.
        /// </summary>
        public static byte[] DoPlayTutorial(string? pData, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.Serialize("BattleView.DoPlayTutorial", pData, members, streamInfo, tolvar);

        /// <summary>
        /// The same shape as DoPlayTutorial; the name is the only difference between the messages.
        /// </summary>
        public static byte[] DoStartTutorial(string? pData, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.Serialize("BattleView.DoStartTutorial", pData, members, streamInfo, tolvar);

        /// <summary>
        /// The names go as one array argument, so several players make a single message.
        /// </summary>
        public static byte[] DoUserJoin(string[]? playerNames, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.Serialize("BattleView.DoUserJoin", playerNames, members, streamInfo, tolvar);

        /// <summary>
        /// The speed is a float, and BattleViewCalls.RoleMove describes 0 as standing still, so a
        /// stop needs no call of its own.
        /// </summary>
        public static byte[] DoRoleMove(int brId, float speed, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.Serialize("BattleView.DoRoleMove", brId, speed, members, streamInfo, tolvar);

        /// <summary>
        /// BattleViewCalls sends mode 1 for the bench and 0 for the field. Being an int, it isn't
        /// limited to those two here.
        /// </summary>
        public static byte[] DoRoleIdle(int brId, int mode, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.Serialize("BattleView.DoRoleIdle", brId, mode, members, streamInfo, tolvar);

        /// <summary>
        /// Takes a mode where DoRoleMove takes a speed. An int converts to float but not the other
        /// way round, so only one of the two mix-ups compiles.
        /// </summary>
        public static byte[] DoRoleSpyMove(int brId, int mode, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.Serialize("BattleView.DoRoleSpyMove", brId, mode, members, streamInfo, tolvar);

        /// <summary>
        /// One call serves for both ends of a stun: BattleViewCalls sends 1 when it begins and 0
        /// when it is over.
        /// </summary>
        public static byte[] DoRoleStun(int brId, int mode, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.Serialize("BattleView.DoRoleStun", brId, mode, members, streamInfo, tolvar);

        /// <summary>
        /// pData is the timeline's name, sent as "" when there is none. The flag stays a bool,
        /// where DoRoleIdle and DoRoleStun use an int.
        /// </summary>
        public static byte[] DoRolePlayTimeline(int brId, string? pData, bool isUnscaledTime, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.Serialize("BattleView.DoRolePlayTimeline", brId, pData, isUnscaledTime, members, streamInfo, tolvar);

        /// <summary>
        /// Gives the role but not the timeline, so it can't single out one of several.
        /// </summary>
        public static byte[] DoRoleStopTimeline(int brId, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.Serialize("BattleView.DoRoleStopTimeline", brId, members, streamInfo, tolvar);

        /// <summary>
        /// The scale is text and isn't parsed or checked on the way.
        /// </summary>
        public static byte[] DoRoleSetScale(int brId, string? pData, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.Serialize("BattleView.DoRoleSetScale", brId, pData, members, streamInfo, tolvar);

        /// <summary>
        /// pData names the object; DoRoleHideObj takes the same pair to undo it.
        /// </summary>
        public static byte[] DoRoleShowObj(int brId, string? pData, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.Serialize("BattleView.DoRoleShowObj", brId, pData, members, streamInfo, tolvar);

        /// <summary>
        /// The name must be given again, as the packer remembers nothing from DoRoleShowObj.
        /// </summary>
        public static byte[] DoRoleHideObj(int brId, string? pData, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.Serialize("BattleView.DoRoleHideObj", brId, pData, members, streamInfo, tolvar);

        /// <summary>
        /// A critical hit of 120 is packed as "120" and true. The amount is text, so the caller
        /// picks its format.
        /// </summary>
        public static byte[] DoRoleShowDamage(int brId, string? pData, bool isCrtical, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.Serialize("BattleView.DoRoleShowDamage", brId, pData, isCrtical, members, streamInfo, tolvar);

        /// <summary>
        /// Like the damage call but without a flag; 50 healed arrives as "50".
        /// </summary>
        public static byte[] DoRoleShowHeal(int brId, string? pData, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.Serialize("BattleView.DoRoleShowHeal", brId, pData, members, streamInfo, tolvar);

        /// <summary>
        /// Separate from DoRoleShowHeal only by name, so the choice of method decides what the
        /// number means.
        /// </summary>
        public static byte[] DoRoleShowShield(int brId, string? pData, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.Serialize("BattleView.DoRoleShowShield", brId, pData, members, streamInfo, tolvar);

        /// <summary>
        /// Three strings in a row: the text, then the colour, then the style. Swapping them
        /// compiles, so mind the order. BattleViewCalls sends "" for those left out.
        /// </summary>
        public static byte[] DoRoleShowStateText(int brId, string? pData, string? color, string? styleType, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.Serialize("BattleView.DoRoleShowStateText", brId, pData, color, styleType, members, streamInfo, tolvar);

        /// <summary>
        /// The place goes as two floats, x before y, instead of as text like the arrow's end point.
        /// </summary>
        public static byte[] DoRoleShowDeath(int brId, float posX, float posY, bool canRevive, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.Serialize("BattleView.DoRoleShowDeath", brId, posX, posY, canRevive, members, streamInfo, tolvar);

        /// <summary>
        /// No place is given, although DoRoleShowDeath has one.
        /// </summary>
        public static byte[] DoRoleShowRevive(int brId, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.Serialize("BattleView.DoRoleShowRevive", brId, members, streamInfo, tolvar);

        /// <summary>
        /// This and the next four calls take a role id only, so the method chosen is the whole
        /// message.
        /// </summary>
        public static byte[] DoRoleWithdraw(int brId, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.Serialize("BattleView.DoRoleWithdraw", brId, members, streamInfo, tolvar);

        public static byte[] DoRoleDestroy(int brId, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.Serialize("BattleView.DoRoleDestroy", brId, members, streamInfo, tolvar);

        public static byte[] DoRoleDrop(int brId, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.Serialize("BattleView.DoRoleDrop", brId, members, streamInfo, tolvar);

        /// <summary>
        /// Paired with DoRoleEndSub: the beginning and the end are two names here, while DoRoleStun
        /// uses one name and a mode.
        /// </summary>
        public static byte[] DoRoleSub(int brId, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.Serialize("BattleView.DoRoleSub", brId, members, streamInfo, tolvar);

        /// <summary>
        /// Carries nothing that links it to its DoRoleSub but the role's id.
        /// </summary>
        public static byte[] DoRoleEndSub(int brId, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.Serialize("BattleView.DoRoleEndSub", brId, members, streamInfo, tolvar);

        /// <summary>
        /// Only the id is packed, with no values for the bar.
        /// </summary>
        public static byte[] DoRoleShowStatusBar(int brId, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.Serialize("BattleView.DoRoleShowStatusBar", brId, members, streamInfo, tolvar);

        /// <summary>
        /// RoleShowWaitingActions in BattleViewCalls leads here. The word is spelled differently
        /// there, and this spelling is the one in the packed name.
        /// </summary>
        public static byte[] DoRoleShowWaittingActions(int brId, string? pData, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.Serialize("BattleView.DoRoleShowWaittingActions", brId, pData, members, streamInfo, tolvar);

        /// <summary>
        /// pData is the skill that BattleViewCalls was given, or "" if that was null.
        /// </summary>
        public static byte[] DoRoleShowExecutingAction(int brId, string? pData, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.Serialize("BattleView.DoRoleShowExecutingAction", brId, pData, members, streamInfo, tolvar);

        /// <summary>
        /// Doesn't say whether waiting or executing actions are meant, as it carries the role's id
        /// alone.
        /// </summary>
        public static byte[] DoRoleHideActions(int brId, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.Serialize("BattleView.DoRoleHideActions", brId, members, streamInfo, tolvar);

        /// <summary>
        /// The role is an int but the enemy is text, so the two can't be swapped by mistake.
        /// </summary>
        public static byte[] DoRoleShowLockedEnemy(int brId, string? pData, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.Serialize("BattleView.DoRoleShowLockedEnemy", brId, pData, members, streamInfo, tolvar);

        /// <summary>
        /// The enemy isn't named again; the role's id is all there is.
        /// </summary>
        public static byte[] DoRoleHideLockedEnemy(int brId, ReadOnlySpan<object> members = default, CallInfoReadableConfig? streamInfo = null, string? tolvar = null) =>
            MethodPacker.Void.Serialize("BattleView.DoRoleHideLockedEnemy", brId, members, streamInfo, tolvar);
    }
}
