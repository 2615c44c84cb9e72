/*
 * Takes in what a battle says and turns it into stored state and pictures. The full calls put
 * whole records into the dictionaries by id and make the views of roles; the sync calls copy
 * changing values into records already stored, so an id needs a full call first. Calls about one
 * fighter go through View, which yields null for whoever is missing or gone, and then nothing is
 * shown. Most calls about aiming go through Aims, which gives the HUD just for the side on screen,
 * and their text is cut up by Fields and Number.
 */
using System.Globalization;
using K7.BattleSystem;
using RV58.ServerAPI;

namespace K7.BattleGUI;

// What a battle tells the screen. Each is called by its name, from here or from a room.
public sealed partial class BattleView
{
    [KXRPCLong]
    public void DoUserJoin(string[] playerNames) => PlayerNames = playerNames;

    [KXRPCLong]
    public void Ready(int teamId)
    {
        _logger.Info("战斗准备，队伍id:{0}", teamId);
        // A replay was recorded by one side and may be watched from the other.
        PlayerTeamId = watchedTeam ?? teamId;
        // Team 0 is the left side and every other id counts as the right one, so ControlTeamId
        // ends as 0 or 1. PlayerTeamId has to be set before, as the side is taken from it.
        ChangeControlSide(PlayerTeamId == 0);
        BattleController.I?.RestoreSwitches();
    }

    /// <summary>
    /// The silence is measured from heardAt, so it starts anew together with isBattling. With an
    /// older time left in it, OnUpdate could find more than 1.5 seconds of silence at once and show
    /// the connecting panel.
    /// </summary>
    [KXRPCLong]
    public void Begin(int teamId)
    {
        _logger.Info("战斗开始，队伍id:{0}", teamId);
        (isBattling, heardAt) = (true, Time.UnscaledNow);
    }

    /// <summary>
    /// Records are added or replaced here, not removed: an id that the arrays leave out keeps its
    /// entry. A null array counts as an empty one.
    /// </summary>
    [KXRPCLong]
    public void FullSync(FieldInfo fieldInfoInfo, TeamInfo[]? teamInfos, RoleInfo[]? roleInfos, CardInfo[]? cardInfos)
    {
        DoBattleFullSyncBfInfo(fieldInfoInfo);
        DoBattleFullSyncTeamInfo(teamInfos);
        DoBattleFullSyncRoleInfo(roleInfos);
        DoBattleFullSyncCardInfo(cardInfos);
    }

    [KXRPCLong]
    public void DoBattleFullSyncBfInfo(FieldInfo fieldInfoInfo)
    {
        // This very object is kept, and DoBattleSyncBfInfo later writes into it. The mode isn't
        // among what that copies, so it holds until the next full call.
        FieldInfo = fieldInfoInfo;
        if (IsWatching || fieldInfoInfo.BattleMode == BattleEnum.BattleMode.AutoPvp)
            BattleController.I?.HideAutoBattleToggle();
        else
            BattleController.I?.ShowAutoBattleToggle();
    }

    [KXRPCLong]
    public void DoBattleFullSyncTeamInfo(TeamInfo[]? teamInfos)
    {
        foreach (var team in teamInfos ?? [])
            TeamInfoDic[team.Id] = team;
    }

    [KXRPCLong]
    public void DoBattleFullSyncRoleInfo(RoleInfo[]? roleInfos)
    {
        foreach (var role in roleInfos ?? [])
        {
            // TryAdd doubles as the test for a new id, so the panel prepares a fighter once,
            // however often the full state comes.
            if (RoleInfoDic.TryAdd(role.Id, role) && !role.IsSummon)
                BattleOverPanel.Prepare(World, role.Key!);
            // For a known id TryAdd has left the older record in place, so it is replaced here.
            RoleInfoDic[role.Id] = role;
            // It tells of everybody who ever was there. Who is gone stays gone.
            if (!RoleViewDic.ContainsKey(role.Id))
                CreateRoleView(role);
            // Whoever is gone still has his key in RoleViewDic but no living view: his record is
            // renewed, and this does nothing.
            View(role.Id)?.SyncFromRoleInfo(role);
        }
    }

    [KXRPCLong]
    public void DoBattleFullSyncCardInfo(CardInfo[]? cardInfos)
    {
        foreach (var card in cardInfos ?? [])
        {
            // As with roles, just the first sight of an id prepares the card; later ones merely
            // replace its record.
            if (CardInfoDic.TryAdd(card.Id, card))
                CardItem.Prepare(World, card.Key!);
            CardInfoDic[card.Id] = card;
        }
    }

