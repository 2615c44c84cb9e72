namespace Booter;

/// <summary>A question over everything else. It hides before it acts.</summary>
public abstract class Panel : Component
{
    protected void Show()
    {
        Owner.Active = true;
        Transform.SetLast();
    }

    /// <summary>The button does this and nothing else.</summary>
    protected void Set(Button button, string text, Action? action)
    {
        button.GetBelow<Label>(includeInactive: true)?.Text = text;
        button.Clicked = () =>
        {
            Owner.Active = false;
            action?.Invoke();
        };
    }
}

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

/// <summary>Tells what an update brings, and asks for leave to download it.</summary>
public sealed class HotFixContentPanel : Panel
{
    public Button ConfirmButton = null!;
    public Button CancelButton = null!;
    public Label Content = null!;
    public Label HintText = null!;

    public void ShowHotFixPanel(string hinText, string? hotcontent, string newBtnText, string oldBtnText, Action? confirmCallback, Action? cancelCallback)
    {
        Show();
        Content.Text = hotcontent ?? "";
        HintText.Text = hinText;
        Set(ConfirmButton, newBtnText, confirmCallback);
        Set(CancelButton, oldBtnText, cancelCallback);
    }

    /// <summary>True for the first button.</summary>
    public Task<bool> ShowHotFixPanelAsync(string hinText, string? hotcontent, string newBtnText, string oldBtnText)
    {
        var answer = new TaskCompletionSource<bool>();
        ShowHotFixPanel(hinText, hotcontent, newBtnText, oldBtnText, () => answer.SetResult(true), () => answer.SetResult(false));
        return answer.Task;
    }
}
