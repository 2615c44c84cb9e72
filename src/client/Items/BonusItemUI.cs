/*
 * Shows one BonusShowInfo on a prefab whose parts are wired through the public fields; binding
 * again overwrites what the last reward left.
 */
namespace QinglanValley;

/// <summary>A reward or a thing of the player's: its picture in a frame, with name and count.</summary>
public sealed class BonusItemUI : Component, ISelectableItem
{
    public Image m_Image = null!;
    public Label m_NameText = null!;
    public Label m_CountText = null!;
    public Image? m_FrameImage;
    public Image m_HighLight = null!;

    public void BindInstance(BonusShowInfo reward)
    {
        m_NameText.Text = reward.Name;
        m_CountText.Text = $"{reward.Count}";
        m_Image.Sprite = UIManager.LoadAsset<Sprite>(reward.IconPath);
        // Prefabs may come without a frame. Where there is one, Rare picks the file: 3 loads
        // frame_3.png.
        if (m_FrameImage is not null)
        {
            m_FrameImage.Owner.Active = true;
            m_FrameImage.Sprite = UIManager.LoadAsset<Sprite>($"Assets/BuildSource/UIResource/Common/ItemIcon/frame_{reward.Rare}.png");
        }
        // A reward without an action clears the handler of the one before.
        Get<Button>()!.Clicked = reward.OnClick;
    }

    public void SetSelect(bool isSelect) => m_HighLight.Owner.Active = isSelect;
    /// <summary>
    /// A hidden dot must be found too, or it could never be shown again.
    /// </summary>
    public void SetDot(bool isShow) => GetBelow<DotBinder>(includeInactive: true)?.IsShowDot(isShow);
}
