/*
 * Turns pointer input into answers to the battle's question about where a played card goes. A
 * Show...Indicator call stores the question through SetCastInfo; from then on UpdateAim, run each
 * frame, hands it to the code for places, for one role or for a whole side. That code redraws the
 * marks and, on a release, sends a confirm or a cancel through BattleView. Neither message ends
 * the question: only ResetIndicatorState does, and until then the marks are drawn again each
 * frame. InitIndicators lays the cell marks for a new field and drops the role marks of the one
 * before.
 */
using System.Globalization;
using K7.BattleGUI.BattleGrid;
using K7.BattleGUI.BattleIndicator;
using K7.BattleSystem;
using QinglanValley;
using RV58.ServerAPI;

namespace K7.BattleGUI;

// The battle asks where a card goes, and the player shows it: cells, somebody, or everybody. Each frame the marks follow the
// pointer; a release answers. What is asked stays until the battle takes it back.
public sealed partial class BattleController
{
    private const string Ground = "Ground";
    /// <summary>
    /// NearRole is how close to one of showingRoles a pointer outside the offered cells must be to
    /// jump to him. PreviewSeconds is the least time between two previews, so at most 25 go out in
    /// a second.
    /// </summary>
    private const float NearRole = 3, PreviewSeconds = 0.04f;
    /// <summary>
    /// How many columns from one's own edge CellsToOffer starts counting the front, even if nobody
    /// has advanced that far.
    /// </summary>
    private const int AdvancedColumns = 6;

    /// <summary>A card that was played stays lifted until the battle's next news take it away.</summary>
    private const float PlayingSeconds = 0.25f;

    private readonly CellMarks cells = new();
    /// <summary>
    /// Arrows by role id, made on first need and kept hidden for reuse. An entry may outlive its
    /// arrow, so readers ask Alive or IsGone first.
    /// </summary>
    private readonly Dictionary<int, ArrowRenderer> _arrowRendererDic = [];

    /// <summary>Lie below those of whom the battle asks whether all are meant.</summary>
    private readonly Dictionary<int, BattlePointIndicator> roleMarks = [];

    /// <summary>Who would have to leave the field, and where to.</summary>
    private readonly Dictionary<int, Vector3> leaving = [];
    /// <summary>
    /// Refilled each frame while roles are asked for, but only once per question for places, by
    /// CellsToOffer.
    /// </summary>
    private readonly List<RoleInfo> showingRoles = [];
    /// <summary>
    /// Outlives its question, because ShowLineIndicator offers the same cells again. Clearing the
    /// marks with cells.Offer([]) leaves this list as it is.
    /// </summary>
    private List<CellInfo> showingCells = [];
    private CastIndicator _castIndicatorType;
    private SkillCastType _castType = SkillCastType.NONE;
    private string _selCardId = "";
    private int _castTeamId, _castRoleId, _castRange, _coverRange;
    private CoverIndicator _coverIndicatorType;
    /// <summary>
    /// isPlaying goes from Confirm to ResetIndicatorState and tells an answered card from a
    /// cancelled one. hasPressedControl holds from a press to the next one. wasAsked tells whether
    /// a question already stood in the frame before.
    /// </summary>
    private bool isPlaying, hasPressedControl, wasAsked;
    /// <summary>
    /// Seconds left until the cards are laid back; at 0 or below nothing is pending.
    /// </summary>
    private float playing;

    /// <summary>The player laid one card back by pointing at this one.</summary>
    private CardItem? next;

    /// <summary>Can't be played, and the player pressed on it.</summary>
    private CardItem? refused;
    /// <summary>
    /// The last preview sent. SetCastInfo empties it, so that a new question is previewed even if
    /// the pointer hasn't moved.
    /// </summary>
    private string sentPreview = "";
    private double sentAt;

    public CastIndicator Asked => _castIndicatorType;

    // The battle wants to know one place, or one role.

