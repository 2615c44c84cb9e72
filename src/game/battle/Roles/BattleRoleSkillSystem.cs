/*
 * Counts a role's cooldowns down and turns a cast into scripts and trigger events. CastSkill takes
 * an ordinary cast: it starts the cooldown, hands over the cast script and then the hit scripts,
 * turns the role and fires the events that follow a cast. CastSubAoyi is a shorter path with fewer
 * events. Both pass their scripts through Run, which packs skill, caster, target, point and level
 * into a context for SkillCastHelper. For a cast on a point, GetSkillCoverTargets decides who is
 * hit.
 */
namespace K7.BattleSystem;

/// <summary>A role's skills, and what a cast does: its own script, then one for everybody whom it reaches.</summary>
public sealed class BattleRoleSkillSystem(BattleInstance battle, BattleRoleInstance role) : BattleRoleSystemBase(battle, role)
{
    /// <summary>Cast when it enters the field.</summary>
    public BattleSkillInstance? SubSkill { get; set; }
    public BattleSkillInstance?[] AttackSkills { get; set; } = [];
    public BattleSkillInstance?[] AutoSkills { get; set; } = [];

    /// <summary>Ultimates.</summary>
    public BattleSkillInstance?[] Aoyi { get; set; } = [];
    public BattleSkillInstance? DartSkill { get; set; }

    /// <summary>Whom its scripts remember, by the word that they chose.</summary>
    public Dictionary<string, BattleRoleInstance> SelectedRoles { get; } = [];

    /// <summary>
    /// Cooldowns stand still while the role is dead. Being on the bench doesn't stop them, as only
    /// IsDead is asked, and empty slots are passed over.
    /// </summary>
    public void OnUpdate(float dt)
    {
        if (_role.Stat.IsDead)
            return;
        SubSkill?.OnUpdate(dt);
        foreach (var skill in AttackSkills)
            skill?.OnUpdate(dt);
        foreach (var skill in AutoSkills)
            skill?.OnUpdate(dt);
        foreach (var skill in Aoyi)
            skill?.OnUpdate(dt);
        DartSkill?.OnUpdate(dt);
    }

    public void CastSkill(SkillCastAction castingSkill)
    {
        var skill = castingSkill.Skill;
        skill.ResetCD();
        if (skill.Type != SkillType.ATTACK)
            BattleLogger.GameInfo("{0}施展“{1}”", _role.Name, skill.Name);
        // Fires before either script is handed over; the AfterSkill events wait until both are.
        _role.Trigger.OnSkill();
        // A cast at a role hits that role alone, whatever the skill's cover; a cast at a point
        // looks for everybody around it.
        if (castingSkill.TargetRole is { } target)
        {
            ExecuteCastAction(skill, target);
            ExecuteHitAction(skill, target);
        }
        else
        {
            ExecuteCastAction(skill, castingSkill.TargetPos);
            ExecuteHitAction(skill, castingSkill.TargetPos);
        }
        if (!_role.Attr.DisableRotate)
            Face(castingSkill);

        AfterCast();
        // Basic attacks, and other types not named here, end at this point: they set off OnSkill
        // and the AfterSkill events, but none of those for active skills.
        if (skill.Type is not (SkillType.AOYI or SkillType.SUB_SKILL or SkillType.DART_SKILL or SkillType.CARD_SKILL))
            return;
        _role.Trigger.AfterActiveSkill();
        // An ultimate fires AfterActiveSkill, AfterSelfActiveSkill and AfterSelfActiveAoyi, in
        // that order. A card skips the middle one and ends with AfterSelfSkill.
        if (skill.Type != SkillType.CARD_SKILL)
            _role.Trigger.AfterSelfActiveSkill();
        switch (skill.Type)
        {
            case SkillType.SUB_SKILL:
                _role.Trigger.AfterSelfActiveSub();
                break;
            case SkillType.AOYI:
                _role.Trigger.AfterSelfActiveAoyi();
                break;
            case SkillType.DART_SKILL:
                _role.Trigger.AfterSelfActiveDart();
                break;
            case SkillType.CARD_SKILL:
                _role.Trigger.AfterSelfSkill();
                break;
        }
        // Goes through a copy, so that a trigger which adds or removes roles can't break the loop.
        foreach (var other in _battle.RoleHelper.RoleList.ToArray())
        {
            if (other.Team == _role.Team)
                other.Trigger.AfterFriendActiveSkill();
            else
                other.Trigger.AfterEnemyActiveSkill();
        }
    }

    /// <summary>The skill with which the role comes onto the field, at the point where it will stand.</summary>
    public void CastSubAoyi(BattleSkillInstance skill, Vector2 targetPos)
    {
        skill.ResetCD();
        // Who is reached is settled before OnSkill and the cast script, so nothing that they
        // change alters the lists. HitFriends and HitEnemys aren't set on this path, and the
        // scripts get the role's level, not the skill's.
        var (friends, enemies) = GetSkillCoverTargets(skill, targetPos);
        _role.Trigger.OnSkill();
        Run(skill, skill.CastCmd, null, targetPos, _role.Level);
        friends?.ForEach(friend => Run(skill, skill.HitFriendCmd, friend, targetPos, _role.Level));
        enemies?.ForEach(enemy => Run(skill, skill.HitEnemyCmd, enemy, targetPos, _role.Level));
        // A role that already stands on the point has no direction to look in and keeps its
        // facing.
        if (_role.Transform.Position != targetPos)
            _role.Movement.LookAt(targetPos);
        AfterCast();
    }

