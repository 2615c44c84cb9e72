namespace QinglanValley;

/// <summary>An orb in a list, the place for one, or a kind of orb.</summary>
public sealed class SynchroOrbItemUI : Component, ISelectableItem
{
    public Label m_LevelText = null!;
    public Label m_StarText = null!;

    /// <summary>Whether the active formation has it; of a kind, how many the player has.</summary>
    public Label m_EquippedText = null!;

    public Label m_NullText = null!;
    public Button m_Button = null!;
    public Image m_Image = null!;
    public Image m_HighLight = null!;
    public Image m_Frame = null!;
    public SceneObject m_SelectObj = null!;

    private static GameData? Player => GameHostApiCtrl.Current?.Root;

    public void BindInstance(SynchroOrbInstance? data, Action? onClick)
    {
        PieceLooks.Plate(m_LevelText, data is null ? "" : $"+{data.Level}");
        PieceLooks.Plate(m_EquippedText, data is not null && data == Player?.GetEquippedSynchroOrb() ? "已装备" : "");
        m_StarText.Text = PieceLooks.Stars(data?.Star ?? 0);
        PieceLooks.Show(m_Image, m_Frame, data is null, data?.Data?.resourcepath, data?.Star);
        m_NullText.Owner.Active = data is null;
        m_Button.Clicked = onClick;
    }

    public void BindBean(SynchroOrbBean data, Action? onClick)
    {
        PieceLooks.Plate(m_LevelText, data.showname ?? "");
        PieceLooks.Plate(m_EquippedText, $"{Player?.SynchroOrbs.Count(orb => orb.BeanID == data.id) ?? 0}");
        m_StarText.Text = "";
        PieceLooks.Show(m_Image, m_Frame, isEmpty: false, data.resourcepath, star: null);
        m_NullText.Owner.Active = false;
        m_Button.Clicked = onClick;
    }

    /// <summary>Does what the player's click does.</summary>
    public void TriggerClickEvent() => m_Button.Click();

    public void SetHighlight(bool isChosen) => m_HighLight.Owner.Active = isChosen;

    /// <summary>Ticks it, for something that is done with several.</summary>
    public void SetSelect(bool isSelect) => m_SelectObj.Active = isSelect;

    public void SetDot(bool isShow) => GetBelow<DotBinder>(includeInactive: true)?.IsShowDot(isShow);
}