    public void ShowSelfIndicator(string cardId, int teamId, int roleId, SkillCastType castType, int range) =>
        SetCastInfo(CastIndicator.SelectSelf, cardId, teamId, roleId, castType, range);

    /// <summary>
    /// UpdateAim treats this like SelectSelf. Whether the caster alone or his whole side is offered
    /// depends on castType, not on the mode.
    /// </summary>
    public void ShowFriendIndicator(string cardId, int teamId, int roleId, SkillCastType castType, int range) =>
        SetCastInfo(CastIndicator.SelectFriend, cardId, teamId, roleId, castType, range);

    /// <summary>
    /// Of the modes for one role, only this one makes UpdateRoleIndicators look among the other
    /// side.
    /// </summary>
    public void ShowEnemyIndicator(string cardId, int teamId, int roleId, SkillCastType castType, int range) =>
        SetCastInfo(CastIndicator.SelectEnemy, cardId, teamId, roleId, castType, range);

    public void ShowPointIndicator(string cardId, int teamId, int roleId, SkillCastType castType, int range)
    {
        // Has to come first: CellsToOffer reads the cast fields that this sets, and this also
        // clears the offered cells.
        SetCastInfo(CastIndicator.SelectPoint, cardId, teamId, roleId, castType, range);
        cells.Offer(showingCells = CellsToOffer());
    }

    /// <summary>One of the places that were offered last.</summary>
    public void ShowLineIndicator(string cardId, int teamId, int roleId, SkillCastType castType, int range)
    {
        // Clears the marks of the cells but not showingCells, which is why they can be offered
        // again below.
        SetCastInfo(CastIndicator.SelectLine, cardId, teamId, roleId, castType, range);
        cells.Offer(showingCells);
    }

    // The battle wants to know whether everybody of a side is meant.

    public void ShowMultiFriendIndicator(string cardId, int teamId, int roleId) =>
        SetCastInfo(CastIndicator.SelectMultiFriend, cardId, teamId, roleId, _castType, _castRange);

    /// <summary>
    /// This question brings no cast type or range, so those of the question before are passed
    /// through unchanged.
    /// </summary>
    public void ShowMultiEnemyIndicator(string cardId, int teamId, int roleId) =>
        SetCastInfo(CastIndicator.SelectMultiEnemy, cardId, teamId, roleId, _castType, _castRange);

    /// <summary>Nothing is asked any more.</summary>
    public void ResetIndicatorState()
    {
        // Cleared first, so that UpdateAim and ShowPreviewArrow both take the question as over. A
        // card that was played gets a countdown, while a cancelled one is laid back at once.
        _castIndicatorType = CastIndicator.Disable;
        leaving.Clear();
        if (isPlaying)
            (isPlaying, playing) = (false, PlayingSeconds);
        else
            LayCardsBack();
        cells.Offer([]);
        HideIndicators();
        // Taken out and cleared before the selection, so that a reset coming from within
        // SelectCard would not choose the card twice. Choosing comes last, because LayCardsBack
        // above cancels the selection in both hands.
        var wanted = next.Alive();
        next = null;
        wanted?.SelectCard(default!);
    }

    private void LayCardsBack()
    {
        m_CardController.m_CardUtil.K7CancelSelect();
        m_CardController_Enemy.m_CardUtil.K7CancelSelect();
    }

    /// <summary>
    /// Hides marks only. The question, the offered cells and the entries in leaving stay, so a
    /// pointer that leaves the field and returns gets everything drawn again.
    /// </summary>
    public void HideIndicators()
    {
        m_ArrowRenderer.Owner.Active = false;
        m_Indicator.Hide();
        foreach (var arrow in _arrowRendererDic.Values)
            arrow.Alive()?.Owner.Active = false;
        foreach (var mark in roleMarks.Values)
            mark.SetState(IndicatorState.Hide);
        foreach (var view in Views)
        {
            view.m_Indicator.Hide();
            view.m_RoleStatBar.Alive()?.EnableSelectableMark(false);
        }
    }

