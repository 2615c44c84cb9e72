using Scripts.GUI;

namespace QinglanValley;

/// <summary>What a hero is able to do, and the way to his next level.</summary>
public sealed partial class RolePropertySubPanel : UIWindowWidget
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

    private GamecardInstance? _currentCardInstance;
    private FinalHeroInstance? _currentRoleInstance;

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
}
