using System.Text;
using RV58.Roguelike;
using Scripts.GUI;

namespace QinglanValley;

/// <summary>What a hero is able to do, and the way to his next level.</summary>
public sealed class RolePropertySubPanel : UIWindowWidget
{
    private const string NoUltimate = "空奥义", NoTalent = "空天赋", DefaultIcon = "齿轮";

    private static readonly Color ink = Color.Parse("#241D22");

    public Label m_LevelText = null!;
    public Label? m_LevelUpNeedText;
    public StatSheet m_PropertyText = null!;

    /// <summary>Rage that it takes to bring him into a battle.</summary>
    public Label m_SubSkillCostText = null!;
    public Button? m_LevelUpButton;

    /// <summary>Attack, ultimate, talent, and what he casts by himself.</summary>
    public Button[] m_SkillButtons = null!;

    /// <summary>Ultimate, attack, talent, and what he casts by himself.</summary>
    public Label[] m_SkillNames = null!;

    public SceneObject? m_SkillItemList;

    private GamecardInstance? _currentCardInstance;
    private FinalHeroInstance? _currentRoleInstance;

    /// <summary>The hero's own colour, in which the discs of his skills are painted.</summary>
    [NotAuthored]
    public Color Accent
    {
        set
        {
            foreach (var button in m_SkillButtons)
            {
                button.Owner.Find("Disc")?.Get<Image>()?.Color = Color.Lerp(value, ink, 0.7f);
                button.Owner.Find("Rim")?.Get<Image>()?.Color = Color.Lerp(value, Color.White, 0.5f);
            }
        }
    }

    private static GameData GameData => GameHostApiCtrl.Current!.Root!;

    protected override void OnSpawn() => m_LevelUpButton?.Clicked = OnClickLevelUp;