    /// <summary>From somebody, wherever he goes, to where he will be.</summary>
    public void ShowPreviewArrow(int roleId, Vector3 endPos)
    {
        // A preview that arrives after the question has ended is dropped. Otherwise its role would
        // stay in leaving, and NameOfLeaving would go on naming him.
        if (_castIndicatorType == CastIndicator.Disable)
            return;
        if (!_arrowRendererDic.TryGetValue(roleId, out var arrow) || arrow.IsGone())
        {
            // Without the prefab the role isn't entered in leaving either. This keeps the rule
            // that each key in leaving also has an entry in _arrowRendererDic.
            if (World.Assets.Get<ArrowRenderer>("Assets/BuildSource/Battle/Indicator/ArrowRenderer.prefab") is not { } template)
                return;
            _arrowRendererDic[roleId] = arrow = template.Instantiate(m_IndicatorCanvas);
            arrow.Owner.Active = false;
        }
        // Only the end is stored. UpdatePointIndicator draws the arrow each frame from where the
        // role stands then.
        leaving[roleId] = endPos;
    }

    public void HidePreviewArrow(int roleId)
    {
        // The arrow itself stays in _arrowRendererDic for the next preview.
        leaving.Remove(roleId);
        if (_arrowRendererDic.TryGetValue(roleId, out var arrow) && !arrow.IsGone())
            arrow.Owner.Active = false;
    }

    /// <summary>Gives somebody a mark of his own on the ground, which shows when everybody of his side is meant. A new battle takes it back.</summary>
    public void CacheRoleIndicators(int roleId, string roleKey)
    {
        // A second call for the same role replaces his mark, so the old one is destroyed first
        // rather than left on the canvas.
        if (roleMarks.Remove(roleId, out var old))
            old.Alive()?.Owner.Destroy();
        var mark = roleMarks[roleId] = m_PointIndicatorPrefab.Instantiate(m_IndicatorCanvas);
        mark.Name = $"[{roleKey}]{m_PointIndicatorPrefab.Name}";
        mark.SetState(IndicatorState.Hide);
    }

    /// <summary>Begins on the field of a new battle.</summary>
    public void InitIndicators()
    {
        // A grid without main cells ends the call before anything is destroyed. Otherwise marks
        // that CacheRoleIndicators made before this call are lost, so it has to be called after
        // it.
        var grid = BattleBoxHelperClient.I;
        if (grid.GetCells(onlyMainPoint: true) is not { Count: > 0 } main)
            return;
        foreach (var old in roleMarks.Values)
            old.Alive()?.Owner.Destroy();
        roleMarks.Clear();
        cells.Make(grid.GetCells(onlyMainPoint: false), main, m_PointIndicatorPrefab, m_IndicatorCanvas);
    }

    private IEnumerable<BattleRoleView> Views => BattleView.I?.RoleViewDic.Values.Where(static view => !view.IsGone()) ?? [];

    /// <summary>Who would have to leave the field, if anybody.</summary>
    private string NameOfLeaving(BattleView screen)
    {
        // With several in leaving, the last one walked decides. A role without a living view or
        // without an asset gives an empty name.
        var name = "";
        foreach (var role in leaving.Keys)
            name = screen.RoleViewDic.GetValueOrDefault(role).Alive()?.RoleAsset?.Name ?? "";
        return name;
    }

    /// <summary>
    /// Needs a running BattleView, as do the other members here that use BattleView.I with an
    /// exclamation mark. UpdateAim returns early without one.
    /// </summary>
    private CardController Hand => BattleView.I!.IsControllingLeftSide ? m_CardController : m_CardController_Enemy;

    private bool IsOverControl => World.Canvases.Find(World.Input.PointerPosition) is not null;

    /// <summary>
    /// False also while a lifted card lies under the pointer, since GroundPoint then gives null.
    /// </summary>
    private bool IsOverField => GroundPoint() is { } point && cells.IsOnField(point);

