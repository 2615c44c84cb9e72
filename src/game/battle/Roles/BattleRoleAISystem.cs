namespace K7.BattleSystem;

/// <summary>
/// What a role does by itself. In each pass it casts what it has in mind; else it goes after its enemy; else it thinks: of
/// the skills that it could use now, the best one comes to its mind. Cards and scripts put skills into its mind, too.
/// </summary>
public sealed partial class BattleRoleAISystem(BattleInstance battle, BattleRoleInstance role) : BattleRoleSystemBase(battle, role)
{
    /// <summary>How far a chase is planned.</summary>
    private const float ChaseRange = 9;

    /// <summary>Whoever gets no nearer to his enemy for so long is hemmed in, and strikes whom he can.</summary>
    private const float HemmedInSeconds = 1.5f;

    private readonly Queue<SkillCastAction> actionQueue = new();
    private readonly List<BattleSkillInstance> usableSkills = [];
    private float actionTimer, pathFindTimer;
    private bool isShowingActions;

    // Where and since when it has been ready to strike without getting anywhere.
    private Vector2 readyAt;
    private float readySince;

    /// <summary>While its cast is under way.</summary>
    public SkillCastAction? ExecutingAction { get; private set; }

    public SearchEnemyMode SearchMode { get; set; }

    public void OnUpdate(float dt)
    {
        searchEnemyTimer -= dt;
        if (!_role.Stat.IsActionable || ExecuteNextAction())
            return;
        // A thing on the field acts, but stays where it is.
        if (_role.Stat.IsFighting ? !TryMove(dt) : _role.Stat.IsNeutral)
            TryAction(dt);
    }

    public void AddSkillToActionQueue(BattleSkillInstance? skill, Vector2 targetPos)
    {
        if (skill is not null)
            Enqueue(new(skill, targetPos));
    }

    public void AddSkillToActionQueue(BattleSkillInstance? skill, BattleRoleInstance? targetRole)
    {
        if (skill is not null && targetRole is not null)
            Enqueue(new(skill, targetRole));
    }

    /// <summary>What a player asks for comes before everything else.</summary>
    private void Enqueue(SkillCastAction action)
    {
        if (action.Skill.Type is SkillType.AOYI or SkillType.DART_SKILL or SkillType.CARD_SKILL)
            actionQueue.Clear();
        actionQueue.Enqueue(action);
        ShowWaittingActions();
    }

    private bool ExecuteNextAction()
    {
        if (actionQueue.TryDequeue(out var action))
        {
            DoExecuteAction(action);
            ShowWaittingActions();
            return true;
        }
        _role.Stat.IsExecutingAction = false;
        if (isShowingActions)
        {
            isShowingActions = false;
            _battle.View.RoleHideActions(_role);
        }
        return false;
    }

    /// <summary>What can't be cast any more is forgotten.</summary>
    private void DoExecuteAction(SkillCastAction action)
    {
        if (!_role.Stat.CanCastSkill(action.Skill))
            return;
        ExecutingAction = action;
        _role.Stat.IsExecutingAction = true;
        _role.Skill.CastSkill(action);
        if (_role.Skill.AttackSkills.Contains(action.Skill))
        {
            _role.Stat.AttackTimer = _role.Attr.AttackDuration;
            _role.Stat.AttackComboIndex++;
        }
        if (action.Skill.Type != SkillType.ATTACK)
        {
            isShowingActions = true;
            _battle.View.RoleShowExecutingAction(_role, action.Skill.Name);
        }
        ExecutingAction = null;
    }

    /// <summary>Attacks come and go too fast to be read.</summary>
    private void ShowWaittingActions()
    {
        if (!_battle.View.IsOpen || actionQueue.All(static action => action.Skill.Type == SkillType.ATTACK))
            return;
        isShowingActions = true;
        _battle.View.RoleShowWaitingActions(_role, string.Join('\n', actionQueue.Select(static action => "准备释放" + action.Skill.Name)));
    }

