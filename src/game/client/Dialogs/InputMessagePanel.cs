using RV58;

namespace QinglanValley;

/// <summary>Asks for a short text.</summary>
public sealed class InputMessagePanel : UIWindow
{
    public Button m_BtnConfirm = null!;
    public TextField m_InputField = null!;

    private Action<string>? m_OnConfirm;

    public override UIWindowType GetWindowType => UIWindowType.WindowModel;
    public override ModalType GetModalType => ModalType.TransparentType;

    public void Show(string placeholder, Action<string>? confirm)
    {
        m_InputField.Placeholder!.Text = placeholder;
        m_InputField.Text = "";
        m_OnConfirm = confirm;
        m_InputField.TakeFocus();
    }

    protected override void OnSpawn()
    {
        m_BtnConfirm.Clicked = Confirm;
        m_InputField.Submitted = _ => Confirm();
    }

    private void Confirm()
    {
        // The key may be pressed again while it fades.
        if (IsDestroyed)
            return;
        if (SensitiveWord.Match(m_InputField.Text, out var word))
        {
            UITools.ShowConfirmBox($"输入内容包含敏感词汇{word}");
            return;
        }
        var confirm = m_OnConfirm;
        m_OnConfirm = null;
        try
        {
            confirm?.Invoke(m_InputField.Text);
        }
        finally
        {
            // The action may have asked for the next text.
            if (m_OnConfirm is null)
                Close();
        }
    }
}
