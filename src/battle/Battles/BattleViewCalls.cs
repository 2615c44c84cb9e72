/*
 * Packs what happens in a battle into byte arrays and passes them to the battle's SendMsg. Most
 * methods go through Send, directly or by way of a Role overload, and Send asks IsOpen before it
 * packs. FullSync and Sync go through Sent instead, which doesn't ask, so BattleInfoUtility asks
 * for them. Numbers inside texts are written by the Text overloads with the invariant culture, so
 * they read the same on any machine.
 */
using System.Globalization;
using K7.ClientAPI;
using Pack = K7.ClientAPI.SPvpBattleClientAPI.BytesPacker;

namespace K7.BattleSystem;

/// <summary>
/// All that a battle tells the screen, as packed calls in the order in which things happen. Nothing is packed when nobody
/// watches.
/// </summary>
public sealed class BattleViewCalls(BattleInstance battle)
{
    /// <summary>
    /// Worked out anew at each use, so it follows IsServerOnly if that changes.
    /// </summary>
    public bool IsOpen => !battle.IsServerOnly;

    /// <summary>
    /// The id travels as an argument to a static lambda, which captures nothing, so one delegate
    /// serves all calls.
    /// </summary>
    public void Ready(int teamId) => Send(teamId, static id => Pack.Ready(id));
    public void Begin(int teamId) => Send(teamId, static id => Pack.Begin(id));

    /// <summary>
    /// Sends even when IsOpen is false; callers must test it first, as BattleInfoUtility.FullSync
    /// does. The array returned is the one that was sent, not a copy.
    /// </summary>
    public byte[] FullSync(FieldInfo field, TeamInfo[] teams, RoleInfo[] roles, CardInfo[] cards) =>
        Sent(Pack.FullSync(field, teams, roles, cards));

    public byte[] Sync(FieldInfo field, TeamInfo[] teams, RoleInfo[] roles, CardInfo[] cards) =>
        Sent(Pack.Sync(field, teams, roles, cards));

    /// <summary>Somebody new is there.</summary>
    public void SyncTeamsAndRoles()
    {
        // Tested here rather than by Send, because the infos are gathered as arguments before any
        // call could refuse them.
        if (!IsOpen)
            return;
        // Teams go out before roles, as two separate messages.
        battle.SendMsg(Pack.DoBattleFullSyncTeamInfo(BattleInfoUtility.GetTeamFullInfos(battle)));
        battle.SendMsg(Pack.DoBattleFullSyncRoleInfo(BattleInfoUtility.GetRoleFullInfos(battle)));
    }

    /// <summary>There are new cards.</summary>
    public void SyncTeamsAndCards()
    {
        if (!IsOpen)
            return;
        // The teams are sent again ahead of the cards, in full and not only where something
        // changed.
        battle.SendMsg(Pack.DoBattleFullSyncTeamInfo(BattleInfoUtility.GetTeamFullInfos(battle)));
        battle.SendMsg(Pack.DoBattleFullSyncCardInfo(BattleInfoUtility.GetCardFullInfos(battle)));
    }

    public void BattleOver(int winTeamId, StatisticsInfo statistics) =>
        Send((winTeamId, statistics), static over => Pack.DoBattleOver(over.winTeamId, over.statistics));

    public void BulletTime(BattleRoleInstance role, List<int> targets, float duration) =>
        Send((role, targets, duration), static o => Pack.DoBulletTime(o.role.Id, o.targets, o.duration));

    /// <summary>
    /// Takes the targets again, since nothing is remembered here from BulletTime.
    /// </summary>
    public void FinishBulletTime(BattleRoleInstance role, List<int> targets) =>
        Send((role, targets), static o => Pack.FinishBulletTime(o.role.Id, o.targets));

    /// <summary>A line for the players, in which {0} and {1} are the team.</summary>
    public void Log(BattleTeamInstance team, string format, object? card, object? more = null)
    {
        // Besides the team's id and side name, {2} is the card and {3} is more; a null prints as
        // nothing. Team 0 is named as the left side, any other as the right. With team 0,
        // "{0}-{2}" and card "A" the line is "0-A". A placeholder {4} would throw.
        if (IsOpen)
            battle.SendMsg(Pack.DoLog(string.Format(
                CultureInfo.InvariantCulture, format, team.Id, team.Id == 0 ? "左方队伍" : "右方队伍", card, more)));
    }