    [KXRPCLong]
    public void Sync(FieldInfo? fieldInfoInfo, TeamInfo[]? teamInfos, RoleInfo[]? roleInfos, CardInfo[]? cardInfos)
    {
        DoBattleSyncBfInfo(fieldInfoInfo);
        DoBattleSyncTeamInfo(teamInfos);
        DoBattleSyncRoleInfo(roleInfos);
        DoBattleSyncCardInfo(cardInfos);
    }

    [KXRPCLong]
    public void DoBattleSyncBfInfo(FieldInfo? now)
    {
        // This comes before the null check because a Sync without field info is still a sign of
        // life from the room.
        heardAt = Time.UnscaledNow;
        if (FieldInfo is { } known && now is not null)
            (known.Time, known.IsInBulletTime) = (now.Time, now.IsInBulletTime);
    }

    [KXRPCLong]
    public void DoBattleSyncTeamInfo(TeamInfo[]? teamInfos)
    {
        // Values go into the stored record instead of replacing it, so whatever isn't listed here
        // stays as the full call gave it. A team that no full call has named is passed over.
        foreach (var now in teamInfos ?? [])
            if (TeamInfoDic.TryGetValue(now.Id, out var known))
                (known.IsAI, known.Nuqi, known.Soul, known.MaxSoul, known.SelCardId, known.SelCardKey, known.Roles, known.NextDrawCard, known.HandPile, known.DartPile) =
                    (now.IsAI, now.Nuqi, now.Soul, now.MaxSoul, now.SelCardId, now.SelCardKey, now.Roles, now.NextDrawCard, now.HandPile, now.DartPile);
    }

    [KXRPCLong]
    public void DoBattleSyncRoleInfo(RoleInfo[]? roleInfos)
    {
        foreach (var now in roleInfos ?? [])
        {
            // A role needs both a record and an entry for its view. One that is known but not yet
            // on the field is skipped until a full call or DoCreateRoleView makes the view.
            if (!RoleViewDic.ContainsKey(now.Id) || !RoleInfoDic.TryGetValue(now.Id, out var known))
                continue;
            (known.PosX, known.PosY, known.RotX, known.RotY, known.RotZ, known.RotW) = (now.PosX, now.PosY, now.RotX, now.RotY, now.RotZ, now.RotW);
            (known.Key, known.Hp, known.Shield, known.State) = (now.Key ?? known.Key, now.Hp, now.Shield, now.State);
            // Battles that were recorded long ago don't tell it.
            if (now.MaxHp > 0)
                known.MaxHp = now.MaxHp;
            // The view gets the merged record and not the message, which may lack the key or the
            // greatest life.
            View(now.Id)?.SyncFromRoleInfo(known);
        }
    }

    [KXRPCLong]
    public void DoBattleSyncCardInfo(CardInfo[]? cardInfos)
    {
        // Cards that no full call has named are skipped. The key isn't copied, so a card stays
        // what it was.
        foreach (var now in cardInfos ?? [])
            if (CardInfoDic.TryGetValue(now.Id, out var known))
                (known.State, known.Cost, known.Usage, known.CDTimer, known.CanUse) = (now.State, now.Cost, now.Usage, now.CDTimer, now.CanUse);
    }

    [KXRPCLong]
    public void DoBattleOver(int winTeamId, StatisticsInfo statisticsInfo)
    {
        _logger.Info("收到战斗结束通知，获胜队伍：{0}", winTeamId);
        // While this is -1, OnUpdate goes on updating a room's agent even without a connection, in
        // order to join again. Once a winner is set, that ends as soon as the connection does.
        WinTeamId = winTeamId;
        SendMessage(SPvpBattleServerAPI.BytesPacker.DoQuit());
        // Victory is judged by the player's own side, not by the one whose cards happen to be
        // shown.
        BattleOver(winTeamId == PlayerTeamId, statisticsInfo);
    }

    [KXRPCLong]
    public void DoLog(string originLog)
    {
        if (!enableBattleLog)
            return;
        // The side on screen is green and the other red. With the right side shown, "<color=0>"
        // becomes "<color=red>"; the logger below still gets the text with its numbers.
        var (left, right) = IsControllingLeftSide ? ("green", "red") : ("red", "green");
        AddBattleLog(originLog.Replace("<color=0>", $"<color={left}>").Replace("<color=1>", $"<color={right}>"));
        BattleLogger.GameInfo(originLog);
    }

    // Somebody on the field. Who isn't there can't do anything.

    [KXRPCLong]
    public void DoCreateRoleView(int brId)
    {
        if (!RoleInfoDic.TryGetValue(brId, out var info))
            return;
        // The key is asked for, not a living view, so whoever has left isn't made a second time.
        if (!RoleViewDic.ContainsKey(brId))
            CreateRoleView(info);
        View(brId)?.SyncFromRoleInfo(info);
    }

