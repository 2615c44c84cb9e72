namespace Booter;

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
