namespace QinglanValley;

/// <summary>A piece of equipment or an orb in a list, or the place for one.</summary>
public abstract class PieceItemUI : Component, ISelectableItem
{
    /// <summary>The picture of something whose row is gone.</summary>
    private const string Broken = "broken";

    public Label m_LevelText = null!;
    public Label m_StarText = null!;
    public Label m_NullText = null!;
    public Button m_Button = null!;
    public Image m_Image = null!;
    public Image m_HighLight = null!;
    public Image m_Frame = null!;
    public SceneObject m_SelectObj = null!;

    /// <summary>Marks the piece whose details are shown.</summary>
    public void SetHighlight(bool isChosen) => m_HighLight.Owner.Active = isChosen;

    /// <summary>Ticks it, for something that is done with several.</summary>
    public void SetSelect(bool isSelect) => m_SelectObj.Active = isSelect;

    public void SetDot(bool isShow) => GetBelow<DotBinder>(includeInactive: true)?.IsShowDot(isShow);

    /// <param name="picture">Its name among the items.</param>
    /// <param name="star">Chooses the frame; a kind has neither.</param>
    protected void Show(string level, bool isEmpty, string? picture, int? star, Action? onClick)
    {
        Plate(m_LevelText, level);
        m_StarText.Text = new('★', star ?? 0);
        m_NullText.Owner.Active = isEmpty;
        m_Image.Owner.Active = !isEmpty;
        m_Image.Sprite = isEmpty ? null : World.Current.Assets.Get<Sprite>($"Assets/BuildSource/Icons_Items/{picture ?? Broken}.png");
        m_Frame.Owner.Active = star is not null;
        m_Frame.Sprite = star is { } stars ? Rarity.FrameOf(stars) : null;
        m_Button.Clicked = onClick;
    }

    /// <summary>Writes on the plate that holds a text. Without a text the plate is gone.</summary>
    protected static void Plate(Label label, string text)
    {
        label.Text = text;
        label.Transform.Parent!.Owner.Active = text.Length > 0;
    }
}