    /// <summary>
    /// The pointer in the world of the camera that draws the cards, which is what the hands compare
    /// their cards with.
    /// </summary>
    private Vector3 PointerAmongCards => m_CardUICamera.ToWorld((Vector3)World.Input.PointerPosition);

    private RoleInfo? Caster => BattleView.I!.RoleInfoDic.GetValueOrDefault(_castRoleId);

    private void SetCastInfo(CastIndicator mode, string cardId, int teamId, int roleId, SkillCastType castType, int range)
    {
        // Begins from a clean state. Setting playing to 0 matters most: a countdown left from the
        // card before would otherwise run out and cancel the selection of the card now asked
        // about.
        HideIndicators();
        leaving.Clear();
        playing = 0;
        (_castIndicatorType, _selCardId, _castTeamId, _castRoleId, _castType, _castRange, sentPreview) = (mode, cardId, teamId, roleId, castType, range, "");
        cells.Offer([]);
    }

    private void UpdateAim()
    {
        // Runs before the check for a battle, so cards come back even if the screen is gone. With
        // frames of 0.1 s the 0.25 s go to 0.15, 0.05 and -0.05, and the third frame lays the
        // cards back.
        if (playing > 0 && (playing -= Time.UnscaledDelta) <= 0)
            LayCardsBack();
        if (BattleView.I is null)
            return;
        // A press on a switch, a button or a box means that, not what lies behind it, even if it is gone when the pointer is let go.
        if (World.Input.WasPressed(0))
            (hasPressedControl, refused) = (IsOverControl, Hand.RefusedCardAt(PointerAmongCards));
        // Button 0 confirms only if neither its press nor its release was over a control. Button 1
        // cancels wherever it is let go.
        var (confirm, cancel) = (World.Input.WasReleased(0) && !hasPressedControl && !IsOverControl, World.Input.WasReleased(1));
        // The card refuses only if press and release were both on it. This comes before the check
        // for a question, so it works while nothing is asked, too.
        if (confirm && refused.Alive() is { } card && card == Hand.RefusedCardAt(PointerAmongCards))
            card.Refuse();
        // The battle may ask in the very frame in which a tap chose the card: that release is no answer yet.
        confirm &= wasAsked;
        // Updated only after confirm was masked with the value of the frame before. A question
        // first seen in frame 10 can be confirmed from frame 11 on, while a cancel counts at once.
        wasAsked = _castIndicatorType != CastIndicator.Disable;
        if (!wasAsked)
            return;
        switch (_castIndicatorType)
        {
            case CastIndicator.SelectPoint or CastIndicator.SelectLine:
                UpdatePointIndicator(confirm, cancel);
                break;
            case CastIndicator.SelectMultiFriend or CastIndicator.SelectMultiEnemy:
                ShowMultiRoleIndicators(_castIndicatorType == CastIndicator.SelectMultiEnemy, confirm, cancel);
                break;
            default:
                UpdateRoleIndicators(_castIndicatorType == CastIndicator.SelectEnemy, confirm, cancel);
                break;
        }
    }

    // Places.

