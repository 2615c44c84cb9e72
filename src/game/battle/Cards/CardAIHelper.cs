/*
 * Turns a card into a whole number that says how much a team without a player wants to play it.
 * For ultimates and skill cards, the config row found by card key names a template that gives a
 * first score, and a rule for that key may then replace the score and the aim. Entry cards use
 * neither row nor rule; they are judged by the field's free places and by health. The cast context
 * is passed by reference, so the aim chosen here goes back to the card's AiThinking together with
 * the score.
 */
namespace K7.BattleSystem;

/// <summary>What a card is worth to a team without a player. Some cards have rules of their own, which may change the aim.</summary>
public static partial class CardAIHelper
{
    /// <summary>
    /// The score passed in comes from the template; the value returned replaces it. A rule that
    /// leaves cast alone keeps the aim its caller prepared.
    /// </summary>
    private delegate int Rule<TCard>(TCard card, BattleInstance battle, ref BattleCastContext cast, int score);

    /// <summary>
    /// The worth of a fully healthy role for an empty place; half of it is the least such an entry
    /// gets.
    /// </summary>
    private const int AloneScore = 200;

    public static int CalcCardScore(AoyiCardInstance card, BattleInstance battle, ref BattleCastContext castContext)
    {
        var (key, row) = Row(card);
        // A template other than the default can only come from an existing row, which is why row!
        // holds in the buff case. The area case must cope without a row and then weighs each enemy
        // in range with 10. An unknown template scores 0 here, but 10 for a skill card.
        var score = Template(row) switch
        {
            "Aoe_Inplace" => Round((row?.DamageWeight ?? 10) * battle.RoleHelper.GetFightingEnemiesWithinRange(card.BindRole!, card.BindSkill!.CoverSize)),
            "Buff_Inplace" => Round(row!.BuffWeight),
            _ => 0,
        };
        return ultimates.TryGetValue(key, out var rule) ? rule(card, battle, ref castContext, score) : score;
    }

    public static int CalcCardScore(FuncCardInstance card, BattleInstance battle, ref BattleCastContext castContext)
    {
        var (key, row) = Row(card);
        // The template may carry a radius after '#': "Aoe_Inplace#3" counts enemies within 3,
        // plain "Aoe_Inplace" within 1.
        var parts = Template(row).Split('#');
        var reach = parts is [_, var distance, ..] ? BattleNumbers.Float(distance) : 1;
        var team = card.BindTeam;
        // Enemies are counted around the TargetPos that the caller brought, before a rule can move
        // the aim.
        var score = parts[0] switch
        {
            "Aoe_Inplace" => Round((row?.DamageWeight ?? 10)
                * battle.RoleHelper.GetFightingEnemiesWithinRangePoint(team.CardSystem.VirtualCaster, castContext.TargetPos, reach)),
            "Buff_All" => team.FightingHeroCount * Round(row!.BuffWeight),
            "Buff_One" => Round(row!.BuffWeight),
            _ => 10,
        };
        return skills.TryGetValue(key, out var rule) || others.TryGetValue(key, out rule) ? rule(card, battle, ref castContext, score) : score;
    }

    /// <summary>An empty place is filled. On a full field, somebody healthy takes the place of the one who is worst off.</summary>
    public static int CalcCardScore(RoleSubCardInstance card, BattleInstance battle, ref BattleCastContext castContext)
    {
        var team = card.BindTeam;
        var health = card.BindRole!.Stat.HpShare;
        var limit = battle.ConfigAsset.SubRoleLimit;
        if (team.FightingHeroCount > limit)
            return 0;
        // Health 0.8 scores 160; health 0.3 would score 60 and is lifted to 100, so even a wounded
        // role is worth sending in.
        if (team.FightingHeroCount < limit)
        {
            castContext.TargetPos = team.BasePos + new Vector2(Draw(-1, 1), Draw(-3, 3));
            return Math.Max(Round(health * AloneScore), AloneScore / 2);
        }
        // The one to replace must be at half health or less and at least 0.2 below the newcomer. A
        // newcomer at 0.9 may replace somebody at 0.5 and scores 27; one at 0.6 may not.
        var worst = Heroes(team).Where(role => role.Stat.HpShare <= 0.5f && role.Stat.HpShare - health <= -0.2f).MinBy(static role => role.Stat.HpShare);
        if (worst is null)
            return 0;
        // The entry card sends off the teammate nearest to its aim, so aiming at this role's
        // position is what selects it.
        castContext.TargetPos = worst.Transform.Position;
        return Round(health * 30);

        float Draw(double a, double b) => (float)BattleTools.GetRandom(a, b, battle.Random);
    }

