using Scripts.GUI;

namespace QinglanValley;

/// <summary>What a skill card does, and the way to its next level.</summary>
public sealed class SkillSubPanel : UIWindowWidget
{
    public Image m_NameBg = null!;
    public Label m_NameText = null!;
    public Label m_LevelText = null!;
    public Label? m_LevelUpNeedText;
    public Label m_PropertyText = null!;
    public Image m_SkillIcon = null!;
    public Button? m_LevelUpButton;

    /// <summary>Rage that it takes.</summary>
    public Label m_CostText = null!;

    private GamecardInstance? _currentCardInstance;

    private static GameData GameData => GameHostApiCtrl.Current!.Root!;

    protected override void OnSpawn() => m_LevelUpButton?.Clicked = OnClickLevelUp;

    public void ShowSkillInfo(SkillInstance skillInstance)
    {
        var (key, level) = (skillInstance.Key, skillInstance.Level);
        var card = _currentCardInstance = GameData.GetGameCardByKey(key);
        var next = NextLevel.Of(GameData, card, level);
        var bonus = GameData.GetEquippedSynchroOrbAmplifyCardLevel(key);
        m_LevelText.Text = bonus < 1 ? $"等级 {level}/15" : $"等级 {level}+{bonus}/15";
        m_LevelUpNeedText?.Text = NextLevel.Describe(next);
        ShowName(skillInstance.showname, card?.quality);

        if (BattleAssetLoader.Get<CardAsset>(key) is not { } asset)
        {
            EngineConsole.Error("SkillAsset is null, key: " + key);
            return;
        }
        m_SkillIcon.Sprite = CardCovers.Skill(key);
        ShowProperty(level, asset, next is { HasCards: true, HasMoney: true });
        NextLevel.ShowPrice(m_LevelUpButton, next, $"{next?.Money}");
    }

    /// <summary>A card as it is in the running journey.</summary>
    public void ShowRoguelikeSkillInfo(string skill, int level)
    {
        if (BattleAssetLoader.Get<CardAsset>(skill) is not { } asset)
        {
            EngineConsole.Error("SkillAsset is null, key: " + skill);
            return;
        }
        ShowName(asset.Name, "R");
        m_LevelText.Text = $"等级 {level}/30";
        m_SkillIcon.Sprite = CardCovers.Skill(skill);
        ShowProperty(level, asset, canLevelUp: false);
    }

    public void ShowProperty(int level, CardAsset skillAsset, bool canLevelUp)
    {
        var text = BattleViewConvertor.ConvertSkillRuntimeVarWithCalculate(level, skillAsset.Desc);
        if (canLevelUp)
            text = BattleViewConvertor.CompareAndMarkDifference(text, BattleViewConvertor.ConvertSkillRuntimeVarWithCalculate(level + 1, skillAsset.Desc));
        m_LevelUpButton?.Interactable = canLevelUp;
        m_PropertyText.Text = string.Create(CultureInfo.InvariantCulture, $"耗怒：{skillAsset.Cost}\nCD：{skillAsset.CD:G7}秒\n{text}");
        m_PropertyText.Transform.BeginAtTop();
        m_CostText.Text = $"{skillAsset.Cost}";
    }

    public void OnClickLevelUp()
    {
        if (_currentCardInstance is { } card)
            CardLevelUp.Ask(card, ClientEventID.OnSkillLevelUp).CatchAndLog();
    }

    private void ShowName(string? name, string? quality)
    {
        m_NameText.Text = name ?? "";
        m_NameBg.Color = Rarity.ColorOf(quality).WithAlpha(m_NameBg.Color.a);
    }
}
