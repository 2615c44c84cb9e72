namespace K7.BattleSystem;

/// <summary>Hit points, shield and state of a role, and what it may do at the moment.</summary>
public sealed class BattleRoleStatSystem(BattleInstance battle, BattleRoleInstance role) : BattleRoleSystemBase(battle, role)
{
    /// <summary>The share of its hit points that a role on the bench gains in a second, for as many souls.</summary>
    private const float RecoveryPerSecond = 0.05f;

    /// <summary>After death, until the screen takes the body away.</summary>
    private const float SecondsLying = 2;

    private bool isBlockAttackTimer, isStun;
    private float recoveryRest;

    public int Hp { get; set; }
    public float HpShare => Hp / (float)_role.Attr.MaxHp;

    /// <summary>Takes damage before the hit points do.</summary>
    public int Shield { get; private set; }

    public BattleRoleState RoleState { get; set; }

    /// <summary>Seconds until the next basic attack.</summary>
    public float AttackTimer { get; set; }
    public int AttackComboIndex { get; set; }

    public bool IsSummon { get; set; }

    /// <summary>Seconds that a summon has left.</summary>
    public float LifeTimer { get; set; }

    public float blockTimer { get; set; }
    public float blockAttackTimer { get; set; }

    /// <summary>Whether the role can't act.</summary>
    public bool IsBlock { get; private set; }

    /// <summary>Nobody finds it.</summary>
    public bool IsVanish { get; set; }

    /// <summary>Whether the role takes no side.</summary>
    public bool IsNeutral { get; set; }

    /// <summary>Others can't stand where it stands.</summary>
    public bool IsCollider { get; set; } = true;

    public bool IsExecutingAction { get; set; }

    /// <summary>Souls are kept for it: it will stand up again.</summary>
    public bool CanRevive { get; set; }

    /// <summary>What scripts have noted about it.</summary>
    public Dictionary<string, string> BattleFlagDic { get; } = [];

    /// <summary>Damage from each enemy, by its id.</summary>
    public Dictionary<int, int> BeHitValDic { get; } = [];

    public bool IsDead => RoleState == BattleRoleState.IsDead;
    public bool IsFighting => RoleState == BattleRoleState.IsFighting;
    public bool IsOnBench => RoleState == BattleRoleState.OnBench;
    public bool IsSelectable => IsFighting && !IsNeutral && !IsVanish;
    public bool IsActionable => !IsBlock && IsCardUseable;
    public bool IsCardUseable => !IsDead && !_role.Attr.DisableAction && !_role.Attr.Stun;
    public bool IsAoyiUseable => IsCardUseable && !_role.Attr.DisableSkill;
    public bool IsMovable => IsActionable && !_role.Movement.IsMoving && !_role.Attr.DisableMove;
    public bool CanAttack => AttackTimer <= 0;

    public bool IsInAttackRange(BattleRoleInstance? targetRole) =>
        targetRole is not null && _role.Transform.DistanceTo(targetRole.Transform.Position) <= _role.Attr.AttackRange;

    public bool CanCastSkill(BattleSkillInstance skill) => IsActionable && IsAllowed(skill);

    /// <summary>Neither its attacks nor its skills are forbidden, whichever this is.</summary>
    internal bool IsAllowed(BattleSkillInstance skill) => skill.Type switch
    {
        SkillType.ATTACK => !_role.Attr.DisableAttack,
        SkillType.DART_SKILL => true,
        _ => !_role.Attr.DisableSkill,
    };

    /// <summary>To full health.</summary>
    public void Reset() => Hp = _role.Attr.MaxHp;