    [KXRPCLong]
    public void DoRoleIdle(int brId, int mode) => View(brId)?.IdleAnim(mode);

    [KXRPCLong]
    public void DoRoleMove(int brId, float speed)
    {
        View(brId)?.IdleAnim(0);
        View(brId)?.MoveAnim(speed);
    }

    [KXRPCLong]
    public void DoRoleSpyMove(int brId, int mode) => View(brId)?.SpyMoveAnim(mode);

    [KXRPCLong]
    public void DoRoleStun(int brId, int mode) => View(brId)?.StunAnim(mode);

    [KXRPCLong]
    public void DoRolePlayTimeline(int brId, string pData, bool isUnscaledTime) => View(brId)?.PlayTimeline(pData, isUnscaledTime);

    [KXRPCLong]
    public void DoRoleStopTimeline(int brId) => View(brId)?.StopTimeline();

    /// <summary>
    /// When View finds nobody, the arguments aren't evaluated either: no number is parsed and no
    /// record looked up.
    /// </summary>
    [KXRPCLong]
    public void DoRoleShowDamage(int brId, string pData, bool isCrtical) => View(brId)?.ShowDamage(
        Number(pData), RoleInfoDic[brId].State == BattleRoleState.IsFighting, isCrtical ? BattleRoleView.CriticalColor : "");

    [KXRPCLong]
    public void DoRoleShowHeal(int brId, string pData) => View(brId)?.ShowHeal(Number(pData), "");

    [KXRPCLong]
    public void DoRoleShowShield(int brId, string pData) => View(brId)?.ShowShield(Number(pData), "");

    [KXRPCLong]
    public void DoRoleShowStateText(int brId, string pData, string color, string styleType)
    {
        // The pattern also fails for a missing view or a view without a record, so the text
        // appears just over those who are fighting.
        if (View(brId) is { RoleInfo.State: BattleRoleState.IsFighting } view)
            view.ShowStateText(pData, color, styleType);
    }

    [KXRPCLong]
    public void DoPlayBuffEffect(int brId, string buffKey, float duration) => View(brId)?.ShowBuffEffect(buffKey);

    [KXRPCLong]
    public void DoDestroyBuffEffect(int brId, string buffKey) => View(brId)?.RemoveBuffEffect(buffKey);

    [KXRPCLong]
    public void DoRoleSub(int brId) => View(brId)?.HideStatusBar();

    [KXRPCLong]
    public void DoRoleEndSub(int brId) => View(brId)?.ShowStatusBar();

    [KXRPCLong]
    public void DoRoleDrop(int brId) { }

    [KXRPCLong]
    public void DoRoleShowStatusBar(int brId) => View(brId)?.ShowStatusBar();

    [KXRPCLong]
    public void DoRoleShowDeath(int brId, float posX, float posY, bool canRevive) => View(brId)?.ShowDeath(posX, posY, canRevive);

    [KXRPCLong]
    public void DoRoleWithdraw(int brId) { }

    [KXRPCLong]
    public void DoRoleShowRevive(int brId) => View(brId)?.ShowRevive();

    /// <summary>
    /// The entry in RoleViewDic isn't taken out here; it is what keeps the next full call from
    /// making him anew.
    /// </summary>
    [KXRPCLong]
    public void DoRoleDestroy(int brId) => View(brId)?.Leave();

    // Battles tell what a role is about to do, but the screen has no place for it.

    [KXRPCLong]
    public void DoRoleShowExecutingAction(int brId, string pData) { }

    [KXRPCLong]
    public void DoRoleShowWaittingActions(int brId, string pData) { }

    [KXRPCLong]
    public void DoRoleHideActions(int brId) { }

    /// <summary>
    /// One number serves all three axes: "1.5" gives (1.5, 1.5, 1.5). The invariant culture keeps
    /// the point a decimal point on every system.
    /// </summary>
    [KXRPCLong]
    public void DoRoleSetScale(int brId, string pData) => View(brId)?.Transform.LocalScale = Vector3.One * float.Parse(pData, CultureInfo.InvariantCulture);

    [KXRPCLong]
    public void DoRoleShowObj(int brId, string pData) => View(brId)?.FindPart(pData)?.Active = true;

    [KXRPCLong]
    public void DoRoleHideObj(int brId, string pData) => View(brId)?.FindPart(pData)?.Active = false;

    [KXRPCLong]
    public void DoRoleShowLockedEnemy(int brId, string pData) => View(brId)?.m_RoleStatBar.Alive()?.ShowLockedEnemyMark(pData);

    [KXRPCLong]
    public void DoRoleHideLockedEnemy(int brId) => View(brId)?.m_RoleStatBar.Alive()?.HideLockedEnemyMark();

    // Aiming, for the side that is shown.

