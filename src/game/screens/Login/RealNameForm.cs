/*
 * Collects a name and an identity card number, has them judged by Check, and closes when there is
 * nothing left to correct. The owner sets Check; until then every attempt counts as failed. The
 * button and the Enter key in the last field both lead to Confirm.
 */
namespace QinglanValley;

/// <summary>Asks for the player's real name, where the law wants it.</summary>
public sealed class RealNameForm : LoginForm
{
    public TextField m_RealNameInputField = null!;
    public TextField m_IDCardInputField = null!;
    public Button m_RealNameConfirmButton = null!;
    public Button m_RealNameCancelButton = null!;

    /// <summary>Has the name and the number of the identity card checked.</summary>
    public Func<string, string, Task<RealNameAuthRetCode>> Check { get; set; } = static (_, _) => Task.FromResult(RealNameAuthRetCode.Failed);

    public void Open()
    {
        Show(true);
        m_RealNameInputField.Text = m_IDCardInputField.Text = "";
    }

    protected override void OnWake()
    {
        m_RealNameConfirmButton.Clicked = () => UITools.BlockUIConnectTask(Confirm);
        m_RealNameCancelButton.Clicked = Close;
        LeadsTo(m_RealNameInputField, m_IDCardInputField);
        Confirms(m_IDCardInputField, m_RealNameConfirmButton);
    }

    private async Task Confirm()
    {
        // Empty fields are refused here, without asking the host.
        if (m_RealNameInputField.Text.Length == 0 || m_IDCardInputField.Text.Length == 0)
        {
            UITools.DisplayPopInfo("姓名和身份证号不能为空", PopKind.Refusal);
            return;
        }
        // The flag says whether the form is done. A wrong number or a failed check keeps it open
        // for another try; an expired login closes it, since retyping can't help. An unknown code
        // shows nothing and leaves the form open.
        var (message, isOver) = await Check(m_RealNameInputField.Text, m_IDCardInputField.Text) switch
        {
            RealNameAuthRetCode.Success => ("实名认证成功！", true),
            RealNameAuthRetCode.WrongCode => ("错误的身份证号码！", false),
            RealNameAuthRetCode.Existing => ("该账号已经实名认证，请重新登录。", true),
            RealNameAuthRetCode.TokenExpired => ("登录信息已过期，请重新登录。", true),
            RealNameAuthRetCode.Failed => ("实名认证未通过,请填写正确信息。", false),
            _ => (null, false),
        };
        if (message is not null)
            UITools.DisplayPopInfo(message);
        if (isOver && !this.IsGone())
            Close();
    }
}
