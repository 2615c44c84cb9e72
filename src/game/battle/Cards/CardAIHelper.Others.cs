/*
 * Holds score rules for particular ultimates and skill cards, which CardAIHelper.CalcCardScore
 * looks up by card key. A rule receives the score that the card's template gave, may set the
 * target in the cast, and returns the score that counts. For skill cards the table others is
 * searched after skills, so a key found in skills never reaches it.
 */
namespace K7.BattleSystem;

// Rules for cards that aren't in content/, but that somebody may bring.
public static partial class CardAIHelper
{
    /// <summary>
    /// These rules ignore the template's score and return their own: 葛三川_来一剂猛药 gives 10 for each
    /// teammate below 80% health, so three make 30. 霍山远_盾牌震击 puts the caster in front of the heroes
    /// in reach, so there is somebody to aim at even when nobody is near, and at equal Hp the
    /// caster wins because MinBy keeps the first.
    /// </summary>
    private static readonly Dictionary<string, Rule<AoyiCardInstance>> ultimates = new()
    {
        ["葛三川_来一剂猛药"] = static (card, battle, ref _, _) =>
            10 * battle.RoleHelper.GetTeammates(card.BindTeam.Id).Count(static role => role.Stat.HpShare < 0.8f),
        ["青砚_玉阙飞矢"] = static (card, battle, ref cast, _) => Safely(battle, ref cast, card.BindRole!, card.BindRole!.Transform.Position, card.BindSkill!.CastSize, 30),
        ["岑弓_游龙身法"] = static (card, battle, ref cast, _) =>
        {
            // Without a locked enemy the aim is a safer spot near the role itself; the score is 50
            // either way.
            if (card.BindRole!.AI.LockedEnemy is not { } enemy)
                return Safely(battle, ref cast, card.BindRole, card.BindRole.Transform.Position, card.BindSkill!.CastSize, 50);
            cast.TargetPos = enemy.Transform.Position;
            return 50;
        },
        ["石九_火鼠出击"] = static (card, battle, ref cast, _) =>
            card.BindRole!.AI.LockedEnemy is { } enemy ? Safely(battle, ref cast, card.BindRole, enemy.Transform.Position, 1.5f, 30) : 0,
        ["苔雪_疾风六扫"] = static (_, _, ref _, _) => 30,
        ["伥怪_BOSS1_蓄力刀斩"] = static (_, _, ref _, _) => 500,
        ["伥怪_BOSS1_召唤小弟"] = static (_, _, ref _, _) => 999,
        ["桐霜_天鹤斩"] = static (card, battle, ref cast, _) => battle.BattleTime < 10 ? 0 : Aim(
            ref cast,
            battle.RoleHelper.GetFightingEnemies(card.BindTeam.Id)
                .Where(role => !role.Stat.IsSummon && role.Transform.DistanceTo(card.BindRole!.Transform.Position) <= card.BindSkill!.CastSize)
                .MinBy(static role => role.Stat.Hp),
            50),
        ["霍山远_盾牌震击"] = static (card, _, ref cast, _) => Aim(
            ref cast,
            Heroes(card.BindTeam)
                .Where(role => role.Transform.DistanceTo(card.BindRole!.Transform.Position) <= card.BindSkill!.CastSize)
                .Prepend(card.BindRole!)
                .MinBy(static role => role.Stat.Hp),
            50),
        ["钱公子_火炮"] = static (card, battle, ref _, _) => 10 * battle.RoleHelper.GetFightingEnemies(card.BindTeam.Id).Count,
    };

    /// <summary>
    /// 韬光养晦 counts summons when it picks its case, but Weakest skips them. With two or more on the
    /// field it scores a hundredth of the weakest hero's missing health.
    /// </summary>
    private static readonly Dictionary<string, Rule<FuncCardInstance>> others = new()
    {
        ["投枪"] = static (card, battle, ref cast, _) =>
            Aim(ref cast, battle.RoleHelper.GetFightingEnemies(card.BindTeam.Id).MinBy(static role => role.Stat.Hp), 50),
        ["月涤术"] = static (card, battle, ref cast, _) =>
            Aim(ref cast, battle.RoleHelper.GetFightingEnemies(card.BindTeam.Id).MaxBy(static role => role.Buff.Count(BUFF_TYPE.BUFF)), 50),
        ["龙虎心诀"] = static (card, _, ref cast, score) => Aim(ref cast, Heroes(card.BindTeam).MaxBy(static role => role.Stat.HpShare), score),
        ["混元气劲"] = AimAtWeakest,
        ["梯云纵身法"] = AimAtWeakest,
        ["大藏心诀"] = HealWeakest,
        ["吐纳法"] = HealWeakest,
        ["韬光养晦"] = static (card, _, ref _, _) => card.BindTeam.FightingRoleList.Count switch
        {
            0 => 0,
            1 => 5,
            _ => Missing(Weakest(card.BindTeam)),
        },
        ["白驹心诀"] = AimAtStrongest,
        ["风雷法"] = AimAtStrongest,
        ["无言剑诀"] = AimAtStrongest,
        ["振奋心诀"] = AimAtStrongest,
        ["幻影步法"] = static (card, battle, ref cast, _) =>
            battle.BattleTime < 10 ? 0 : Aim(ref cast, Strongest(card.BindTeam), 2 * (Strongest(card.BindTeam)?.Attr.DPS ?? 0)),
        ["清心诀"] = static (card, _, ref cast, score) => Aim(
            ref cast,
            Heroes(card.BindTeam).Where(static role => role.Buff.Count(BUFF_TYPE.DEBUFF) > 0).MaxBy(static role => role.Buff.Count(BUFF_TYPE.DEBUFF)),
            score),
        ["思维奔逸"] = static (card, _, ref _, _) =>
        {
            // The card doesn't count itself, as AiThinking gives up before scoring while the
            // card's own CDTimer runs.
            var cooling = card.BindTeam.CardSystem.CardPool.Count(static other => other.CDTimer > 0);
            // Climbs steeply with the cards cooling down: none gives 5, one 5 * 1.45 = 7, two 5 *
            // 1.7 * 1.7 = 14, three 37.
            return (int)Math.Floor(5 * Math.Pow(1.2f + 0.25f * cooling, cooling));
        },
    };
}
