namespace QinglanValley;

/// <summary>How much the player has of something, and a button that gets or explains it.</summary>
public sealed class StatusBarItem : Component
{
    public Image m_Icon = null!;
    public Label m_Text = null!;
    public Button m_Button = null!;

    private Action? unbind;

    /// <param name="icon">The name of a picture among the icons for these bars: "Money".</param>
    /// <param name="unbind">Ends what keeps the amount up to date.</param>
    public void Init(Action? clicked, string icon, Action? unbind = null)
    {
        m_Icon.Sprite = UIManager.LoadAsset<Sprite>($"Assets/BuildSource/UIResource/Common/StatusBarIcon/{icon}.png");
        m_Button.Clicked = clicked;
        this.unbind = unbind;
    }

    public void SetText(string text) => m_Text.Text = text;

    public void UnBind()
    {
        unbind?.Invoke();
        unbind = null;
    }
}
