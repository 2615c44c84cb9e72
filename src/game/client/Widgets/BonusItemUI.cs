using RV58.Server.Shared;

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
        ShowPicture(World.Current.Assets.Get<Sprite>(reward.IconPath), isCard: reward.Type == BonusType.Card);
        if (m_FrameImage is not null)
        {
            m_FrameImage.Owner.Active = true;
            m_FrameImage.Sprite = Rarity.FrameOf(reward.Rare);
        }
        Get<Button>()!.Clicked = reward.OnClick;
    }

    /// <summary>Things lie in the frame, pictures of cards fill it.</summary>
    public void ShowPicture(Sprite? picture, bool isCard)
    {
        const float Frame = 10, Thing = 0.67f;
        m_Image.Sprite = isCard && picture is not null ? CardCovers.Square(picture) : picture;
        m_Image.Rect.Size = isCard ? Rect.Size - new Vector2(2 * Frame, 2 * Frame) : Rect.Size * Thing;
    }

    public void SetSelect(bool isSelect) => m_HighLight.Owner.Active = isSelect;
    public void SetDot(bool isShow) => GetBelow<DotBinder>(includeInactive: true)?.IsShowDot(isShow);
}

/// <summary>A thing in a list that can be chosen and have a red dot.</summary>
public interface ISelectableItem
{
    void SetSelect(bool isSelect);
    void SetDot(bool isShow);
}
