namespace Booter;

/// <summary>A message to confirm, or a question with two answers.</summary>
public sealed class MessageBox : Panel
{
    public Label Text = null!;
    public Label Title = null!;
    public Button ConfirmButton = null!;
    public Button CancelButton = null!;

    public void ShowMessageBox(string title, string msg, Color color, Action? callback, string buttonText)
    {
        Say(title, msg);
        Set(ConfirmButton, buttonText, callback);
        ConfirmButton.GetBelow<Label>(includeInactive: true)?.Color = color;
        CancelButton.Owner.Active = false;
    }

    /// <summary>Ends when it is confirmed.</summary>
    public SimpleYieldInstruction ShowMessageBoxAsync(string title, string msg, Color color, string buttonText)
    {
        var answered = new SimpleYieldInstruction();
        ShowMessageBox(title, msg, color, answered.OnCompleted, buttonText);
        return answered;
    }

    public void ShowConfirmPanel(string msg, Action? confirmCallback, Action? cancelCallback, string confirmText, string cancelText) =>
        ShowConfirmPanel(null, msg, confirmCallback, cancelCallback, confirmText, cancelText);

    public void ShowConfirmPanel(string? title, string msg, Action? confirmCallback, Action? cancelCallback, string confirmText, string cancelText)
    {
        Say(title, msg);
        Set(ConfirmButton, confirmText, confirmCallback);
        Set(CancelButton, cancelText, cancelCallback);
        CancelButton.Owner.Active = true;
    }

    /// <summary>True for the first button.</summary>
    public Task<bool> ShowConfirmPanelAsync(string title, string msg, string confirmText, string cancelText)
    {
        var answer = new TaskCompletionSource<bool>();
        ShowConfirmPanel(title, msg, () => answer.SetResult(true), () => answer.SetResult(false), confirmText, cancelText);
        return answer.Task;
    }

    private void Say(string? title, string msg)
    {
        Show();
        Text.Text = msg;
        // The ribbon is there in any case.
        Title.Text = string.IsNullOrEmpty(title) ? "提示" : title;
    }
}