    private void UpdatePointIndicator(bool confirm, bool cancel)
    {
        // Off the field a release of either button takes the card back, so dragging it away is a
        // way to cancel.
        if (GroundPoint() is not { } point || !cells.IsOnField(point))
        {
            HideIndicators();
            if (confirm || cancel)
                Cancel();
            return;
        }
        // A ranged cast needs a caster id and a range of at least 1. The two SUB types are left
        // out because they are bound to offered cells; for SUB_CENTER the range already went into
        // choosing them. CellsToOffer offers no cells under the same condition.
        var isRanged = _castRoleId >= 1 && _castRange >= 1 && _castType is not (SkillCastType.SUB_CENTER or SkillCastType.SUB_OFFSIDE);
        if (isRanged && BattleView.I!.TryGetRoleView(_castRoleId, out var caster))
        {
            // The caster shows the circle he can reach, and a pointer beyond it is pulled back to
            // its rim.
            caster.m_Indicator.Show();
            caster.m_Indicator.ShowRange(_castRange, isEnemy: false);
            point = WithinRange(point, caster.Transform.Position, _castRange);
        }
        else if (showingCells.Count > 0 && !cells.IsOffered(point))
            // Outside of what is offered: somebody near it, else its edge.
            point = Nearest(showingRoles, point, NearRole)?.PositionVec3 ?? cells.Within(point);
        // Laid flat at height 0, since the point may come from the ray's hit or from a role's
        // position and bring a height along.
        m_Indicator.Transform.Position = new(point.x, 0, point.z);
        m_Indicator.Show();
        ShowCoverIndicator(m_Indicator);
        // Without a range the card flies from the caster, so an arrow is drawn and the battle is
        // asked what the place would lead to. Its answer can come back through ShowPreviewArrow.
        if (!isRanged && Caster is { } thrower)
        {
            Point(m_ArrowRenderer, thrower.PositionVec3, point);
            Preview(point);
        }
        // The index can't miss, because ShowPreviewArrow enters a role in leaving only after
        // storing his arrow. The arrow may still have been destroyed, hence Alive.
        foreach (var (role, place) in leaving)
            if (BattleView.I!.TryGetRoleView(role, out var view) && _arrowRendererDic[role].Alive() is { } arrow)
                Point(arrow, view.Transform.Position, place);
        // Sends the corrected point, not the raw one under the pointer. If both buttons are let go
        // in one frame, confirming wins.
        if (confirm)
            Confirm(SPvpBattleServerAPI.BytesPacker.ConfirmCardTargetPos(BattleView.I!.ControlTeamId, _castRoleId, With(Text(point))));
        else if (cancel)
            Cancel();
        // Hides the marks for this frame only; if the battle still asks in the next one, they are
        // drawn again.
        if (confirm || cancel)
            HideIndicators();
    }

    private List<CellInfo> CellsToOffer()
    {
        var grid = BattleBoxHelperClient.I;
        // Emptied for all cast types but filled only for SUB_OFFSIDE, so only there can a pointer
        // outside the cells jump to a role.
        showingRoles.Clear();
        switch (_castType)
        {
            case SkillCastType.SUB_CENTER:
                return grid.GetCenterCells(_castRange, onlyMainPoint: true);
            case SkillCastType.SUB_OFFSIDE:
                // As far forward as the foremost of one's own.
                var left = BattleView.I!.IsControllingLeftSide;
                showingRoles.AddRange(Fighting(isEnemy: false));
                // With columns 0 to 19 and the left side's foremost role in column 8, front goes
                // from 6 to 8. On the right it starts at 13 and shrinks, since forward means lower
                // columns there. A role that stands on no cell doesn't count.
                var front = left ? grid.MinColumn + AdvancedColumns : grid.MaxColumn - AdvancedColumns;
                foreach (var role in showingRoles)
                    if (grid.GetCell(role.PositionVec3) is { } cell)
                        front = left ? Math.Max(front, cell.Point.X) : Math.Min(front, cell.Point.X);
                var columns = left ? grid.MinColumn + front : grid.MaxColumn - front;
                // The whole-number half of the last column is the cap, so with 19 as the last no
                // more than 9 are asked for, however far a role has advanced.
                return grid.GetColumns(left, Math.Min(columns, grid.MaxColumn / 2), onlyMainPoint: true);
            default:
                // A ranged cast gets no cells: UpdatePointIndicator limits it by distance from the
                // caster instead.
                return _castRoleId >= 1 && _castRange >= 1 ? [] : grid.GetCells(onlyMainPoint: true);
        }
    }

