namespace QinglanValley;

/// <summary>A piece of equipment in a list, or the place for one.</summary>
public sealed class EquipmentItemUI : Component, ISelectableItem
{
    public Label m_LevelText = null!;
    public Label m_StarText = null!;
    public Label m_EquippedHeroText = null!;
    public Button m_Button = null!;
    public Image m_Image = null!;
    public Image m_HighLight = null!;
    public Image m_Frame = null!;
    public SceneObject m_SelectObj = null!;
    public Label m_NullText = null!;

    /// <summary>What it showed last; an empty place keeps it.</summary>
    [NotAuthored]
    public EquipmentInstance? Data { get; private set; }

    /// <param name="heroInstance">Who wears it: his name stands on it.</param>
    public void BindInstance(EquipmentInstance? data, Action? onClick, HeroInstance? heroInstance = null)
    {
        Data = data ?? Data;
        PieceLooks.Plate(m_LevelText, data is null ? "" : $"{data.Level}");
        PieceLooks.Plate(m_EquippedHeroText, data is { IsEquipped: true } ? heroInstance?.showname ?? "" : "");
        m_StarText.Text = PieceLooks.Stars(data?.Star ?? 0);
        PieceLooks.Show(m_Image, m_Frame, data is null, data?.Data?.resourcepath, data?.Star);
        m_NullText.Owner.Active = data is null;
        m_Button.Clicked = onClick;
    }

    /// <summary>Marks the piece whose details are shown.</summary>
    public void SetStatus(bool isChosen) => m_HighLight.Owner.Active = isChosen;

    /// <summary>Ticks it, for something that is done with several.</summary>
    public void SetSelect(bool isSelect) => m_SelectObj.Active = isSelect;

    public void SetDot(bool isShow) => GetBelow<DotBinder>(includeInactive: true)?.IsShowDot(isShow);
}
