namespace QinglanValley;

/// <summary>A letter in the list.</summary>
public sealed class EmailItemUI : Component
{
    public Label m_TitleText = null!;
    public Label m_ItemText = null!;
    public Button m_ReadButton = null!;
    public Button m_GetButton = null!;

    /// <summary>The letter that it shows.</summary>
    public Email? m_Email;

    /// <summary>The colour of the button's text, while nobody has read the letter.</summary>
    public Color UnreadColor { get; set; } = Color.Yellow;

    /// <summary>The colour of the button's text once the letter is read.</summary>
    public Color ReadColor { get; set; } = Color.White;

    public void ShowEmail(Email email, Action<EmailItemUI> read, Action<EmailItemUI> collect)
    {
        m_Email = email;
        m_TitleText.Text = email.Title ?? "";
        m_GetButton.Owner.Active = !string.IsNullOrEmpty(email.Bonus) && email.DeliveryFlag == 0;
        m_ItemText.Text = string.Join('，', BonusHelper.ConvertToShowInfoList(email.Bonus).Select(reward => $"{reward.Name}x{reward.Count}"));
        m_ItemText.Owner.Active = m_ItemText.Text.Length > 0;
        m_ReadButton.Label!.Color = email.ReadFlag == 0 ? UnreadColor : ReadColor;
        m_ReadButton.Clicked = () => read(this);
        m_GetButton.Clicked = () => collect(this);
    }
}