    /// <summary>Where the card would go; once in a while, since the battle answers each time.</summary>
    private void Preview(Vector3 point)
    {
        // Compared as text with two decimals, so smaller movements count as none. sentPreview
        // changes only on sending, so a place held back by the time limit is tried again in the
        // next frame.
        var text = With(Text(point));
        if (text == sentPreview || Time.UnscaledNow - sentAt < PreviewSeconds)
            return;
        (sentPreview, sentAt) = (text, Time.UnscaledNow);
        BattleView.I!.SendMessage(SPvpBattleServerAPI.BytesPacker.PreviewCardTargetPoint(BattleView.I.ControlTeamId, _castRoleId, text));
    }

    // Roles.

    private void UpdateRoleIndicators(bool isEnemy, bool confirm, bool cancel)
    {
        showingRoles.Clear();
        // These types offer the caster alone, without asking whether he fights. The others offer
        // the fighting roles of the side; only SEL_RANGE_ENEMY also measures the distance to the
        // caster, and without a caster it offers nobody.
        if (_castType is SkillCastType.NONE or SkillCastType.IN_PLACE or SkillCastType.ON_POINT)
        {
            if (Caster is { } self)
                showingRoles.Add(self);
        }
        else
            showingRoles.AddRange(Fighting(isEnemy).Where(role => _castType != SkillCastType.SEL_RANGE_ENEMY
                || Caster is { } caster && Vector2.Distance(role.Position, caster.Position) <= _castRange));
        foreach (var role in showingRoles)
            if (BattleView.I!.TryGetRoleView(role.Id, out var view))
            {
                view.m_Indicator.Show();
                view.m_Indicator.ShowRadius(0.5f, isEnemy);
                view.m_RoleStatBar.Alive()?.EnableSelectableMark(true);
            }
        // Falls back on the nearest offered role at any distance, so on the field this is null
        // only when nobody is offered.
        var chosen = Pointed();
        // Walks all views, not just the offered ones, so that the role chosen a frame ago loses
        // his highlight. The check for null keeps views without a RoleInfo from matching when
        // nobody is chosen.
        foreach (var view in Views)
            view.m_RoleStatBar.Alive()?.HighlightSelectableMark(view.RoleInfo == chosen && chosen is not null, isEnemy);
        if (chosen is not null && BattleView.I!.TryGetRoleView(chosen.Id, out var aimed))
            ShowCoverIndicator(aimed.m_Indicator);
        if (confirm && chosen is not null)
            ConfirmRole(_castRoleId, chosen.Id);
        else if (confirm || cancel)
            CancelWithoutRole(isEnemy, confirm);
    }

    private void ShowMultiRoleIndicators(bool isEnemy, bool confirm, bool cancel)
    {
        // Nothing is chosen here: the whole side is marked, and a release anywhere on the field
        // says yes.
        showingRoles.Clear();
        showingRoles.AddRange(Fighting(isEnemy));
        foreach (var role in showingRoles)
            if (BattleView.I!.TryGetRoleView(role.Id, out var view))
            {
                view.m_RoleStatBar.Alive()?.EnableSelectableMark(true);
                view.m_RoleStatBar.Alive()?.HighlightSelectableMark(true, isEnemy);
                if (roleMarks.TryGetValue(role.Id, out var mark))
                {
                    // Set anew each frame, since the mark lies on the canvas and doesn't follow
                    // the role by itself.
                    mark.Transform.Position = view.Transform.Position;
                    mark.SetState(isEnemy ? IndicatorState.SelectingEnemy : IndicatorState.SelectingSelf);
                }
            }
        // The message has room for one caster and one target, and the first role of the side goes
        // in as both.
        if (confirm && IsOverField && showingRoles.Count > 0)
            ConfirmRole(showingRoles[0].Id, showingRoles[0].Id);
        else if (confirm || cancel)
            CancelWithoutRole(isEnemy, confirm);
    }