    /// <summary>Goes after its enemy while its attack is ready, unless it is on its way in a dash.</summary>
    private bool TryMove(float dt)
    {
        pathFindTimer += dt;
        if (_role.Movement.IsDashing)
            return true;
        if (!_role.Stat.CanAttack || _role.Transform.DistanceTo(readyAt) > 0.3f)
            (readyAt, readySince) = (_role.Transform.Position, _battle.BattleTime);
        var (movement, attr) = (_role.Movement, _role.Attr);
        if (pathFindTimer < BattleSettings.PathFindDuration && movement.IsMoving || attr.DisableMove || attr.MoveSpeed == 0)
            return false;
        if (LockedEnemy is not { } enemy || movement.IsForceMoving || !_role.Stat.CanAttack)
            return false;
        if (_role.Skill.AttackSkills.Length > 0 && _role.Stat.IsInAttackRange(enemy))
        {
            if (movement.IsMoving)
                movement.StopMove();
            return false;
        }
        if (_battle.BattleTime - readySince > HemmedInSeconds && TurnsToNearest())
            return false;
        pathFindTimer = 0;
        movement.ClearMovePath();
        var speed = attr.MoveSpeed * (1 + attr.MoveSpeedUp / 100);
        if (movement.CaculatePath(enemy.Transform.Position, ChaseRange) && !movement.MoveOnPath(speed) && _role.Skill.AttackSkills.Length > 0)
            movement.MoveTo(InReachOf(enemy.Transform.Position), speed);
        return true;
    }

    /// <summary>Somebody else is in reach, and nothing forces it to fight the one who isn't.</summary>
    private bool TurnsToNearest()
    {
        if (BattleRoleInstanceUtility.GetNearestEnemy(_role, _battle) is not { } nearest || !_role.Stat.IsInAttackRange(nearest))
            return false;
        LockedEnemy = nearest;
        SearchNewEnemy();
        return LockedEnemy == nearest;
    }

    /// <summary>The grid's ways end beside an enemy, which may be a step too far for a blow.</summary>
    private Vector2 InReachOf(Vector2 enemy) =>
        enemy + (_role.Transform.Position - enemy).Normalized * (_role.Attr.AttackRange * 0.9f);

    private void TryAction(float dt)
    {
        if (!_battle.IsEnableRoleAI || (actionTimer -= dt) > 0)
            return;
        actionTimer = BattleSettings.ActionDuration;
        if (actionQueue.Count > 0 || _role.Stat.IsExecutingAction)
            return;
        SearchNewEnemy();
        if (LockedEnemy is not { } enemy)
            return;
        usableSkills.Clear();
        foreach (var skill in _role.Skill.AutoSkills)
            AddToSkillPool(skill, enemy);
        TryAttack(enemy);
        if (Choose(enemy) is not { } action || !Agrees(action))
            return;
        Enqueue(action);
        _role.Movement.StopMove();
    }

    /// <summary>Strikes with the role's attacks, one after the other in turn.</summary>
    private void TryAttack(BattleRoleInstance enemy)
    {
        var attacks = _role.Skill.AttackSkills;
        if (attacks.Length == 0 || !_role.Stat.CanAttack || !_role.Stat.IsInAttackRange(enemy))
            return;
        if (_role.Stat.AttackComboIndex >= attacks.Length)
            _role.Stat.AttackComboIndex = 0;
        AddToSkillPool(attacks[_role.Stat.AttackComboIndex], enemy);
    }

    private void AddToSkillPool(BattleSkillInstance? skill, BattleRoleInstance enemy)
    {
        if (skill is { CDTimer: <= 0 } && _role.Stat.IsAllowed(skill) && Holds(skill, enemy, default))
            usableSkills.Add(skill);
    }

    /// <summary>Whether the skill's condition holds, which may be about the very target that was found.</summary>
    private bool Agrees(SkillCastAction action) => Holds(action.Skill, action.TargetRole, action.TargetPos);

    private bool Holds(BattleSkillInstance skill, BattleRoleInstance? target, Vector2 at) =>
        skill.AICondition == "" || BattleConvertor.CheckCondition(_battle, new()
        {
            CastRole = _role,
            TargetRole = target,
            CardLevel = _role.Level,
            TargetPos = at,
            Condition = skill.AICondition,
        });

