namespace K7.BattleSystem;

/// <summary>
/// What a role does by itself. In each pass it casts what it has in mind; else it goes after its enemy; else it thinks: of
/// the skills that it could use now, the best one comes to its mind. Cards and scripts put skills into its mind, too.
/// </summary>
public sealed class BattleRoleAISystem(BattleInstance battle, BattleRoleInstance role) : BattleRoleSystemBase(battle, role)
{
    /// <summary>How far a chase is planned.</summary>
    private const float ChaseRange = 9;

    /// <summary>Whoever gets no nearer to his enemy for so long is hemmed in, and strikes whom he can.</summary>
    private const float HemmedInSeconds = 1.5f;

    private const string TauntBuff = "嘲讽", FocusBuff = "被集火";

    private readonly Queue<SkillCastAction> actionQueue = new();
    private readonly List<BattleSkillInstance> usableSkills = [];
    private readonly Dictionary<BattleRoleInstance, int> hatred = [];
    private BattleRoleInstance? lockedEnemy;
    private float actionTimer, pathFindTimer, searchEnemyTimer;
    private bool isShowingActions;

    // Where and since when it has been ready to strike without getting anywhere.
    private Vector2 readyAt;
    private float readySince;

    /// <summary>While its cast is under way.</summary>
    public SkillCastAction? ExecutingAction { get; private set; }

    public SearchEnemyMode SearchMode { get; set; }

    /// <summary>Whom it must fight while it is taunted.</summary>
    public BattleRoleInstance? tauntRole { get; set; }

    /// <summary>The enemy whom the role fights. When he can't be fought any more, another one.</summary>
    public BattleRoleInstance? LockedEnemy
    {
        get
        {
            if (lockedEnemy?.Stat.IsSelectable != true)
                SearchNewEnemy();
            return lockedEnemy;
        }
        set => lockedEnemy = value;
    }

    /// <summary>Is added to all hatred that this role earns.</summary>
    public int hatredExtra { get; set; }

    /// <summary>The share by which this role earns more hatred.</summary>
    public float hatredAddFactor { get; set; }

    /// <summary>How many have begun to hate the role.</summary>
    public int beHatredCount { get; private set; }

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

    public void ClearLockedEnemy() => lockedEnemy = tauntRole = null;

    public void SearchNewEnemy()
    {
        var found = DoSearchEnemy();
        if (found == lockedEnemy)
            return;
        var wasShown = lockedEnemy is not null;
        lockedEnemy = found;
        if (found is not null && SearchMode != SearchEnemyMode.DEFAULT)
            _battle.View.RoleShowLockedEnemy(_role, found.Key);
        else if (wasShown)
            _battle.View.RoleHideLockedEnemy(_role);
    }

    private BattleRoleInstance? DoSearchEnemy()
    {
        if (tauntRole?.Stat.IsSelectable == true && _role.Buff.Has(TauntBuff))
            return tauntRole;
        if (FocusedEnemy() is { } focused)
            return focused;
        switch (SearchMode)
        {
            case SearchEnemyMode.REVENGE when _role.Stat.BeHitValDic.Count > 0:
                return Kept() ?? Best(RoleSearchEnemyHelper.GetRevengeEnemyScore);
            case SearchEnemyMode.RANDOM:
                return RandomEnemy();
            case SearchEnemyMode.KILL:
                return Kept() ?? Best(static (role, enemy) => -RoleSearchEnemyHelper.GetKillEnemyScore(role, enemy));
            case SearchEnemyMode.CARRY:
                return Kept() ?? Best(RoleSearchEnemyHelper.GetCarryEnemyScore);
            case SearchEnemyMode.BUFF_KILL:
                return Best(RoleSearchEnemyHelper.GetBuffEnemyScore);
            default:
                return BattleRoleInstanceUtility.GetNearestEnemy(_role, _battle);
        }
    }

    private BattleRoleInstance? Kept() => lockedEnemy is { Stat: { IsFighting: true, IsVanish: false } } ? lockedEnemy : null;

