/*
 * Builds a new skill instance with the executing role as its caster and the running cast's card
 * level. It then either queues the skill with the role's AI or runs its cast commands under a
 * context of its own.
 */
namespace K7.BattleSystem;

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
        // An unknown id throws here, before anything is queued or run.
        var asset = BattleAssetLoader.Get<SkillAsset>(SkillId) ?? throw new KeyNotFoundException($"没有招式“{SkillId}”");
        var at = string.IsNullOrEmpty(TarPos) ? target.Transform.Position : BattleConvertor.GetTagPos(battle, cast, TarPos, role);
        var skill = new BattleSkillInstance(battle, role, asset, cast.CardLevel);
        if (IsCastInQueue)
        {
            // The queue gets the skill and the point, but not the target role; Tar then matters
            // only for the default point.
            role.AI.AddSkillToActionQueue(skill, at);
            return;
        }
        SkillCastHelper.AddCmdToExecuteList(
            battle,
            new BattleCastContext { CastSource = skill, CastRole = role, TargetRole = target, CardLevel = cast.CardLevel, TargetPos = at },
            asset.CastCmds);
    }
}
