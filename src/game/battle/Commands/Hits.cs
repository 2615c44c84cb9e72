/*
 * Brings the commands of a skill to the roles it is meant for. HitCheck leaves the search to the
 * caster's Skill module. HitManualCheck searches an area itself at every tick of a battle timer
 * and queues the casting skill's commands for those it finds. UseSkill makes a new skill instance
 * and either gives it to the role's AI or queues its cast commands directly. The first two do
 * nothing if no skill is behind the cast.
 */
namespace K7.BattleSystem;

/// <summary>Hits everybody around a role whom the casting skill reaches.</summary>
[KXSkillCmd("hit_check")]
public sealed class HitCheck : SkillCmd
{
    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role)
    {
        if (cast.GetCastSkill() is { } skill)
            cast.CastRole!.Skill.ExecuteHitAction(skill, role.Transform.Position);
    }
}

/// <summary>Hits an area again and again, for a time.</summary>
[KXSkillCmd("hit_manual_check")]
public sealed class HitManualCheck : SkillCmd
{
    public SkillCoverType CoverType { get; set; }
    public int CoverSize { get; set; } = -1;

    /// <summary>0 enemies, 1 friends, 2 both.</summary>
    public int TagType { get; set; }
    public float Dur { get; set; }

    /// <summary>At most so many at once.</summary>
    public int Limit { get; set; }

    /// <summary>Whoever was hit may be hit again.</summary>
    public bool RepeatHit { get; set; }
    public float Interval { get; set; }

    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role)
    {
        if (cast.GetCastSkill() is not { } skill)
            return;
        (skill.HitEnemys, skill.HitFriends) = ([], []);
        // Shared by the ticks of this run, so that each knows whom the earlier ones hit.
        var hit = new HashSet<BattleRoleInstance>();
        // A lambda can't capture an "in" parameter, so the cast is copied first.
        var began = cast;
        var hitting = battle.BattleObservable.Interval(Interval, _ => Hit(battle, began, role, skill, hit));
        battle.BattleObservable.Timer(Dur, _ => hitting.Dispose());
    }

    private void Hit(BattleInstance battle, BattleCastContext cast, BattleRoleInstance role, BattleSkillInstance skill, HashSet<BattleRoleInstance> hit)
    {
        var count = 0;
        // The array keeps the loop steady if the commands queued below change who is on the field.
        foreach (var other in battle.RoleHelper.Cover(CoverType, role, cast.TargetPos, CoverSize).ToArray())
        {
            var isFriend = other.Team == role.Team;
            if (other.Stat.IsDead || TagType == 0 && isFriend || TagType == 1 && !isFriend)
                continue;
            (isFriend ? skill.HitFriends : skill.HitEnemys).Add(other);
            // Whoever is over the limit is not put into the set, and so gets a turn at a later
            // tick. With Limit 2, no repeats and five enemies who stay in the area, three ticks
            // hit 2, 2 and 1. The skill's lists above take in whoever passes the filter, limit or
            // not. With Limit 0 no commands are sent.
            if (count >= Limit || !hit.Add(other) && !RepeatHit)
                continue;
            count++;
            SkillCastHelper.AddCmdToExecuteList(
                battle,
                new BattleCastContext
                {
                    CastSource = skill,
                    CastRole = cast.CastRole,
                    TargetRole = other,
                    CardLevel = cast.CardLevel,
                    TargetPos = role.Transform.Position,
                },
                other.Team == cast.CastRole!.Team ? skill.HitFriendCmd : skill.HitEnemyCmd);
        }
    }
}

/// <summary>Lets a role cast any skill.</summary>
[KXSkillCmd("use_skill")]
public sealed class UseSkill : SkillCmd
{
    public string? Tar { get; set; }
    public string? SkillId { get; set; }
    public string? TarPos { get; set; }

    /// <summary>When it gets to it, like one of its own; else its script runs now.</summary>
    public bool IsCastInQueue { get; set; }

    protected override void Execute(BattleInstance battle, in BattleCastContext cast, BattleRoleInstance role)
    {
        if (BattleConvertor.GetRoleInstance(battle, cast, Tar) is not { } target)
            return;
        var asset = BattleAssetLoader.Get<SkillAsset>(SkillId) ?? throw new KeyNotFoundException($"没有招式“{SkillId}”");
        var at = string.IsNullOrEmpty(TarPos) ? target.Transform.Position : BattleConvertor.GetTagPos(battle, cast, TarPos, role);
        var skill = new BattleSkillInstance(battle, role, asset, cast.CardLevel);
        // The queue gets only the skill and the point; the direct way passes on the target, too.
        if (IsCastInQueue)
        {
            role.AI.AddSkillToActionQueue(skill, at);
            return;
        }
        SkillCastHelper.AddCmdToExecuteList(
            battle,
            new BattleCastContext { CastSource = skill, CastRole = role, TargetRole = target, CardLevel = cast.CardLevel, TargetPos = at },
            asset.CastCmds);
    }
}
