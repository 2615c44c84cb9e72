namespace QinglanValley;

/// <summary>The place for a hero's talents. It looks as its template says, whoever is shown.</summary>
public sealed class RoleTalentSubPanel : UIWindowWidget
{
    public Label m_NameText = null!;
    public Label m_LevelText = null!;
    public Label m_LevelUpNeedText = null!;
    public Label m_PropertyText = null!;
    public Label m_DescText = null!;
    public Button m_LevelUpButton = null!;

    public void ShowRoleInfo(FinalHeroInstance roleInstance) { }
}