    public void OnUpdate(float dt)
    {
        CheckSoulExchange(dt);
        if (IsDead)
            return;
        if (IsSummon && LifeTimer > 0)
        {
            LifeTimer = MathF.Max(0, LifeTimer - dt);
            CheckDeath();
        }
        var hasted = (1 + _role.Attr.AttackSpeedUp / 100) * dt;
        if (IsBlock && (blockTimer -= hasted) <= 0)
            IsBlock = false;

        var stunned = _role.Attr.Stun;
        if (isBlockAttackTimer)
            isBlockAttackTimer = (blockAttackTimer -= hasted) > 0;
        else if (!stunned)
            AttackTimer -= hasted;

        if (stunned != isStun)
        {
            isStun = stunned;
            _battle.View.RoleStun(_role, stunned);
        }
        if (IsFighting)
            _battle.StatisticsSystem.SubDurationMap.AddIfWatched(_role.Id, dt);
    }

    /// <summary>Keeps it from acting. A shorter time doesn't end a longer one, unless it is forced.</summary>
    /// <param name="isBlockAttackTimer">Its next attack comes later, too.</param>
    public void SetBlock(float dur, bool isForce, bool isBlockAttackTimer)
    {
        if (blockTimer < dur || isForce)
        {
            blockTimer = dur;
            if (isBlockAttackTimer)
                blockAttackTimer = dur;
        }
        if (dur == 0 && isForce)
        {
            IsBlock = false;
            return;
        }
        IsBlock = true;
        this.isBlockAttackTimer |= isBlockAttackTimer;
    }

    /// <summary>Takes damage, as the attacker has reckoned it.</summary>
    /// <param name="castContext">What hit it, if it was a script.</param>
    /// <param name="isCostShieldOnly">The hit ends with the shield.</param>
    public void BeHit(
        BattleRoleInstance? dmgSrcRole, in BattleCastContext castContext, int damage, int damageType, bool ignoreTrigger, bool isCostShieldOnly, bool isCritical)
    {
        if (dmgSrcRole is null || damage == 0)
            return;
        _role.AI.AddHatredVal(dmgSrcRole, damage);
        if (!ignoreTrigger)
            _role.Trigger.OnBeHit(dmgSrcRole, castContext, damageType);

        if (Shield > damage)
        {
            Shield -= damage;
            Record(dmgSrcRole, castContext, damage, damageType, ignoreTrigger, isCritical);
            return;
        }
        var absorbed = Math.Max(Shield, 0);
        Shield = Math.Min(Shield, 0);
        if (isCostShieldOnly)
        {
            Record(dmgSrcRole, castContext, absorbed, damageType, ignoreTrigger, isCritical);
            return;
        }
        Hp -= Math.Min(Hp, damage - absorbed);
        Record(dmgSrcRole, castContext, damage, damageType, ignoreTrigger, isCritical);
        CheckDeath();
    }

    private void Record(BattleRoleInstance source, in BattleCastContext castContext, int damage, int damageType, bool ignoreTrigger, bool isCritical)
    {
        if (source.Team.Id != _role.Team.Id)
        {
            var statistics = _battle.StatisticsSystem;
            statistics.DamageMap.AddIfWatched(source.Id, damage);
            if (source.Stat.IsSummon && source.Summon.Master is { } master)
                statistics.DamageMap.AddIfWatched(master.Id, damage);
            statistics.HitMap.AddIfWatched(_role.Id, damage);
            BeHitValDic[source.Id] = BeHitValDic.GetValueOrDefault(source.Id) + damage;
        }
        if (BattleLogger.IsHeard)
            BattleLogger.GameInfo("{0}击中{1}，{2}伤害{3}", source.Name, _role.Name, damage, isCritical ? "（暴击）" : "");
        if (!ignoreTrigger)
            _role.Trigger.AfterBeHit(source, castContext, damageType);
        _battle.View.RoleShowDamage(_role, damage, isCritical);
    }

    /// <summary>The hit points that it really gains.</summary>
    public int BeHeal(int healHP)
    {
        var before = Hp;
        Hp = Math.Min(Hp + healHP, _role.Attr.MaxHp);
        BattleLogger.GameInfo("{0}恢复{1}血量", _role.Name, healHP);
        return Hp - before;
    }

