using RV58;

namespace QinglanValley;

/// <summary>A question, or a message to confirm. There is only one: a new text takes the place of the old one.</summary>
public sealed class MessageBox : UIWindow
{
    public Button m_ConfirmButton = null!;
    public Button m_CancelButton = null!;
    public Label m_Content = null!;

    private Request? open;

    /// <summary>What can only be confirmed is confirmed.</summary>
    public override Button WayBack => m_CancelButton.IsActive ? m_CancelButton : m_ConfirmButton;

    /// <summary>Shows a message that can only be confirmed.</summary>
    public void ShowConfirm(string text, Action? confirm) => Show(text, new(confirm, null, null), canCancel: false);

    /// <param name="text">The question.</param>
    /// <param name="confirm">The player agrees.</param>
    /// <param name="cancel">The player refuses.</param>
    /// <param name="unanswered">Another message took its place, or all windows were closed.</param>
    public void ShowMessage(string text, Action? confirm, Action? cancel, Action? unanswered = null) =>
        Show(text, new(confirm, cancel, unanswered), canCancel: true);

    /// <summary>True when it is confirmed; false when it is cancelled, closed or replaced by another text.</summary>
    public Task<bool> FrameTaskShowMessage(string text, bool canCancel = true)
    {
        var answer = new TaskCompletionSource<bool>();
        Show(text, new(() => answer.SetResult(true), () => answer.SetResult(false), () => answer.SetResult(false)), canCancel);
        return answer.Task;
    }

    protected override void OnSpawn()
    {
        m_ConfirmButton.Clicked = () => Answer(open?.Confirm);
        m_CancelButton.Clicked = () => Answer(open?.Cancel);
    }

    protected override void OnDespawn() => Take()?.Unanswered?.Invoke();

    private void Show(string text, Request request, bool canCancel)
    {
        var before = Take();
        open = request;
        m_Content.Text = text;
        m_Content.Transform.BeginAtTop();
        // The default clip shows one button, the other one two.
        Get<ClipPlayer>()?.Play(canCancel ? nameof(MessageBox) : "");
        before?.Unanswered?.Invoke();
    }

    private void Answer(Action? action)
    {
        Take();
        try
        {
            action?.Invoke();
        }
        finally
        {
            // The action may have asked the next question.
            if (open is null)
                Close();
        }
    }

    private Request? Take()
    {
        var taken = open;
        open = null;
        return taken;
    }

    private sealed record Request(Action? Confirm, Action? Cancel, Action? Unanswered);
}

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

/// <summary>Explains something under a title; a click beside it closes it.</summary>
public sealed class HintInfoWindow : UIWindow
{
    public Label m_Title = null!;
    public Label m_Message = null!;

    public override UIWindowType GetWindowType => UIWindowType.WindowModel;
    public override ModalType GetModalType => ModalType.NormalHaveClose;

    public void Show(string title, string message)
    {
        (m_Title.Text, m_Message.Text) = (title, message);
        m_Message.Transform.BeginAtTop();
    }
}
