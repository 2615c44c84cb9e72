using System.Text;

namespace QinglanValley;

// A hero's values in words.
public sealed partial class RolePropertySubPanel
{
    /// <param name="showLevelUp">Writes beside each value what the next level makes of it.</param>
    public static string GetPropertyText(FinalHeroInstance roleInstance, bool showLevelUp)
    {
        var role = roleInstance;
        // What an orb adds to his level stays.
        var next = showLevelUp
            ? FinalHeroInstanceFactory.GenerateWithBeanAndLevel(role.HeroInstance.Key, role.Level + 1, [.. role.TriggerDict.Values])
            : null;
        var text = new StringBuilder();
        Line("生命", static hero => Text(hero.MaxHp), static hero => hero.MaxHp);
        Line("索敌", static hero => SearchMode(hero.HeroInstance.Key));
        Line("攻击", static hero => $"{Text(Attack(hero))} × {Text(hero.AtkCombo)}", static hero => hero.Dps, static hero => hero.AtkDamageRatio);
        Line("攻击间隔", static hero => Text(Interval(hero)), static hero => -hero.AtkDuration);
        Line("攻击范围", GetAtkRangeText);
        Line("移动速度", static hero => Text(MathF.Round(hero.MoveSpeed, 2)), static hero => hero.MoveSpeed);
        Line("暴击概率", static hero => Percent(hero.CriticalPRatio, 15), static hero => hero.CriticalPRatio);
        Line("暴击伤害", static hero => Percent(hero.CriticalDamageRatio, 150), static hero => hero.CriticalDamageRatio);
        Line("攻击伤害提升", static hero => Percent(hero.AttackDamageRatio), static hero => hero.AttackDamageRatio);
        Line("技能伤害提升", static hero => Percent(hero.SkillDamageRatio), static hero => hero.SkillDamageRatio);
        Line(showLevelUp ? "护盾" : "护盾增益增加", static hero => Percent(hero.ShieldRatio), static hero => hero.ShieldRatio);
        Line(showLevelUp ? "生命回复" : "治疗增益增加", static hero => Percent(hero.RecoverRatio), static hero => hero.RecoverRatio);
        if (showLevelUp)
        {
            Line("减伤", static hero => Percent(hero.AntiAtkDamageRatio), static hero => hero.AntiAtkDamageRatio);
            Line("减技能伤害", static hero => Percent(hero.AntiSkillDamageRatio), static hero => hero.AntiSkillDamageRatio);
        }
        else
        {
            Line("受到攻击伤害降低", static hero => Percent(hero.AntiAtkDamageRatio + hero.AntiDamageRatio));
            Line("受到技能伤害降低", static hero => Percent(hero.AntiSkillDamageRatio + hero.AntiDamageRatio));
        }
        return text.ToString();

        void Line(string name, Func<FinalHeroInstance, string> value, params ReadOnlySpan<Func<FinalHeroInstance, float>> merits)
        {
            text.Append(name).Append('：').Append(value(role));
            foreach (var merit in merits)
            {
                if (next is null || !(merit(next) > merit(role)))
                    continue;
                text.Append(" → <color=#33ff33>").Append(value(next)).Append("</color>");
                break;
            }
            text.Append('\n');
        }
    }

    public static string GetAtkRangeText(FinalHeroInstance roleInstance)
    {
        double range = roleInstance.AtkRange;
        var kind = range switch { >= 5 => "超远程", >= 3.5 => "远程", >= 1.5 => "中距离", _ => "近战" };
        return $"{Text(Math.Round(range * 100))}码({kind})";
    }

    private static string SearchMode(string key) => BattleAssetLoader.Get<RoleAsset>(key)?.GetSearchModeDesc() ?? "未知";

    private static float Attack(FinalHeroInstance role) => MathF.Round(role.AtkDamageRatio * role.Dps);

    private static float Interval(FinalHeroInstance role) => MathF.Round(role.AtkDuration + role.AtkBlock, 2);

    private static string Percent(float ratio, float more = 0) => Text(ratio * 100 + more) + "%";

    // As many digits as are true: 25 rather than 25.000002.

    private static string Text(float number) => number.ToString("G7", CultureInfo.InvariantCulture);
    private static string Text(double number) => number.ToString("G15", CultureInfo.InvariantCulture);
    private static string Text(int number) => number.ToString(CultureInfo.InvariantCulture);
}
