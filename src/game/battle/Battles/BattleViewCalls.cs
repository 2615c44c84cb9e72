/*
 * Turns events of a battle into packed calls and hands them to the battle's SendMsg at once, which
 * keeps them in the order of the calls. Most methods test IsOpen before they pack, so an unwatched
 * battle spends nothing on building arguments, and Send drops the null that stands for no call.
 * FullSync and Sync are different: they pack without that test and return the bytes, so their
 * caller decides whether to call them. Numbers that travel as text go through the Text helpers,
 * which don't depend on the machine's language.
 */
using System.Globalization;
using Pack = K7.ClientAPI.SPvpBattleClientAPI.BytesPacker;

namespace K7.BattleSystem;

/// <summary>
/// All that a battle tells the screen, as packed calls in the order in which things happen. Nothing is packed when nobody
/// watches.
/// </summary>
public sealed class BattleViewCalls(BattleInstance battle)
{
    /// <summary>
    /// Asked anew for each call, so a change of IsServerOnly after construction counts from the
    /// next call on.
    /// </summary>
    public bool IsOpen => !battle.IsServerOnly;

    /// <summary>
    /// The test stands before the packing, not in Send, as arguments would otherwise be packed
    /// first and then thrown away.
    /// </summary>
    public void Ready(int teamId) => Send(IsOpen ? Pack.Ready(teamId) : null);
    public void Begin(int teamId) => Send(IsOpen ? Pack.Begin(teamId) : null);

    /// <summary>
    /// Doesn't ask IsOpen: whoever calls this has already decided that the call is wanted, and gets
    /// the bytes that were sent.
    /// </summary>
    public byte[] FullSync(FieldInfo field, TeamInfo[] teams, RoleInfo[] roles, CardInfo[] cards) =>
        Sent(Pack.FullSync(field, teams, roles, cards));

    public byte[] Sync(FieldInfo field, TeamInfo[] teams, RoleInfo[] roles, CardInfo[] cards) =>
        Sent(Pack.Sync(field, teams, roles, cards));

    /// <summary>Somebody new is there.</summary>
    public void SyncTeamsAndRoles()
    {
        // Leaving here also saves gathering the infos of all teams and roles, not just the
        // packing.
        if (!IsOpen)
            return;
        battle.SendMsg(Pack.DoBattleFullSyncTeamInfo(BattleInfoUtility.GetTeamFullInfos(battle)));
        battle.SendMsg(Pack.DoBattleFullSyncRoleInfo(BattleInfoUtility.GetRoleFullInfos(battle)));
    }

    /// <summary>Tells the screen all teams and cards anew, as there are new cards.</summary>
    public void SyncTeamsAndCards()
    {
        if (!IsOpen)
            return;
        battle.SendMsg(Pack.DoBattleFullSyncTeamInfo(BattleInfoUtility.GetTeamFullInfos(battle)));
        battle.SendMsg(Pack.DoBattleFullSyncCardInfo(BattleInfoUtility.GetCardFullInfos(battle)));
    }

    /// <summary>
    /// The statistics become bytes at once, so what is counted afterwards is not in this message.
    /// </summary>
    public void BattleOver(int winTeamId, StatisticsInfo statistics) =>
        Send(IsOpen ? Pack.DoBattleOver(winTeamId, statistics) : null);

    public void BulletTime(BattleRoleInstance role, List<int> targets, float duration) =>
        Send(IsOpen ? Pack.DoBulletTime(role.Id, targets, duration) : null);

    public void FinishBulletTime(BattleRoleInstance role, List<int> targets) =>
        Send(IsOpen ? Pack.FinishBulletTime(role.Id, targets) : null);

    /// <summary>A line for the players, in which {0} and {1} are the team.</summary>
    public void Log(BattleTeamInstance team, string format, object? card, object? more = null)
    {
        // {2} is the card and {3} is more; null becomes empty text. A format with a higher index
        // throws, but only while somebody watches. Each team id other than 0 is named as the right
        // side.
        if (IsOpen)
            battle.SendMsg(Pack.DoLog(string.Format(
                CultureInfo.InvariantCulture, format, team.Id, team.Id == 0 ? "左方队伍" : "右方队伍", card, more)));
    }