    public void ShowRoleInfo(FinalHeroInstance roleInstance)
    {
        var hero = roleInstance.HeroInstance;
        var card = _currentCardInstance = GameData.GetGameCardByKey(hero.Key);
        var next = NextLevel.Of(GameData, card, hero.Level);
        m_LevelText.Text = $"等级:{roleInstance.LevelShowStr}/15";
        m_LevelUpNeedText?.Text = NextLevel.Describe(next);
        Describe(roleInstance, GetPropertyText(roleInstance, next is { HasCards: true, HasMoney: true }));
        ShowSkillInfo(hero.Key, roleInstance.Level, null, roleInstance.ValueDict);
        NextLevel.ShowPrice(m_LevelUpButton, next, $"<color={(next is { HasMoney: true } ? "#33ff33" : "red")}>{next?.Money}</color>");
    }

    /// <summary>Shows the same hero as he is now.</summary>
    public void Refresh()
    {
        if (_currentRoleInstance is { } shown)
            ShowRoleInfo(FinalHeroInstanceFactory.Generate(GameData, shown.HeroInstance, 0));
    }

    public void OnClickLevelUp()
    {
        if (_currentCardInstance is { } card)
            CardLevelUp.Ask(card, ClientEventID.OnRoleLevelUp).CatchAndLog();
    }

    /// <param name="logic">The journey that is under way, when he is shown as he is there.</param>
    /// <param name="stats">What is written beside his skills, so that their texts say the same.</param>
    public void ShowSkillInfo(string roleKey, int level, IRoleCustomParameters? logic, IReadOnlyDictionary<string, double>? stats = null)
    {
        if (BattleAssetLoader.Get<RoleAsset>(roleKey) is not { } role || !BattleAssetLoader.Has<RoleModelAsset>(role.Model))
            return;
        var ultimate = Skill(role.Aoyi.FirstOrDefault() ?? NoUltimate);
        var talent = BattleAssetLoader.Get<TalentAsset>(role.Talents.Length > 0 ? role.Talents : NoTalent);
        ShowAbility(0, 1, Skill(role.AttackSkills.FirstOrDefault()));
        ShowAbility(1, 0, ultimate);
        ShowAbility(2, 2, talent is null ? null : (talent.Name, talent.Icon, talent.Desc, ""));
        ShowAbility(3, 3, Skill(role.AutoSkills.FirstOrDefault()));
        m_SkillButtons[1].Owner.Find("CircleText/Text")?.Get<Label>()?.Text = ConvertRogueLikeVar(ultimate?.Cost, roleKey, level, logic);

        void ShowAbility(int button, int name, (string Name, string Icon, string Desc, string Cost)? ability)
        {
            // Somebody without such a skill must not seem to have the one of the hero before him.
            m_SkillButtons[button].Owner.Active = m_SkillNames[name].Owner.Active = ability is not null;
            if (ability is not { } shown)
                return;
            m_SkillNames[name].Text = shown.Name;
            m_SkillButtons[button].Owner.Find("icon")?.Get<Image>()?.Sprite =
                World.Current.Assets.Get<Sprite>($"Assets/BuildSource/Icons/{(shown.Icon.Length > 0 ? shown.Icon : DefaultIcon)}.png");
            m_SkillButtons[button].Clicked = () => PopInfo(shown.Name, ConvertRogueLikeVar(shown.Desc, roleKey, level, logic, stats));
        }
    }

    public static string ConvertRogueLikeVar(string? str, string roleKey, int level, IRoleCustomParameters? logic, IReadOnlyDictionary<string, double>? stats = null) =>
        BattleViewConvertor.ConvertRuntimeVarWithCalculate(roleKey, "", level, str, logic, stats);

    public static string ConvertVar(string? str, string roleKey, int level) => ConvertRogueLikeVar(str, roleKey, level, null);

    public static void PopInfo(string title, string desc) => UITools.ShowHintMessage(title, desc);

    private void Describe(FinalHeroInstance role, string properties)
    {
        _currentRoleInstance = role;
        m_SubSkillCostText.Text = ConfigTable.Get<BattleRoleBean>(role.HeroInstance.Key)?.SubCost ?? "";
        m_PropertyText.Text = properties;
    }

    private static (string Name, string Icon, string Desc, string Cost)? Skill(string? key) =>
        BattleAssetLoader.Get<SkillAsset>(key) is { } skill ? (skill.Name, skill.Icon, skill.Desc, skill.NuqiCost) : null;

    // A hero as he is in a journey.

    public void ShowRoguelikeRoleInfo(string rolekey, int level, FakeRoguelikeRuntimeData logic)
    {
        var role = FinalHeroInstanceFactory.GenerateRogueLikeHero(rolekey, level, null);
        m_LevelText.Text = $"等级:{level}";
        Describe(role, GetRoguelikePropertyText(role, logic));
        var factor = PlayerUpgrade.GetPVERateByLevel(GameData.Level) / 100 + 1;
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
            if (gift.Split('#') is not [var name, var text, ..] || !float.TryParse(text, CultureInfo.InvariantCulture, out var value))
                continue;
            gifts[name] = value;
            souls += name == "魂值转化效率" ? value : 0;
        }

        var hp = (int)MathF.Floor(factor * (Gift("hp_p") * role.MaxHp + Gift("maxhp")));
        var attack = MathF.Round(factor * ((MathF.Pow(1.1f, Gift("PVE普通攻击提升")) - 1 + Gift("atkdmg_p")) * (role.Dps * role.AtkDamageRatio)));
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

        float Gift(string name) => gifts.GetValueOrDefault(name);

        // Only few have these at all.
        void Share(string line, float own, string gift)
        {
            if (Gift(gift) > 0)
                sheet.Append(line).Append('：').Append(Text(own * 100)).Append(" + ").Append(Green(Gift(gift) * 100)).Append("%\n");
        }

        static string Green(float number) => $"<color=#33ff33>{Text(number)}</color>";
    }

    private sealed record Parameters(FakeRoguelikeRuntimeData Journey) : IRoleCustomParameters
    {
        public IReadOnlyDictionary<string, List<string>> RoleCustomParameter => Journey.RoleCustomParameter;
    }

    // A hero's values in words.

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
