namespace QinglanValley;

/// <summary>The first window: account, server, role name and real name, each in a form of its own over the title.</summary>
public sealed class LoginPanel : UIWindow
{
    public Button m_EnterGameButton = null!;
    public Button m_LoginButton = null!;
    public Button m_ServerButton = null!;
    public Button m_ServerSelectButton = null!;
    public Button m_ChangeServerButton = null!;
    public Button m_NoticeButton = null!;
    public Button m_BattleTestButton = null!;

    public SceneObject m_LoginCom = null!;
    public TextField m_UserNameInputField = null!;
    public TextField m_PasswordInputField = null!;
    public Button m_LoginComConfirmButton = null!;
    public Button m_ShowLoginComButton = null!;
    public Button m_HideLoginComButton = null!;
    public Toggle m_AgreementToggle = null!;
    public Button m_AgreementButton = null!;
    public Button m_PrivacyButton = null!;

    public SceneObject m_ServerSelectCom = null!;
    public Toggle[] m_ServerSelectToggles = null!;
    public Button m_ServerSelectConfirmButton = null!;
    public Button m_ServerSelectCancelButton = null!;

    public SceneObject m_CreateRoleCom = null!;
    public TextField m_RoleNameInputField = null!;
    public Button m_CreateRoleButton = null!;
    public Button m_HideCreateRoleComButton = null!;

    public SceneObject m_RealNameCom = null!;
    public TextField m_RealNameInputField = null!;
    public TextField m_IDCardInputField = null!;
    public Button m_RealNameConfirmButton = null!;
    public Button m_RealNameCancelButton = null!;

    public SceneObject m_TipCom = null!;
    public Label m_TipTxt = null!;
    public Label m_TipTitleTxt = null!;
    public Button m_TipOpenButton = null!;
    public Button m_TipCancelButton = null!;

    /// <summary>What stands on the title itself; the forms cover it.</summary>
    public SceneObject Entry { get; set; } = null!;

    /// <summary>The same consent as in the account form.</summary>
    public Toggle ConsentToggle { get; set; } = null!;

    protected override void OnSpawn()
    {
        m_EnterGameButton.Clicked = m_LoginButton.Clicked = m_ShowLoginComButton.Clicked = ShowLoginCom;
        m_LoginComConfirmButton.Clicked = Login;
        m_AgreementToggle.Changed += on => ConsentToggle.IsOn = on;
        ConsentToggle.Changed += on => m_AgreementToggle.IsOn = on;

        m_ServerSelectButton.Clicked = () => Show(m_ServerSelectCom, true);
        m_ServerSelectConfirmButton.Clicked = SelectServer;

        m_NoticeButton.Clicked = () => ShowTip("公告");
        m_TipOpenButton.Clicked = () => ShowTip("适龄提醒");
        m_AgreementButton.Clicked = ShowAgreement;
        m_PrivacyButton.Clicked = ShowPrivacy;

        Hides(m_HideLoginComButton, m_LoginCom);
        Hides(m_ServerSelectCancelButton, m_ServerSelectCom);
        Hides(m_HideCreateRoleComButton, m_CreateRoleCom);
        Hides(m_RealNameCancelButton, m_RealNameCom);
        Hides(m_TipCancelButton, m_TipCom);
    }

    protected override void OnStart() => AudioManager.Instance?.PlayBGM("musics/freemusics/Extreme Energy.mp3");

    public void ShowLoginCom()
    {
        Show(m_LoginCom, true);
        m_UserNameInputField.Text = m_PasswordInputField.Text = "";
        m_AgreementToggle.IsOn = false;
        m_UserNameInputField.TakeFocus();
    }

    public void ShowAgreement() => ShowTip("用户协议");

    public void ShowPrivacy() => ShowTip("隐私协议");

    private void ShowTip(string title)
    {
        m_TipTitleTxt.Text = title;
        m_TipTxt.Text = "连接服务器后可以阅读。";
        Show(m_TipCom, true);
    }

    private void SelectServer()
    {
        if (Array.Find(m_ServerSelectToggles, toggle => toggle.IsOn) is { } chosen)
            m_ServerButton.Label!.Text = chosen.Label!.Text;
        Show(m_ServerSelectCom, false);
    }

    /// <summary>Nothing is sent before the player agreed: the tick shakes instead.</summary>
    private void Login()
    {
        if (m_AgreementToggle.IsOn)
            UITools.ShowConfirmBox("无法连接服务器。");
        else
            _ = m_AgreementToggle.Transform.Shake(0.5f, 10);
    }

    private void Hides(Button button, SceneObject form) => button.Clicked = () => Show(form, false);

    private void Show(SceneObject form, bool isOpen)
    {
        form.Active = isOpen;
        Entry.Active = !(m_LoginCom.Active || m_ServerSelectCom.Active || m_CreateRoleCom.Active || m_RealNameCom.Active || m_TipCom.Active);
    }
}