    public void ShowIndicator(BattleCardInstanceBase card, Indicator indicator, int? scope = null)
    {
        if (!IsOpen)
            return;
        // A card without a bound role sends -1 as the role.
        int team = card.BindTeam.Id, role = card.BindRole?.Id ?? -1;
        // Without a scope there are three parts, with one there are four, and the scope comes
        // second. Card 12 with cast type 1 and range 5 gives "12#1#5", and with scope 3
        // "12#3#1#5".
        var data = scope is null
            ? $"{card.Id}#{(int)card.CastType}#{card.CastRange}"
            : $"{card.Id}#{scope}#{(int)card.CastType}#{card.CastRange}";
        // Enemy has no arm of its own: it takes the last one, as would a new member of Indicator
        // until it gets an arm.
        battle.SendMsg(indicator switch
        {
            Indicator.Point => Pack.DoShowPointIndicator(team, role, data),
            Indicator.Line => Pack.DoShowLineIndicator(team, role, data),
            Indicator.Friend => Pack.DoShowFriendIndicator(team, role, data),
            _ => Pack.DoShowEnemyIndicator(team, role, data),
        });
    }

    public void HideIndicator(int teamId) => Send(IsOpen ? Pack.DoHideIndicator(teamId) : null);

    /// <summary>
    /// The target travels as text with two decimals, so finer differences are lost.
    /// </summary>
    public void ShowPreviewArrow(BattleRoleInstance role, Vector3 to) =>
        Send(IsOpen ? Pack.DoShowPreviewArrow(role.Id, Text(to)) : null);

    public void HidePreviewArrow(int roleId) => Send(IsOpen ? Pack.DoHidePreviewArrow(roleId) : null);

    public void ShowRiddleTimer(BattleTeamInstance team, float seconds) =>
        Send(IsOpen ? Pack.DoShowRiddleTimer(team.Id, Text(seconds)) : null);

    public void PlayEffect(string effect, float duration, Vector3 at, Vector3 euler)
    {
        // Four named parts in one string, for instance "eft:hit;dur:1.5;pos:(1.00, 0.00,
        // 2.50);rot:(0.00, 90.00, 0.00)". The duration isn't rounded as the vectors are. The
        // effect's name goes in unescaped.
        if (IsOpen)
            battle.SendMsg(Pack.DoPlayEffect($"eft:{effect};dur:{Text(duration)};pos:{Text(at)};rot:{Text(euler)}"));
    }

    /// <summary>
    /// A missing sound is still sent, as empty text. The other methods here that take an optional
    /// text do the same, so null never reaches the packer from them.
    /// </summary>
    public void PlaySound(BattleRoleInstance role, string? sound) => Send(IsOpen ? Pack.DoPlaySoundEffect(role.Id, sound ?? "") : null);

    public void PlayBuffEffect(BattleRoleInstance role, string buff, float duration) =>
        Send(IsOpen ? Pack.DoPlayBuffEffect(role.Id, buff, duration) : null);

    public void DestroyBuffEffect(BattleRoleInstance role, string buff) => Send(IsOpen ? Pack.DoDestroyBuffEffect(role.Id, buff) : null);

    public void CreateRoleView(BattleRoleInstance role) => Send(IsOpen ? Pack.DoCreateRoleView(role.Id) : null);

    /// <param name="speed">Of the walking; 0 stands still.</param>
    public void RoleMove(BattleRoleInstance role, float speed) => Send(IsOpen ? Pack.DoRoleMove(role.Id, speed) : null);

    /// <param name="onBench">It sits down there; else it stands ready on the field.</param>
    public void RoleIdle(BattleRoleInstance role, bool onBench) =>
        Send(IsOpen ? Pack.DoRoleIdle(role.Id, onBench ? 1 : 0) : null);

    /// <summary>
    /// One call serves both ends of the stun: 1 when it begins, 0 when it is over.
    /// </summary>
    public void RoleStun(BattleRoleInstance role, bool begins) =>
        Send(IsOpen ? Pack.DoRoleStun(role.Id, begins ? 1 : 0) : null);

    public void RolePlayTimeline(BattleRoleInstance role, string? timeline, bool isUnscaledTime) =>
        Send(IsOpen ? Pack.DoRolePlayTimeline(role.Id, timeline ?? "", isUnscaledTime) : null);

    public void RoleStopTimeline(BattleRoleInstance role) => Send(IsOpen ? Pack.DoRoleStopTimeline(role.Id) : null);
    public void RoleSetScale(BattleRoleInstance role, string? scale) => Send(IsOpen ? Pack.DoRoleSetScale(role.Id, scale ?? "") : null);
    public void RoleShowObj(BattleRoleInstance role, string? name) => Send(IsOpen ? Pack.DoRoleShowObj(role.Id, name ?? "") : null);
    public void RoleHideObj(BattleRoleInstance role, string? name) => Send(IsOpen ? Pack.DoRoleHideObj(role.Id, name ?? "") : null);