    /// <summary>Whom everybody is told to fight; of several, for whom it lasts longest.</summary>
    private BattleRoleInstance? FocusedEnemy()
    {
        BattleRoleInstance? focused = null;
        var longest = 0f;
        foreach (var enemy in _battle.RoleHelper.RoleList)
        {
            if (enemy.IsFightingEnemyOf(_role.Team.Id) && enemy.Buff.First(FocusBuff) is { } buff && buff.RemainTime > longest)
                (focused, longest) = (enemy, buff.RemainTime);
        }
        return focused;
    }

    /// <summary>The enemy who is rated highest, and of equals the first.</summary>
    private BattleRoleInstance? Best(Func<BattleRoleInstance, BattleRoleInstance, int> rate)
    {
        BattleRoleInstance? best = null;
        var most = 0;
        foreach (var enemy in _battle.RoleHelper.RoleList)
        {
            if (!enemy.IsFightingEnemyOf(_role.Team.Id))
                continue;
            var score = rate(_role, enemy);
            if (best is null || score > most)
                (best, most) = (enemy, score);
        }
        return best;
    }

    /// <summary>The nearer, the likelier; drawn anew after each attack.</summary>
    private BattleRoleInstance? RandomEnemy()
    {
        if (searchEnemyTimer > 0 && lockedEnemy?.Stat.IsSelectable == true)
            return lockedEnemy;
        searchEnemyTimer = _role.Attr.AttackDuration;
        var enemies = _battle.RoleHelper.GetFightingEnemies(_role.Team.Id);
        var total = enemies.Sum(enemy => RoleSearchEnemyHelper.GetRandomEnemyScore(_role, enemy));
        if (total == 0)
            return BattleRoleInstanceUtility.GetNearestEnemy(_role, _battle);
        var draw = _battle.Random.Next(total);
        return enemies.Find(enemy => (draw -= RoleSearchEnemyHelper.GetRandomEnemyScore(_role, enemy)) < 0);
    }

    public int GetHatredVal(BattleRoleInstance tagUnit) => hatred.GetValueOrDefault(tagUnit);

    public void AddHatredVal(BattleRoleInstance tagUnit, int addVal)
    {
        if (tagUnit.Team == _role.Team)
            return;
        var gain = (int)(MathF.Max(tagUnit.AI.hatredAddFactor + 1, 0.1f) * (addVal + tagUnit.AI.hatredExtra));
        if (!hatred.TryGetValue(tagUnit, out var now))
            tagUnit.AI.beHatredCount++;
        if (now + gain > 0)
            hatred[tagUnit] = now + gain;
        else
            hatred.Remove(tagUnit);
    }

    public void RemoveFromHatredList(BattleRoleInstance tagUnit) => hatred.Remove(tagUnit);

    public void ClearHatredList() => hatred.Clear();
}

/// <summary>What an enemy is worth to a role, each mode of searching in its own way.</summary>
public static class RoleSearchEnemyHelper
{
    public static int GetRandomEnemyScore(BattleRoleInstance role, BattleRoleInstance enemy) => Distance(role, enemy) switch
    {
        < 2 => 30,
        < 3 => 20,
        < 4 => 10,
        < 5 => 5,
        _ => 0,
    };

    /// <summary>The damage that it did.</summary>
    public static int GetRevengeEnemyScore(BattleRoleInstance role, BattleRoleInstance enemy) => role.Stat.BeHitValDic.GetValueOrDefault(enemy.Id);

    /// <summary>What it can still take.</summary>
    public static int GetKillEnemyScore(BattleRoleInstance role, BattleRoleInstance enemy) => enemy.Stat.Hp + enemy.Stat.Shield;

    public static int GetCarryEnemyScore(BattleRoleInstance role, BattleRoleInstance enemy) =>
        (int)Math.Round(enemy.Attr["dps"] + Distance(role, enemy));

    public static int GetBuffEnemyScore(BattleRoleInstance role, BattleRoleInstance enemy) =>
        (int)Math.Min(Math.Pow(5, enemy.Buff.Count(BUFF_TYPE.BUFF)) + 1, int.MaxValue);

    private static float Distance(BattleRoleInstance role, BattleRoleInstance enemy) => enemy.Transform.DistanceTo(role.Transform.Position);
}
