/*
 * Opens the shared dialogs through the window manager and hands each its content in the same call.
 * When a window can't be opened, the methods that take callbacks drop the request without running
 * them.
 */
namespace QinglanValley;

/// <summary>The dialogs that all screens use.</summary>
public static class UITools
{
    public static void ShowConfirmBox(string text, Action? confirm = null) => Open<MessageBox>()?.ShowConfirm(text, confirm);

    /// <summary>
    /// Neither action runs when another message takes this one's place, because nothing is passed
    /// for that case.
    /// </summary>
    public static void ShowMessageBox(string text, Action? confirm, Action? cancel) => Open<MessageBox>()?.ShowMessage(text, confirm, cancel);

    public static Task<bool> ShowMessageBoxAsync(string text) => Open<MessageBox>()?.Ask(text) ?? Task.FromResult(false);

    public static async Task ShowConfirmBoxAsync(string text)
    {
        if (Open<MessageBox>() is { } box)
            await box.Ask(text, canCancel: false);
        // The caller goes on a frame later at the earliest, even when no box was opened.
        await Frame.Next();
    }

    /// <summary>A message that goes by itself.</summary>
    public static void DisplayPopInfo(string text, PopKind kind = PopKind.Note) => Open<PopInfo>()?.Show(text, kind);

    public static void ShowHintMessage(string title, string message) => Open<HintInfoWindow>()?.Show(title, message);

    public static void ShowBonusPanel(IEnumerable<BonusShowInfo> rewards, Action? closed) => Open<ShowBonusPanel>()?.SetBonusData(rewards, closed);

    public static ConnectingPanel? ShowConnect() => Open<ConnectingPanel>();

    public static void HideConnect() => UIManager.Instance.CloseWindow<ConnectingPanel>();

    /// <summary>
    /// Raises the open window of this class or creates one; null when its template is missing or it
    /// closed itself while spawning.
    /// </summary>
    private static T? Open<T>() where T : UIWindow => UIManager.Instance.ShowWindow<T>();
}