    /// <summary>An attack is worth 1, an automatic skill 2 for each whom it reaches; of equals the first.</summary>
    private SkillCastAction? Choose(BattleRoleInstance enemy)
    {
        SkillCastAction? best = null;
        var most = 0;
        foreach (var skill in usableSkills)
        {
            if (skill.GetStatus() != ZhaoshiStatus.OK)
                continue;
            if (skill.Type == SkillType.ATTACK)
            {
                if (most < 1 && _role.Stat.IsInAttackRange(enemy))
                    (best, most) = (new(skill, enemy.Transform.Position), 1);
            }
            else if (skill.Type == SkillType.AUTO && GetCastPos(skill) is var (action, score) && score > most)
                (best, most) = (action, score);
        }
        return best;
    }

    private (SkillCastAction? Action, int Score) GetCastPos(BattleSkillInstance skill)
    {
        (SkillCastAction? Action, int Score) best = default;
        var own = _role.Transform.Position;
        if (skill.CoverType == SkillCoverType.POINT && skill.CoverSize <= 1)
            best = (new(skill, own), 3);
        switch (skill.CastType)
        {
            case SkillCastType.NONE or SkillCastType.IN_PLACE:
                Consider(own, null);
                break;
            case SkillCastType.SEL_FRIEND or SkillCastType.SEL_RANGE_FRIEND or SkillCastType.SEL_ALL_FRIEND:
                foreach (var mate in _battle.RoleHelper.GetFightingTeammates(_role.Team.Id))
                    ConsiderRole(mate, mate);
                break;
            case SkillCastType.SEL_ENEMY or SkillCastType.SEL_RANGE_ENEMY or SkillCastType.SEL_ALL_ENEMY:
                foreach (var enemy in _battle.RoleHelper.GetFightingEnemies(_role.Team.Id))
                    ConsiderRole(enemy, enemy);
                break;
            case SkillCastType.ON_POINT:
                foreach (var enemy in _battle.RoleHelper.GetFightingEnemies(_role.Team.Id))
                    ConsiderRole(enemy, null);
                break;
        }
        return best;

        void ConsiderRole(BattleRoleInstance there, BattleRoleInstance? target)
        {
            if (there.Transform.DistanceTo(own) <= skill.CastSize)
                Consider(there.Transform.Position, target);
        }

        void Consider(Vector2 at, BattleRoleInstance? target)
        {
            var score = 0;
            foreach (var reached in _battle.RoleHelper.Cover(skill.CoverType, _role, at, skill.CoverSize))
            {
                if (reached.Team != _role.Team == skill.IsCastToEnemy())
                    score += 2;
            }
            if (score > best.Score)
                best = (target is null ? new(skill, at) : new(skill, target), score);
        }
    }

    /// <summary>Steps up to its enemy while its attack isn't ready. Nothing in the game asks for it.</summary>
    public bool TrySpy(float dt)
    {
        pathFindTimer += dt;
        if (pathFindTimer < BattleSettings.PathFindDuration || _role.Attr.DisableMove || _role.Attr.MoveSpeed == 0)
            return false;
        if (LockedEnemy is not { } enemy || _role.Stat.IsExecutingAction || _role.Movement.IsForceMoving || _role.Stat.CanAttack)
            return false;
        var distance = enemy.Transform.DistanceTo(_role.Transform.Position);
        if (distance < 0.5f || IsCrowded())
            return false;
        pathFindTimer = 0;
        _role.Movement.DoMoveTo(new(enemy.Transform.Position) { Duration = 2 * distance }, false);
        _role.Movement.CheckStopEvent = IsCrowded;
        _role.Movement.LookAt(enemy.Transform.Position);
        return true;

        bool IsCrowded() => _battle.RoleHelper.RoleList.Exists(
            other => other != _role && other.Stat.IsSelectable && other.Transform.DistanceTo(_role.Transform.Position) < 1.5f);
    }
}
