/*
 * Writes a hero's sheet for a journey, where his values are raised by the player's level and by
 * gifts collected on the way. ShowRoguelikeRoleInfo builds the hero and fills the panel;
 * GetRoguelikePropertyText first reads the gifts into a table and then prints the values with what
 * was added to them. Gifts and items come from the journey's data, which is only read here.
 */
using System.Text;
using RV58.Roguelike;
using Scripts.GUI;

namespace QinglanValley;

// A hero as he is in a journey.
public sealed partial class RolePropertySubPanel
{
    public void ShowRoguelikeRoleInfo(string rolekey, int level, FakeRoguelikeRuntimeData logic)
    {
        var role = FinalHeroInstanceFactory.GenerateRogueLikeHero(rolekey, level, null);
        m_LevelText.Text = $"等级:{level}";
        Describe(role, GetRoguelikePropertyText(role, logic));
        // The rate is a percentage: 100 gives a factor of 2.
        var factor = PlayerUpgrade.GetPVERateByLevel(GameData.Level) / 100 + 1;
        // The scaled health and damage replace the entries in a copy, so the hero's own dictionary
        // stays as it was.
        ShowSkillInfo(rolekey, level, new Parameters(logic),
            new Dictionary<string, double>(role.ValueDict) { ["maxhp"] = factor * role.MaxHp, ["dps"] = factor * role.Dps });
    }

    /// <summary>His values, what the player's level makes of them, and what the journey added.</summary>
    public static string GetRoguelikePropertyText(FinalHeroInstance roleInstance, FakeRoguelikeRuntimeData logic)
    {
        var (role, key) = (roleInstance, roleInstance.HeroInstance.Key);
        var rate = PlayerUpgrade.GetPVERateByLevel(GameData.Level);
        var factor = rate / 100 + 1;
        var interval = role.AtkDuration + role.AtkBlock;
        // Souls grow with each such gift; of others only the newest counts.
        var souls = 1f;
        var gifts = new Dictionary<string, float>();
        foreach (var gift in logic.RoleCustomParameter.GetValueOrDefault(key) ?? [])
        {
            // A gift reads name#value, and further parts are ignored: atkspeed_p#0.25 raises the
            // speed by a quarter. One without a value or with an unreadable number is skipped.
            if (gift.Split('#') is not [var name, var text, ..] || !float.TryParse(text, CultureInfo.InvariantCulture, out var value))
                continue;
            gifts[name] = value;
            souls += name == "魂值转化效率" ? value : 0;
        }

        // Only the added part, after the factor: hp_p 0.25 and maxhp 50 on 1000 health with factor
        // 2 give 2 × (250 + 50) = 600.
        var hp = (int)MathF.Floor(factor * (Gift("hp_p") * role.MaxHp + Gift("maxhp")));
        // The steps multiply: two of them give 1.21 - 1 = 0.21 of the hit, and atkdmg_p is added
        // to that. Without gifts the term is 1 - 1 = 0.
        var attack = MathF.Round(factor * ((MathF.Pow(1.1f, Gift("PVE普通攻击提升")) - 1 + Gift("atkdmg_p")) * (role.Dps * role.AtkDamageRatio)));
        // The time saved, not the new interval. Speed works on the rate of hits: an interval of 2
        // with 0.25 more speed goes from 0.5 to 0.625, which is an interval of 1.6, so 0.4 is
        // saved.
        var faster = MathF.Round(interval - 1 / (1 / interval * (Gift("atkspeed_p") + 1)), 2);

        var sheet = new StringBuilder()
            .Append("青岚谷等级生效中\n角色生命和攻击力提升:").Append(Green(MathF.Round(rate))).Append("%\n\n")
            .Append("生命：").Append(Text(factor * role.MaxHp)).Append(" + ").Append(Green(hp)).Append('\n')
            .Append("索敌：").Append(SearchMode(key)).Append('\n')
            .Append("攻击：(").Append(Text(MathF.Round(role.AtkDamageRatio * role.Dps * factor))).Append(" + ").Append(Green(attack)).Append(") × ").Append(Text(role.AtkCombo)).Append('\n')
            .Append("攻击间隔：").Append(Text(Interval(role))).Append(" - ").Append(Green(faster)).Append('\n')
            .Append("攻击范围：").Append(GetAtkRangeText(role)).Append('\n')
            .Append("移动速度：").Append(Text(MathF.Round(role.MoveSpeed, 2))).Append('\n')
            .Append("暴击概率：").Append(Text(role.CriticalPRatio * 100 + 15)).Append(" + ").Append(Green(Gift("criticalp_p") * 100)).Append("%\n")
            .Append("暴击伤害：").Append(Text(role.CriticalDamageRatio * 100 + 150)).Append(" + ").Append(Green(Gift("criticald_p") * 100)).Append("%\n");
        Share("技能伤害提升", role.SkillDamageRatio, "skilldmg_p");
        Share("受到的伤害降低", role.AntiDamageRatio, "anti_alldmg_p");
        Share("护盾增益增加", role.ShieldRatio, "shield_p");
        Share("治疗增益增加", role.RecoverRatio, "recover_p");
        if (souls > 1)
            sheet.Append("魂值转化效率：").Append(Green(souls * 100)).Append("%\n");
        sheet.Append('\n');
        foreach (var item in logic.Items)
        {
            if (item.GetBindCard() == key && item.GetBean() is { } row && row.tag?.Contains("role_property", StringComparison.Ordinal) == true)
                sheet.Append(row.name).Append(':').Append(RoguelikeItemInstanceHelper.GetDesc(item)).Append('\n');
        }
        return sheet.ToString();

        // A missing gift counts as 0, which makes its bonus vanish in the formulas above.
        float Gift(string name) => gifts.GetValueOrDefault(name);

        // Only few have these at all.
        void Share(string line, float own, string gift)
        {
            // Without a gift even the hero's own ratio isn't printed.
            if (Gift(gift) > 0)
                sheet.Append(line).Append('：').Append(Text(own * 100)).Append(" + ").Append(Green(Gift(gift) * 100)).Append("%\n");
        }

        static string Green(float number) => $"<color=#33ff33>{Text(number)}</color>";
    }

    private sealed record Parameters(FakeRoguelikeRuntimeData Journey) : IRoleCustomParameters
    {
        public IReadOnlyDictionary<string, List<string>> RoleCustomParameter => Journey.RoleCustomParameter;
    }
}