    [KXRPCLong]
    public void DoDisplayPopInfo(int tId, string pData)
    {
        // It is the side on screen that counts, so after ChangeControlSide the other team's
        // messages appear, each for one second.
        if (tId == ControlTeamId)
            ShowPopInfo(pData, 1);
    }

    [KXRPCLong]
    public void DoShowPreviewArrow(int brId, string pData)
    {
        if (View(brId) is not null)
            BattleController.I?.ShowPreviewArrow(brId, BattleVectorUtility.ToVector3(pData));
    }

    /// <summary>
    /// Unlike showing, hiding doesn't ask for a living view, so the arrow of somebody who has left
    /// meanwhile can still be taken away.
    /// </summary>
    [KXRPCLong]
    public void DoHidePreviewArrow(int brId) => BattleController.I?.HidePreviewArrow(brId);

    [KXRPCLong]
    public void DoShowFriendIndicator(int tId, int brId, string pData)
    {
        if (Aims(tId) is { } hud)
            AimAtRole(hud, brId, pData, hud.ShowFriendIndicator, hud.ShowMultiFriendIndicator);
    }

    [KXRPCLong]
    public void DoShowEnemyIndicator(int tId, int brId, string pData)
    {
        if (Aims(tId) is { } hud)
            AimAtRole(hud, brId, pData, hud.ShowEnemyIndicator, hud.ShowMultiEnemyIndicator);
    }

    [KXRPCLong]
    public void DoShowPointIndicator(int tId, int brId, string pData)
    {
        // No target kind stands in this text, so the cast begins at field 1. "c1#2#5" gives cast 2
        // and range 5, "c1#2" gives cast 2 and range -1, and "c1" gives -1 for both.
        if (Aims(tId) is { } hud)
            Aim(brId, Fields(pData), 1, hud.ShowPointIndicator);
    }

    [KXRPCLong]
    public void DoShowLineIndicator(int tId, int brId, string pData)
    {
        if (Aims(tId) is { } hud)
            Aim(brId, Fields(pData), 1, hud.ShowLineIndicator);
    }

    [KXRPCLong]
    public void DoHideIndicator(int tId)
    {
        if (tId == ControlTeamId)
            BattleController.I?.ResetIndicatorState();
    }

    [KXRPCLong]
    public void DoShowRiddleTimer(int tId, string pData) { }

    [KXRPCLong]
    public void DoStartTutorial(string pData) { }

    [KXRPCLong]
    public void DoPlayTutorial(string pData) { }

    /// <summary>Where the player aims, if it is him who is asked.</summary>
    private BattleController? Aims(int tId) => tId == ControlTeamId ? BattleController.I : null;

    /// <param name="pData">The card, whether it means the caster (-1), one (0) or several (1), and the cast.</param>
    private void AimAtRole(
        BattleController hud, int brId, string pData, Action<string, int, int, SkillCastType, int> one, Action<string, int, int> several)
    {
        // "c1#0#2#5" means card c1, one target, cast 2 and range 5. The second field is required:
        // without it the next line throws. A kind other than -1, 0 and 1 shows nothing.
        var fields = Fields(pData);
        switch (Number(fields[1]))
        {
            // The caster has the same indicator whether a friend or an enemy was asked for.
            case -1:
                Aim(brId, fields, 2, hud.ShowSelfIndicator);
                break;
            case 0:
                Aim(brId, fields, 2, one);
                break;
            // Several targets are shown without cast and range, so further fields are ignored.
            case 1:
                several(fields[0], ControlTeamId, brId);
                break;
        }
    }

    /// <param name="cast">Where the kind of the cast and its range begin; both may be left out.</param>
    private void Aim(int brId, string[] fields, int cast, Action<string, int, int, SkillCastType, int> show) => show(
        fields[0], ControlTeamId, brId,
        (SkillCastType)(fields.Length > cast ? Number(fields[cast]) : -1), fields.Length > cast + 1 ? Number(fields[cast + 1]) : -1);

    /// <summary>
    /// Empty fields are kept, so that later ones don't change their places: "c1 ## 5" gives "c1",
    /// "" and "5".
    /// </summary>
    private static string[] Fields(string text) => text.Split('#', StringSplitOptions.TrimEntries);

    /// <summary>
    /// Both an unknown id and a view that is already destroyed come out as null, which lets callers
    /// simply use "?.".
    /// </summary>
    private BattleRoleView? View(int id) => RoleViewDic.GetValueOrDefault(id).Alive();

    /// <summary>
    /// Takes whole numbers, with a sign if need be. "1.5" or an empty field throws a
    /// FormatException.
    /// </summary>
    private static int Number(string text) => int.Parse(text, CultureInfo.InvariantCulture);
}