    public void ExecuteCastAction(BattleSkillInstance skill, BattleRoleInstance targetRole) =>
        Run(skill, skill.CastCmd, targetRole, targetRole.Transform.Position, skill.Level);

    public void ExecuteCastAction(BattleSkillInstance skill, Vector2 targetPos) => Run(skill, skill.CastCmd, null, targetPos, skill.Level);

    /// <summary>
    /// The target's side chooses the script, and its position at this moment goes along as the
    /// point. No cover is looked up, so CoverFriendArgs and CoverEnemyArgs play no part.
    /// </summary>
    public void ExecuteHitAction(BattleSkillInstance skill, BattleRoleInstance targetRole) => Run(
        skill, targetRole.Team == _role.Team ? skill.HitFriendCmd : skill.HitEnemyCmd, targetRole, targetRole.Transform.Position, skill.Level);

    /// <summary>Hits everybody whom the skill reaches around a point.</summary>
    public void ExecuteHitAction(BattleSkillInstance skill, Vector2 targetPos)
    {
        var (friends, enemies) = GetSkillCoverTargets(skill, targetPos);
        if (friends is not null)
        {
            // Set before the first script is handed over, so that each script can find the whole
            // list and not only its own target.
            skill.HitFriends = friends;
            friends.ForEach(friend => Run(skill, skill.HitFriendCmd, friend, targetPos, skill.Level));
        }
        if (enemies is not null)
        {
            skill.HitEnemys = enemies;
            enemies.ForEach(enemy => Run(skill, skill.HitEnemyCmd, enemy, targetPos, skill.Level));
        }
    }

    /// <summary>Null for a side on which the skill does nothing.</summary>
    public (List<BattleRoleInstance>? Friends, List<BattleRoleInstance>? Enemies) GetSkillCoverTargets(BattleSkillInstance skill, Vector2 targetPos)
    {
        // Both "" and "[]" count as no script. A list that stays null here also drops its side
        // from the steps below, through the ?. calls.
        var friends = Does(skill.HitFriendCmd) ? new List<BattleRoleInstance>() : null;
        var enemies = Does(skill.HitEnemyCmd) ? new List<BattleRoleInstance>() : null;
        if (friends is null && enemies is null)
            return default;
        var roles = _battle.RoleHelper;
        if (skill.CoverType == SkillCoverType.ALL)
        {
            // Neither the point nor CoverSize matters for ALL: the lists that RoleHelper gives for
            // the team are taken as they are.
            friends?.AddRange(roles.GetTeammates(_role.Team.Id));
            enemies?.AddRange(roles.GetEnemies(_role.Team.Id));
        }
        else
        {
            foreach (var reached in roles.Cover(skill.CoverType, _role, targetPos, skill.CoverSize))
            {
                // Whoever isn't in the caster's team goes to the enemies, if that side is wanted.
                if (!reached.Stat.IsDead)
                    (reached.Team == _role.Team ? friends : enemies)?.Add(reached);
            }
        }
        // Nothing that FilterRoles returns is used, so its work has to show in the list that it is
        // given.
        if (friends is not null)
            BattleConvertor.FilterRoles(_role, friends, skill.CoverFriendArgs);
        if (enemies is not null)
            BattleConvertor.FilterRoles(_role, enemies, skill.CoverEnemyArgs);
        return (friends, enemies);

        static bool Does(string script) => script is not ("" or "[]");
    }

    /// <summary>
    /// Both paths end their common part here, basic attacks included. The caster isn't left out of
    /// the loop: if it is in RoleList, it gets AfterFriendSkill on top of its own AfterSkill.
    /// </summary>
    private void AfterCast()
    {
        _role.Trigger.AfterSkill();
        foreach (var other in _battle.RoleHelper.RoleList)
        {
            if (other.Team == _role.Team)
                other.Trigger.AfterFriendSkill();
            else
                other.Trigger.AfterEnemySkill();
        }
    }

    /// <summary>
    /// Apart from basic attacks, the direction comes from the target role, else the target point,
    /// else the locked enemy. A point near (0, 0) counts as none, and one near the role itself
    /// gives no direction. If nothing is left, the facing stays.
    /// </summary>
    private void Face(SkillCastAction cast)
    {
        var enemy = _role.AI.LockedEnemy;
        if (cast.Skill.Type == SkillType.ATTACK)
        {
            // A basic attack turns to the locked enemy only if it has a script for enemies;
            // otherwise a moving role looks where it is going.
            if (enemy is not null && cast.Skill.HitEnemyCmd != "")
                _role.Movement.LookAt(enemy.Transform.Position);
            else if (_role.Movement.IsMoving)
                _role.Movement.LookAt(_role.Movement.ForceMovePos);
        }
        else if (cast.TargetRole is { } target)
            _role.Movement.LookAt(target.Transform.Position);
        else if (!cast.TargetPos.IsNear(default) && !cast.TargetPos.IsNear(_role.Transform.Position))
            _role.Movement.LookAt(cast.TargetPos);
        else if (enemy is not null)
            _role.Movement.LookAt(enemy.Transform.Position);
    }

    private void Run(BattleSkillInstance skill, string script, BattleRoleInstance? target, Vector2 at, int level) =>
        SkillCastHelper.AddCmdToExecuteList(
            _battle,
            new BattleCastContext { CastSource = skill, CastRole = _role, TargetRole = target, TargetPos = at, CardLevel = level },
            script);
}
