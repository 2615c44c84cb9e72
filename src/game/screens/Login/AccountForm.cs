namespace QinglanValley;

/// <summary>Asks for an account, and for the player's consent.</summary>
public sealed class AccountForm : LoginForm
{
    public TextField m_UserNameInputField = null!;
    public TextField m_PasswordInputField = null!;
    public Button m_LoginComConfirmButton = null!;
    public Button m_HideLoginComButton = null!;
    public Toggle m_AgreementToggle = null!;
    public Button m_AgreementButton = null!;
    public Button m_PrivacyButton = null!;

    private Tween? shake;

    /// <summary>Gets the name and the password, once the player has agreed.</summary>
    public Func<string, string, Task> Confirmed { get; set; } = static (_, _) => Task.CompletedTask;

    /// <summary>Gets the key of a text that he wants to read first.</summary>
    public Action<string>? Asked { get; set; }

    public void Open()
    {
        Show(true);
        m_UserNameInputField.Text = m_PasswordInputField.Text = "";
        m_AgreementToggle.IsOn = false;
        m_UserNameInputField.TakeFocus();
        LoginPanel.Track("show_login_enter_box");
    }

    protected override void OnWake()
    {
        m_LoginComConfirmButton.Clicked = Confirm;
        m_HideLoginComButton.Clicked = Close;
        m_AgreementButton.Clicked = () => Asked?.Invoke("用户协议");
        m_PrivacyButton.Clicked = () => Asked?.Invoke("隐私协议");
        LeadsTo(m_UserNameInputField, m_PasswordInputField);
        Confirms(m_PasswordInputField, m_LoginComConfirmButton);
    }

    /// <summary>Nothing is sent before the player agreed: the tick shakes instead.</summary>
    private void Confirm()
    {
        LoginPanel.Track("click_login_button");
        if (!m_AgreementToggle.IsOn)
        {
            if (shake is not { IsPlaying: true })
                shake = m_AgreementToggle.Transform.Shake(0.5f, 10);
            return;
        }
        UITools.BlockUIConnectTask(async () =>
        {
            await Confirmed(m_UserNameInputField.Text, m_PasswordInputField.Text);
            // Whoever was refused types again.
            if (!this.IsGone() && IsOpen)
                m_PasswordInputField.TakeFocus();
        });
    }
}