    public void ShowIndicator(BattleCardInstanceBase card, Indicator indicator, int? scope = null)
    {
        if (!IsOpen)
            return;
        // A card without a role sends -1 in place of the role's id.
        int team = card.BindTeam.Id, role = card.BindRole?.Id ?? -1;
        // The scope, if given, goes in second place and moves the rest along. Card 7 with cast
        // type 2 and range 3 gives "7#2#3"; with scope 5 it gives "7#5#2#3".
        var data = scope is null
            ? $"{card.Id}#{(int)card.CastType}#{card.CastRange}"
            : $"{card.Id}#{scope}#{(int)card.CastType}#{card.CastRange}";
        // The kind is told by which call is packed, not by a number in the data. Enemy has no arm
        // of its own and falls to the last one.
        battle.SendMsg(indicator switch
        {
            Indicator.Point => Pack.DoShowPointIndicator(team, role, data),
            Indicator.Line => Pack.DoShowLineIndicator(team, role, data),
            Indicator.Friend => Pack.DoShowFriendIndicator(team, role, data),
            _ => Pack.DoShowEnemyIndicator(team, role, data),
        });
    }

    public void HideIndicator(int teamId) => Send(teamId, static id => Pack.DoHideIndicator(id));

    public void ShowPreviewArrow(BattleRoleInstance role, Vector3 to) =>
        Send((role, to), static o => Pack.DoShowPreviewArrow(o.role.Id, Text(o.to)));

    /// <summary>
    /// Takes the id alone, so the role object needn't be at hand.
    /// </summary>
    public void HidePreviewArrow(int roleId) => Send(roleId, static id => Pack.DoHidePreviewArrow(id));

    public void ShowRiddleTimer(BattleTeamInstance team, float seconds) =>
        Send((team, seconds), static o => Pack.DoShowRiddleTimer(o.team.Id, Text(o.seconds)));

    public void PlayEffect(string effect, float duration, Vector3 at, Vector3 euler)
    {
        // Four fields in one text, for example "eft:hit;dur:1.5;pos:(1.00, 0.00, 2.00);rot:(0.00,
        // 90.00, 0.00)". The texts are built only after the test.
        if (IsOpen)
            battle.SendMsg(Pack.DoPlayEffect($"eft:{effect};dur:{Text(duration)};pos:{Text(at)};rot:{Text(euler)}"));
    }

    public void PlaySound(BattleRoleInstance role, string? sound) => Role(role, sound, static (id, text) => Pack.DoPlaySoundEffect(id, text));

    /// <summary>
    /// The duration is packed as a float here, while PlayEffect writes it into its text.
    /// </summary>
    public void PlayBuffEffect(BattleRoleInstance role, string buff, float duration) =>
        Send((role, buff, duration), static o => Pack.DoPlayBuffEffect(o.role.Id, o.buff, o.duration));

    public void DestroyBuffEffect(BattleRoleInstance role, string buff) => Role(role, buff, static (id, text) => Pack.DoDestroyBuffEffect(id, text));

    public void CreateRoleView(BattleRoleInstance role) => Role(role, static id => Pack.DoCreateRoleView(id));

    /// <param name="speed">Of the walking; 0 stands still.</param>
    public void RoleMove(BattleRoleInstance role, float speed) => Send((role, speed), static o => Pack.DoRoleMove(o.role.Id, o.speed));

    /// <param name="onBench">It sits down there; else it stands ready on the field.</param>
    public void RoleIdle(BattleRoleInstance role, bool onBench) =>
        Send((role, onBench), static o => Pack.DoRoleIdle(o.role.Id, o.onBench ? 1 : 0));

    public void RoleStun(BattleRoleInstance role, bool begins) =>
        Send((role, begins), static o => Pack.DoRoleStun(o.role.Id, o.begins ? 1 : 0));

    /// <summary>
    /// A null timeline is sent as an empty text.
    /// </summary>
    public void RolePlayTimeline(BattleRoleInstance role, string? timeline, bool isUnscaledTime) =>
        Send((role, timeline, isUnscaledTime), static o => Pack.DoRolePlayTimeline(o.role.Id, o.timeline ?? "", o.isUnscaledTime));

    public void RoleStopTimeline(BattleRoleInstance role) => Role(role, static id => Pack.DoRoleStopTimeline(id));
    public void RoleSetScale(BattleRoleInstance role, string? scale) => Role(role, scale, static (id, text) => Pack.DoRoleSetScale(id, text));
    public void RoleShowObj(BattleRoleInstance role, string? name) => Role(role, name, static (id, text) => Pack.DoRoleShowObj(id, text));
    public void RoleHideObj(BattleRoleInstance role, string? name) => Role(role, name, static (id, text) => Pack.DoRoleHideObj(id, text));

    /// <summary>
    /// The amount goes as text but the critical flag by itself, so the text needs no mark for it.
    /// </summary>
    public void RoleShowDamage(BattleRoleInstance role, int damage, bool isCritical) =>
        Send((role, damage, isCritical), static o => Pack.DoRoleShowDamage(o.role.Id, Text(o.damage), o.isCritical));

