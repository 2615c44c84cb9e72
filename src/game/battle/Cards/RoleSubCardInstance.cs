/*
 * Plays a benched role onto the field, sending a teammate off first if the field is full.
 * LeavingRole decides who goes, for the preview arrow as well as for the real change, so a player
 * sees the same choice that execution makes for that point and lineup. Execution casts the entry
 * skill, makes room and readies the role at once, and the role itself arrives when a timer ends.
 */
namespace K7.BattleSystem;

/// <summary>Brings a role from the bench onto the field. Its team always holds it.</summary>
public sealed class RoleSubCardInstance : BattleCardInstanceBase
{
    /// <summary>
    /// Id of the role whose arrow is on screen, or -1 for none; it keeps OnPreview from drawing the
    /// same arrow again with each move.
    /// </summary>
    private int lastPreviewDropRoleId = -1;
    /// <summary>
    /// True from execution until the timer fires. The role may still count as benched in that time,
    /// and this stops a second entry by player or AI.
    /// </summary>
    private bool isEntering;

    public RoleSubCardInstance(BattleInstance battle, BattleRoleInstance role)
        : base(battle, BattleCardType.RoleSubCard, role.Team, role.Key, role.Level, role.Skill.SubSkill?.Key ?? "")
    {
        BindRole = role;
        TakeFrom(role.Skill.SubSkill);
        RefreshCard();
    }

    public BattleSkillInstance? BindSkill => BindRole!.Skill.SubSkill;

    protected override bool IsRoleReady => BindRole!.Stat.IsOnBench && !isEntering;

    protected override bool HasWaited => true;

    public override void RefreshCard() => ShowName = BindRole!.Name;

    protected override void ShowAim()
    {
        // With the aim, the screen has dropped what it showed before.
        lastPreviewDropRoleId = -1;
        _battle.View.ShowIndicator(this, BattleViewCalls.Indicator.Point);
    }

    /// <summary>On a full field, shows who would have to leave.</summary>
    public override void OnPreview(Vector2 TestPos)
    {
        if (LeavingRole(TestPos) is not { } leaving || leaving.Id == lastPreviewDropRoleId)
            return;
        if (lastPreviewDropRoleId >= 0)
            _battle.View.HidePreviewArrow(lastPreviewDropRoleId);
        lastPreviewDropRoleId = leaving.Id;
        _battle.View.ShowPreviewArrow(leaving, BindTeam.BenchPosition[0]);
    }

    protected override void DoExecute()
    {
        var role = BindRole!;
        if (role.Stat.IsDead)
            return;
        BindTeam.CardSystem.ExecutingPile.Remove(this);
        lastPreviewDropRoleId = -1;
        Begin();
        // The card has left the pile and begun by now, but a role without an entry skill or
        // already fighting goes no further.
        if (BindSkill is not { } skill || BindTeam.FightingRoleList.Contains(role))
            return;
        isEntering = true;
        // Kept in a local so that the timer uses this point even if ExecuteCast has changed by
        // then.
        var at = ExecuteCast.TargetPos;
        role.Skill.CastSubAoyi(skill, at);
        MakeRoom(at);
        BattleTeamRoleUtility.ReadySubRole(BindTeam, _battle, role);
        _battle.BattleObservable.Timer(DelayDuration, _ =>
        {
            isEntering = false;
            // Others may have arrived since.
            if (!role.Stat.IsDead)
                MakeRoom(at);
            BattleTeamRoleUtility.SubRole(BindTeam, _battle, role, at);
        });
        RefreshCard();
    }

    private void MakeRoom(Vector2 at)
    {
        if (LeavingRole(at) is { } leaving)
            BattleTeamRoleUtility.DropRole(BindTeam, _battle, leaving);
    }

    /// <summary>
    /// Null while there is room: with a limit of 3, two heroes let the newcomer in freely, and
    /// three make the own role nearest to the point leave.
    /// </summary>
    private BattleRoleInstance? LeavingRole(Vector2 at) =>
        BindTeam.FightingHeroCount < _battle.ConfigAsset.SubRoleLimit ? null : _battle.RoleHelper.GetNearestRole(BindTeam.Id, at, isEnemy: false).Role;

    public override int AiThinking(out BattleCastContext castContext)
    {
        castContext = new() { CastRole = BindRole, CardLevel = Level };
        // A card already waiting in the queue scores 0, so the AI doesn't choose it twice.
        return BindRole!.Stat.IsOnBench && !isEntering && State != CardState.InExecutingQueue
            ? CardAIHelper.CalcCardScore(this, _battle, ref castContext)
            : 0;
    }
}