    public void RoleShowDamage(BattleRoleInstance role, int damage, bool isCritical) =>
        Send(IsOpen ? Pack.DoRoleShowDamage(role.Id, Text(damage), isCritical) : null);

    public void RoleShowHeal(BattleRoleInstance role, int heal) => Send(IsOpen ? Pack.DoRoleShowHeal(role.Id, Text(heal)) : null);
    public void RoleShowShield(BattleRoleInstance role, int shield) => Send(IsOpen ? Pack.DoRoleShowShield(role.Id, Text(shield)) : null);

    /// <summary>
    /// Text, colour and style are each replaced by empty text when null, so a caller may give the
    /// text alone.
    /// </summary>
    public void RoleShowStateText(BattleRoleInstance role, string? text, string? color = null, string? style = null) =>
        Send(IsOpen ? Pack.DoRoleShowStateText(role.Id, text ?? "", color ?? "", style ?? "") : null);

    public void RoleShowDeath(BattleRoleInstance role, Vector2 at, bool canRevive) =>
        Send(IsOpen ? Pack.DoRoleShowDeath(role.Id, at.x, at.y, canRevive) : null);

    public void RoleShowRevive(BattleRoleInstance role) => Send(IsOpen ? Pack.DoRoleShowRevive(role.Id) : null);
    public void RoleWithdraw(BattleRoleInstance role) => Send(IsOpen ? Pack.DoRoleWithdraw(role.Id) : null);
    public void RoleDestroy(BattleRoleInstance role) => Send(IsOpen ? Pack.DoRoleDestroy(role.Id) : null);
    public void RoleDrop(BattleRoleInstance role) => Send(IsOpen ? Pack.DoRoleDrop(role.Id) : null);
    public void RoleSub(BattleRoleInstance role) => Send(IsOpen ? Pack.DoRoleSub(role.Id) : null);
    public void RoleEndSub(BattleRoleInstance role) => Send(IsOpen ? Pack.DoRoleEndSub(role.Id) : null);

    public void RoleShowWaitingActions(BattleRoleInstance role, string text) =>
        Send(IsOpen ? Pack.DoRoleShowWaittingActions(role.Id, text) : null);

    public void RoleShowExecutingAction(BattleRoleInstance role, string? skill) =>
        Send(IsOpen ? Pack.DoRoleShowExecutingAction(role.Id, skill ?? "") : null);

    public void RoleHideActions(BattleRoleInstance role) => Send(IsOpen ? Pack.DoRoleHideActions(role.Id) : null);

    public void RoleShowLockedEnemy(BattleRoleInstance role, string enemy) =>
        Send(IsOpen ? Pack.DoRoleShowLockedEnemy(role.Id, enemy) : null);

    public void RoleHideLockedEnemy(BattleRoleInstance role) => Send(IsOpen ? Pack.DoRoleHideLockedEnemy(role.Id) : null);

    /// <summary>
    /// For calls that are packed in any case. The caller gets the very array that went to SendMsg
    /// and should only read it.
    /// </summary>
    private byte[] Sent(byte[] call)
    {
        battle.SendMsg(call);
        return call;
    }

    /// <summary>
    /// Null means that nobody watches and nothing was packed; it is no error.
    /// </summary>
    private void Send(byte[]? call)
    {
        if (call is not null)
            battle.SendMsg(call);
    }

    /// <summary>
    /// The invariant culture keeps the point as decimal sign: 1.5 is "1.5" also where the machine
    /// would write "1,5".
    /// </summary>
    private static string Text<T>(T number) where T : IFormattable => number.ToString(null, CultureInfo.InvariantCulture);

    /// <summary>
    /// Chosen over the generic Text for vectors. (1, 0.256, -2.5) becomes "(1.00, 0.26, -2.50)".
    /// </summary>
    private static string Text(Vector3 v) => string.Create(CultureInfo.InvariantCulture, $"({v.x:0.00}, {v.y:0.00}, {v.z:0.00})");

    /// <summary>
    /// Selects the packed call in ShowIndicator; the value itself isn't sent.
    /// </summary>
    public enum Indicator
    {
        Point,
        Line,
        Friend,
        Enemy,
    }
}
