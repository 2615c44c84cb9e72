namespace QinglanValley;

/// <summary>A question, or a message to confirm. There is only one: a new text takes the place of the old one.</summary>
public sealed class MessageBox : UIWindow
{
    public Button m_ConfirmButton = null!;
    public Button m_CancelButton = null!;
    public Label m_Content = null!;

    private Action? confirmed, cancelled;
    private TaskCompletionSource<bool>? asking;

    /// <summary>Shows a message that can only be confirmed.</summary>
    public void ShowConfirm(string text, Action? confirm) => Ask(text, confirm, null, "");

    public void ShowMessage(string text, Action? confirm, Action? cancel) => Ask(text, confirm, cancel, nameof(MessageBox));

    /// <summary>True when it is confirmed; false when it is cancelled, closed or replaced by another text.</summary>
    public Task<bool> Ask(string text, bool canCancel = true)
    {
        var answer = new TaskCompletionSource<bool>();
        Ask(text, () => answer.TrySetResult(true), null, canCancel ? nameof(MessageBox) : "");
        asking = answer;
        return answer.Task;
    }

    protected override void OnSpawn()
    {
        m_ConfirmButton.Clicked = () => Answer(confirmed);
        m_CancelButton.Clicked = () => Answer(cancelled);
    }

    protected override void OnDespawn() => asking?.TrySetResult(false);

    private void Ask(string text, Action? confirm, Action? cancel, string look)
    {
        asking?.TrySetResult(false);
        (asking, confirmed, cancelled) = (null, confirm, cancel);
        m_Content.Text = text;
        // The default clip shows one button, the other one two.
        Get<ClipPlayer>()?.Play(look);
    }

    private void Answer(Action? action)
    {
        var before = (confirmed, cancelled);
        action?.Invoke();
        // The action may have asked the next question.
        if (before == (confirmed, cancelled))
            Close();
    }
}
