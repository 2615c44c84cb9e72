namespace K7.BattleSystem;

/// <summary>Hit points, shield and state of a role, and what it may do at the moment.</summary>
public sealed partial class BattleRoleStatSystem(BattleInstance battle, BattleRoleInstance role) : BattleRoleSystemBase(battle, role)
{
    private bool isBlockAttackTimer, isStun;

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
}
