/*
 * Builds a team's skill card from its asset and carries it from aiming to its commands. The
 * constructor reads the way of casting from words in the feature text, and that choice steers both
 * paths to a cast: ShowAim for a player and AiThinking for a team without one. Both start from
 * MakeCast, which names the team's virtual caster, and add the target themselves. DoExecute then
 * puts the card away and hands over the asset's commands with the cast stored in ExecuteCast.
 */
using System.Globalization;

namespace K7.BattleSystem;

/// <summary>A skill card. Nobody holds it but the team, whose unseen caster casts it.</summary>
public sealed class FuncCardInstance : BattleCardInstanceBase
{
    private readonly CardAsset asset;
    /// <summary>
    /// Stays 0 when the asset has no riddle word or its number can't be read; no timer is shown
    /// then.
    /// </summary>
    private readonly float riddleTime;

    public FuncCardInstance(BattleInstance battle, BattleTeamInstance team, int level, CardAsset asset)
        : base(battle, BattleCardType.FuncCard, team, asset.Key, level, asset.Key)
    {
        this.asset = asset;
        (ShowName, Tag, Feature) = (asset.Name, asset.Tag, asset.Feature);
        // Both times have a lower limit, so an asset with a cooldown of 0 still gets
        // DELAY_DURATION_MIN.
        DelayDuration = MathF.Max(asset.Delay, DELAY_DURATION_MIN);
        CDDuration = MathF.Max(asset.CD, DELAY_DURATION_MIN);
        Cost = OriginalCost = asset.Cost;
        Soul = asset.GetSoulStrength(level);
        IsCostAfterExecuted = Feature.Contains("消耗");
        // The first match wins, so a text with both 指定队友 and 指定位置 selects a friend. A text with
        // none of these words casts in place.
        CastType =
            Feature.Contains("指定队友") ? SkillCastType.SEL_FRIEND
            : Feature.Contains("所有队友") ? SkillCastType.SEL_ALL_FRIEND
            : Feature.Contains("指定敌人") ? SkillCastType.SEL_ENEMY
            : Feature.Contains("所有敌人") ? SkillCastType.SEL_ALL_ENEMY
            : Feature.Contains("指定位置") ? SkillCastType.ON_POINT
            : SkillCastType.IN_PLACE;
        // "谜题#2.5" gives 2.5; the invariant culture keeps the decimal point valid under any system
        // language.
        if (asset.FeatureList.FirstOrDefault(static word => word.Contains("谜题#")) is { } riddle)
            _ = float.TryParse(riddle.Split('#')[1], CultureInfo.InvariantCulture, out riddleTime);
    }

    protected override string HitFriendCmd => asset.HitFriendCmds;
    protected override string HitEnemyCmd => asset.HitEnemyCmds;

    protected override void ShowAim()
    {
        if (CastType != SkillCastType.IN_PLACE)
            base.ShowAim();
        else if (BindTeam.RoleList is [var first, ..])      // There is nothing to aim at.
            TryPlay(MakeCast() with { TargetRole = first, TargetPos = first.Transform.Position });
    }

    protected override void ExecutePreCastAction(in BattleCastContext cast) =>
        SkillCastHelper.AddCmdToExecuteList(_battle, cast, asset.PreCastCmds);

    protected override void DoExecute()
    {
        Begin();
        if (ExecuteCast.TargetRole is { } target)
            _battle.View.RoleShowStateText(target, ShowName);
        // The card is put away before its commands are handed over, so it isn't left waiting in
        // execution when they take effect.
        BindTeam.CardSystem.PutAway(this);
        SkillCastHelper.AddCmdToExecuteList(_battle, ExecuteCast, asset.CastCmds);
        if (riddleTime > 0)
            _battle.View.ShowRiddleTimer(BindTeam, riddleTime);
    }

    public override int AiThinking(out BattleCastContext castContext)
    {
        castContext = default;
        // Summons can't lead the aim: the first hero on the field lends its locked enemy or itself
        // as the target.
        if (State != CardState.OnHand || CDTimer > 0 || BindTeam.FightingRoleList.Find(static role => !role.Stat.IsSummon) is not { } first)
            return 0;
        castContext = MakeCast();
        switch (CastType)
        {
            case SkillCastType.SEL_ENEMY:
                castContext.TargetRole = first.AI.LockedEnemy;
                break;
            case SkillCastType.SEL_FRIEND:
                castContext.TargetRole = first;
                break;
            case SkillCastType.ON_POINT when first.AI.LockedEnemy is { } enemy:
                castContext.TargetPos = enemy.Transform.Position;
                break;
            case SkillCastType.ON_POINT:
                // A card that needs a point is given up before its rule is asked, so a rule can't
                // supply the missing point.
                return 0;
        }
        var score = CardAIHelper.CalcCardScore(this, _battle, ref castContext);
        // Tested after scoring because a rule may have found the target that the first hero
        // lacked. Without one, a positive score still becomes 0.
        return CastType is SkillCastType.SEL_ENEMY or SkillCastType.SEL_FRIEND && castContext.TargetRole is null ? 0 : score;
    }

    private BattleCastContext MakeCast() =>
        new() { CastSource = MakeCardSkill(), CastRole = BindTeam.CardSystem.VirtualCaster, CardLevel = Level };
}