    public void RoleShowHeal(BattleRoleInstance role, int heal) => Role(role, heal, static (id, text) => Pack.DoRoleShowHeal(id, text));
    public void RoleShowShield(BattleRoleInstance role, int shield) => Role(role, shield, static (id, text) => Pack.DoRoleShowShield(id, text));

    /// <summary>
    /// Text, colour and style may each be left out and then arrive as "".
    /// </summary>
    public void RoleShowStateText(BattleRoleInstance role, string? text, string? color = null, string? style = null) =>
        Send((role, text, color, style), static o => Pack.DoRoleShowStateText(o.role.Id, o.text ?? "", o.color ?? "", o.style ?? ""));

    /// <summary>
    /// The place is given by the caller instead of being read from the role, and is split into two
    /// floats.
    /// </summary>
    public void RoleShowDeath(BattleRoleInstance role, Vector2 at, bool canRevive) =>
        Send((role, at, canRevive), static o => Pack.DoRoleShowDeath(o.role.Id, o.at.x, o.at.y, o.canRevive));

    public void RoleShowRevive(BattleRoleInstance role) => Role(role, static id => Pack.DoRoleShowRevive(id));
    public void RoleWithdraw(BattleRoleInstance role) => Role(role, static id => Pack.DoRoleWithdraw(id));
    public void RoleDestroy(BattleRoleInstance role) => Role(role, static id => Pack.DoRoleDestroy(id));
    public void RoleDrop(BattleRoleInstance role) => Role(role, static id => Pack.DoRoleDrop(id));
    public void RoleSub(BattleRoleInstance role) => Role(role, static id => Pack.DoRoleSub(id));
    public void RoleEndSub(BattleRoleInstance role) => Role(role, static id => Pack.DoRoleEndSub(id));

    public void RoleShowWaitingActions(BattleRoleInstance role, string text) =>
        Role(role, text, static (id, text) => Pack.DoRoleShowWaittingActions(id, text));

    public void RoleShowExecutingAction(BattleRoleInstance role, string? skill) =>
        Role(role, skill, static (id, text) => Pack.DoRoleShowExecutingAction(id, text));

    public void RoleHideActions(BattleRoleInstance role) => Role(role, static id => Pack.DoRoleHideActions(id));

    public void RoleShowLockedEnemy(BattleRoleInstance role, string enemy) =>
        Role(role, enemy, static (id, text) => Pack.DoRoleShowLockedEnemy(id, text));

    public void RoleHideLockedEnemy(BattleRoleInstance role) => Role(role, static id => Pack.DoRoleHideLockedEnemy(id));

    /// <summary>
    /// The role's Id is read inside the lambda, so only when somebody watches.
    /// </summary>
    private void Role(BattleRoleInstance role, Func<int, byte[]> pack) => Send((role, pack), static o => o.pack(o.role.Id));

    /// <summary>
    /// Null becomes "" here, so the callers with optional texts needn't check.
    /// </summary>
    private void Role(BattleRoleInstance role, string? text, Func<int, string, byte[]> pack) =>
        Send((role, text, pack), static o => o.pack(o.role.Id, o.text ?? ""));

    /// <summary>
    /// Chosen over the string overload by the int argument: a heal of 120 is packed as "120".
    /// </summary>
    private void Role(BattleRoleInstance role, int number, Func<int, string, byte[]> pack) =>
        Send((role, number, pack), static o => o.pack(o.role.Id, Text(o.number)));

    /// <summary>
    /// Packs are made before this is called, so a test here would come too late to save the work.
    /// </summary>
    private byte[] Sent(byte[] call)
    {
        battle.SendMsg(call);
        return call;
    }

    /// <summary>
    /// Callers put several values into one tuple as T, which lets their lambdas stay static.
    /// Packing waits for the test, so a closed view costs next to nothing.
    /// </summary>
    private void Send<T>(T what, Func<T, byte[]> pack)
    {
        if (IsOpen)
            battle.SendMsg(pack(what));
    }

    /// <summary>
    /// Invariant, so 2.5 is "2.5" and not "2,5". A Vector3 takes the overload below, as a
    /// non-generic match is preferred.
    /// </summary>
    private static string Text<T>(T number) where T : IFormattable => number.ToString(null, CultureInfo.InvariantCulture);

    /// <summary>
    /// Two decimals per axis: 1.5, 0 and -2.25 give "(1.50, 0.00, -2.25)".
    /// </summary>
    private static string Text(Vector3 v) => string.Create(CultureInfo.InvariantCulture, $"({v.x:0.00}, {v.y:0.00}, {v.z:0.00})");

    /// <summary>
    /// The numeric values are never sent, so their order carries no meaning for the receiver.
    /// </summary>
    public enum Indicator
    {
        Point,
        Line,
        Friend,
        Enemy,
    }
}