    /// <summary>Who aims at the field and finds nobody there learns why the card comes back.</summary>
    private void CancelWithoutRole(bool isEnemy, bool confirm)
    {
        // Has to come before the check, because Cancel sets next. The hint is left out if the
        // player pointed at another card or cancelled with the other button.
        Cancel();
        if (confirm && next is null && showingRoles.Count == 0 && IsOverField)
            UITools.DisplayPopInfo(isEnemy ? "没有可选的敌人" : "场上没有队友", PopKind.Refusal);
    }

    /// <summary>
    /// The last comparison reads (own side) != isEnemy. For one's own role that is true when
    /// friends are wanted and false when enemies are; for the other side it is the reverse.
    /// </summary>
    private IEnumerable<RoleInfo> Fighting(bool isEnemy) => BattleView.I!.RoleInfoDic.Values.Where(
        role => role.State == BattleRoleState.IsFighting && !role.IsSummon && role.Tid == BattleView.I.ControlTeamId != isEnemy);

    /// <summary>Whose figure is under the pointer; else who stands nearest to the ground there.</summary>
    private RoleInfo? Pointed()
    {
        if (GroundPoint() is not { } point || !cells.IsOnField(point))
            return null;
        RoleInfo? front = null;
        // Where figures overlap, the one with the lowest PosY wins: of two under the pointer at 2
        // and 5 it is the one at 2. Roles behind the current best aren't tested at all.
        foreach (var role in showingRoles)
            if ((front is null || role.PosY < front.PosY) && BattleView.I!.TryGetRoleView(role.Id, out var view) && view.IsUnder(World.Input.PointerPosition))
                front = role;
        return front ?? Nearest(showingRoles, point, float.MaxValue);
    }

    private void ConfirmRole(int caster, int chosen) => Confirm(SPvpBattleServerAPI.BytesPacker.ConfirmCardTargetRole(
        BattleView.I!.ControlTeamId, caster, With(chosen.ToString(CultureInfo.InvariantCulture))));

    private void Confirm(byte[] target)
    {
        // Set before the message goes out, so that a reset arriving while it is handled already
        // takes the card for played.
        isPlaying = true;
        BattleView.I!.SendMessage(target);
        this.PlaySound(CardSound);
    }

    private void StopAiming()
    {
        if (Asked != CastIndicator.Disable)
            Cancel();
    }

    private void Cancel()
    {
        // Only a release of button 0 can choose another card. It is just remembered here;
        // ResetIndicatorState selects it once the battle has taken the question back.
        if (World.Input.WasReleased(0))
            next = Hand.OtherCardAt(PointerAmongCards, Whole(_selCardId));
        BattleView.I!.SendMessage(SPvpBattleServerAPI.BytesPacker.CancelPlayCard(BattleView.I.ControlTeamId, _castRoleId, ""));
    }

    /// <summary>How far the card reaches around its target.</summary>
    private void ShowCoverIndicator(CastDecal decal)
    {
        // Worked out anew on each call, since the selected card may have changed. Only a circle of
        // positive size is drawn; other kinds switch the decal's range off.
        SetCoverRangeIndicator();
        if (_coverIndicatorType is CoverIndicator.Circle or CoverIndicator.Cross && _coverRange > 0)
            decal.ShowRange(_coverRange, isEnemy: false);
        else
            decal.ShowRange(false);
    }