    /// <summary>
    /// A rule can veto its card with 0: mingjin does so unless somebody on the bench has more than
    /// 60% health, however badly hurt the fighters are.
    /// </summary>
    private static readonly Dictionary<string, Rule<FuncCardInstance>> skills = new()
    {
        ["huichun"] = static (card, _, ref cast, score) => Aim(ref cast, Weakest(card.BindTeam, below: 0.75f), score),
        ["huxin"] = AimAtWeakest,
        ["jifeng"] = AimAtStrongest,
        ["fudi"] = static (card, battle, ref cast, score) =>
            Aim(ref cast, battle.RoleHelper.GetFightingEnemies(card.BindTeam.Id).MaxBy(static role => role.Attr.DPS), score),
        ["zhanjiang"] = static (card, battle, ref cast, score) =>
            Aim(ref cast, battle.RoleHelper.GetFightingEnemies(card.BindTeam.Id).Where(static role => !role.Stat.IsSummon).MinBy(static role => role.Stat.HpShare), score),
        // Who is badly hurt makes room for somebody healthy.
        ["mingjin"] = static (card, _, ref cast, score) =>
            card.BindTeam.RoleList.Exists(static role => role.Stat is { IsOnBench: true, HpShare: > 0.6f }) ? Aim(ref cast, Weakest(card.BindTeam, below: 0.45f), score) : 0,
    };

    private static int AimAtWeakest(FuncCardInstance card, BattleInstance battle, ref BattleCastContext cast, int score) =>
        Aim(ref cast, Weakest(card.BindTeam), score);

    private static int AimAtStrongest(FuncCardInstance card, BattleInstance battle, ref BattleCastContext cast, int score) =>
        Aim(ref cast, Strongest(card.BindTeam), score);

    /// <summary>
    /// Scores by the health that is missing, not by the template, so the card gains worth as the
    /// weakest hero sinks.
    /// </summary>
    private static int HealWeakest(FuncCardInstance card, BattleInstance battle, ref BattleCastContext cast, int score) =>
        Aim(ref cast, Weakest(card.BindTeam), Missing(Weakest(card.BindTeam)));

    /// <summary>Without a target the card stays in the hand.</summary>
    private static int Aim(ref BattleCastContext cast, BattleRoleInstance? target, int score)
    {
        // The cast keeps its former target here; only the 0 tells the caller not to play.
        if (target is null)
            return 0;
        cast.TargetRole = target;
        return score;
    }

    /// <summary>
    /// Sets the position only and leaves TargetRole alone. The score passes through unchanged,
    /// whatever spot is found.
    /// </summary>
    private static int Safely(
        BattleInstance battle, ref BattleCastContext cast, BattleRoleInstance role, Vector2 origin, float radius, int score)
    {
        cast.TargetPos = BattleConvertor.GetSaferPos(battle, role, origin, radius, 0, 0);
        return score;
    }

    private static IEnumerable<BattleRoleInstance> Heroes(BattleTeamInstance team) => team.FightingRoleList.Where(static role => !role.Stat.IsSummon);

    /// <summary>
    /// The limit is exclusive, and without one each hero qualifies. Null when no hero passes, which
    /// Aim and Missing both turn into 0.
    /// </summary>
    private static BattleRoleInstance? Weakest(BattleTeamInstance team, float below = float.PositiveInfinity) =>
        Heroes(team).Where(role => role.Stat.HpShare < below).MinBy(static role => role.Stat.HpShare);

    private static BattleRoleInstance? Strongest(BattleTeamInstance team) => Heroes(team).MaxBy(static role => role.Attr.DPS);

    /// <summary>
    /// One point for each full hundred of missing health: 1250 missing gives 12, and less than 100
    /// gives 0.
    /// </summary>
    private static int Missing(BattleRoleInstance? role) => role is null ? 0 : (int)MathF.Floor((role.Attr.MaxHp - role.Stat.Hp) * 0.01f);

    /// <summary>The copies for journeys think like their originals.</summary>
    private static (string Key, BattleCardAIScoreBean? Row) Row(BattleCardInstanceBase card)
    {
        // A card with the key "PVEhuxin" thus finds the row and the rule of "huxin".
        var key = card.CardKey.Replace("PVE", "");
        return (key, ConfigTable.Get<BattleCardAIScoreBean>(key));
    }

    private static string Template(BattleCardAIScoreBean? row) => row?.CalcTemplate is { Length: > 0 } template ? template : "Aoe_Inplace";

    /// <summary>
    /// Halves go to the even neighbour, as Math.Round does by default: 2.5 becomes 2 and 3.5
    /// becomes 4.
    /// </summary>
    private static int Round(float number) => (int)Math.Round(number);
}