    public int AddShield(int shield)
    {
        Shield += shield;
        BattleLogger.GameInfo("{0}获得{1}护盾", _role.Name, shield);
        return shield;
    }

    /// <summary>Dies when it has no hit points left, or a summon no time.</summary>
    public void CheckDeath()
    {
        if (IsDead || Hp > 0 && !(IsSummon && LifeTimer <= 0))
            return;
        // The dead go to their bench; where they fell is what everybody sees.
        var fallen = _role.Transform.Position;
        _role.LastBattlePos = _role.Transform.PositionVec3;
        var team = _role.Team;

        _role.Summon.ExecuteDeathEvent();
        BattleTeamRoleUtility.SetRoleDeath(team, _battle, _role);
        BattleLogger.GameInfo("{0}死亡", _role.Name);
        _role.Trigger.OnDie(_role);
        _battle.CommandSystem.CancelRoleSkillCmds(_role.Id, false, null);

        var roles = _battle.RoleHelper;
        var enemies = roles.GetEnemies(team.Id);
        enemies.ForEach(enemy => enemy.Trigger.OnEnemyDie(_role));
        roles.GetTeammates(team.Id).ForEach(mate => mate.Trigger.OnFriendDie(_role));

        team.GiveAll(roles.GetFightingTeammates(team.Id), "同调珠折戟");
        if (enemies is [var enemy, ..])
            enemy.Team.GiveAll(enemies, "同调珠贪狼");

        _battle.View.RoleStopTimeline(_role);
        _battle.View.RoleShowDeath(_role, fallen, CanRevive);
        _battle.BattleObservable.Timer(SecondsLying, _ =>
        {
            if (BattleTeamRoleUtility.StaysDead(_battle, _role))
                _battle.View.RoleDestroy(_role);
            else
                _battle.View.RoleWithdraw(_role);
        });
        _battle.RvoHelper.DeleteAgent(_role.Id);
        _role.Movement.SyncPositionToPlugin();
    }

    /// <summary>On the bench, souls of its team turn into hit points; the dead live on those that were kept for them.</summary>
    public void CheckSoulExchange(float dt)
    {
        if (IsSummon || !IsDead && !IsOnBench)
            return;
        var most = _role.Attr.MaxHp;
        if (Hp < most && (IsOnBench || CanRevive))
            Recover(most, dt);
        // Hit points are whole: those who stood up before may have taken the last bit of what was kept for this one.
        if (IsDead && CanRevive && (Hp >= BattleSettings.MinHpNeedForRoleRevive * most || _role.Team.SoulSystem.FreezingSoul <= 0))
        {
            BattleTeamRoleUtility.SetRoleRevive(_role.Team, _role);
            _battle.View.RoleShowRevive(_role);
        }
    }

    private void Recover(int most, float dt)
    {
        var souls = _role.Team.SoulSystem;
        var available = IsDead ? souls.FreezingSoul : souls.Soul;
        if (available <= 0)
            return;
        // A pass is worth a fraction of a point to the weak: it is carried over.
        var amount = (1 + (float)_role.Attr["魂值转化速率"]) * most * RecoveryPerSecond * dt + recoveryRest;
        var whole = (int)Math.Round(amount);
        recoveryRest = amount - whole;
        // The last payment takes what is left.
        var points = Math.Min(Math.Min(whole, most - Hp), (int)MathF.Ceiling(available));
        if (points <= 0)
            return;
        var cost = (1 + (float)_role.Attr["魂值节约效率"]) * points;
        Hp = Math.Min(most, Hp + (int)((1 + (float)_role.Attr["魂值转化效率"]) * points));
        if (IsDead)
            souls.CostFreezingSoul(cost);
        else
            souls.AddSoul(-cost);
        _battle.StatisticsSystem.CostSoulMap.AddIfWatched(_role.Id, cost);
    }
}
