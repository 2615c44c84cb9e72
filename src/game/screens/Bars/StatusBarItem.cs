namespace QinglanValley;

/// <summary>How much the player has of something, and a button that gets or explains it.</summary>
public sealed class StatusBarItem : Component
{
    public Image m_Icon = null!;
    public Label m_Text = null!;
    public Button m_Button = null!;

    /// <summary>The sign that a click gets more.</summary>
    public SceneObject Add { get; set; } = null!;

    private Action? m_UnBindAction;

    /// <param name="clicked">What a click does.</param>
    /// <param name="icon">The name of a picture among the icons for these bars: "Money".</param>
    /// <param name="unbind">Ends what keeps the amount up to date.</param>
    public void Init(Action? clicked, string icon, Action? unbind = null)
    {
        m_Icon.Sprite = World.Current.Assets.Get<Sprite>($"Assets/BuildSource/UIResource/Common/StatusBarIcon/{icon}.png");
        m_Button.Clicked = clicked;
        m_UnBindAction = unbind;
    }

    public void SetText(string text) => m_Text.Text = text;

    public void UnBind()
    {
        m_UnBindAction?.Invoke();
        m_UnBindAction = null;
    }
}