    private void SetCoverRangeIndicator()
    {
        _coverIndicatorType = CoverIndicator.Disable;
        // The same key is looked up as a skill first and as a card second. If neither fits, the
        // kind stays Disable.
        var key = BattleView.I!.GetControlTeam()?.SelCardKey;
        if (BattleAssetLoader.Get<SkillAsset>(key) is { } skill)
        {
            // A cross is shown as a circle. For SCREEN and ALL the commands tell the side, with
            // enemies first if both have some; with neither, default is Disable.
            _coverIndicatorType = skill.CoverType switch
            {
                SkillCoverType.POINT or SkillCoverType.LINE => CoverIndicator.Line,
                SkillCoverType.CIRCLE or SkillCoverType.CROSS => CoverIndicator.Circle,
                SkillCoverType.SCREEN => Does(skill.HitEnemyCmds) ? CoverIndicator.ScreenEnemy : Does(skill.HitFriendCmds) ? CoverIndicator.ScreenFriend : default,
                SkillCoverType.ALL => Does(skill.HitEnemyCmds) ? CoverIndicator.AllEnemy : Does(skill.HitFriendCmds) ? CoverIndicator.AllFriend : default,
                _ => CoverIndicator.Disable,
            };
            // A skill's size is doubled, so "3" gives 6, while a card's size below is taken as it
            // is. For other kinds _coverRange keeps its old number, which does no harm because
            // ShowCoverIndicator looks at the kind first.
            if (_coverIndicatorType is CoverIndicator.Line or CoverIndicator.Circle)
                _coverRange = 2 * Whole(skill.CoverSize);
        }
        else if (BattleAssetLoader.Get<CardAsset>(key) is { CoverSize.Length: > 0 } card)
        {
            (_coverIndicatorType, _coverRange) = (CoverIndicator.Circle, Whole(card.CoverSize));
        }

        // An empty text and an empty list both mean that the skill does nothing to that side.
        static bool Does(string commands) => commands is not ("" or "[]");
    }

    /// <summary>Where the player points at the ground. A card that lies lifted before it is in the way.</summary>
    private Vector3? GroundPoint() => Camera.Main is { } camera && !Hand.IsLiftedAt(PointerAmongCards)
        && World.System<Physics>().Cast(camera.RayAt(World.Input.PointerPosition), 10000, out var hit, Ground) ? hit.Point : null;

    private void Point(ArrowRenderer arrow, Vector3 start, Vector3 end)
    {
        // Measured on the ground, without height. Arrows shorter than 4 get a low arc of 0.2,
        // longer ones an arc of 1; they start at height 1 and end on the ground.
        var distance = Vector2.Distance(new(start.x, start.z), new(end.x, end.z));
        (arrow.Start, arrow.End, arrow.Height) = (start with { y = 1 }, end with { y = 0 }, distance < 4 ? 0.2f : 1);
        arrow.Owner.Active = true;
    }

    /// <summary>
    /// Puts the card before its target, as in "12#(1.50, -2.00)" for a place or "12#7" for a role.
    /// </summary>
    private string With(string target) => _selCardId + "#" + target;

    /// <summary>
    /// The invariant culture keeps the point as decimal sign, so that the comma only separates x
    /// from z.
    /// </summary>
    private static string Text(Vector3 point) => string.Create(CultureInfo.InvariantCulture, $"({point.x:F2}, {point.z:F2})");

    /// <summary>
    /// Null, an empty text and anything that isn't a whole number give 0, as "2.5" does.
    /// </summary>
    private static int Whole(string? text) => int.TryParse(text, CultureInfo.InvariantCulture, out var number) ? number : 0;

    /// <summary>
    /// From the origin with a range of 5, the point (6, 0, 8) is 10 away and becomes (3, 0, 4). A
    /// point within range comes back unchanged, height included.
    /// </summary>
    private static Vector3 WithinRange(Vector3 point, Vector3 origin, float range)
    {
        var way = new Vector2(point.x - origin.x, point.z - origin.z);
        if (way.Length <= range)
            return point;
        way = way.Normalized * range;
        return new(origin.x + way.x, 0, origin.z + way.y);
    }

    /// <summary>
    /// The limit shrinks to each better distance, so one pass is enough. Of two equally near the
    /// first stays, and null means that nobody is nearer than within.
    /// </summary>
    private static RoleInfo? Nearest(List<RoleInfo> roles, Vector3 point, float within)
    {
        RoleInfo? nearest = null;
        foreach (var role in roles)
            if (Vector2.Distance(role.Position, new(point.x, point.z)) is var distance && distance < within)
            {
                nearest = role;
                within = distance;
            }
        return nearest;
    }
}
