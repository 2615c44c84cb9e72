using System.Collections;

namespace QinglanValley.Tests.Patches;

/// <summary>Answers what a player is asked, and remembers what happened.</summary>
public sealed class SyncScreen : Engine.Component, IResourceSynerContext
{
    /// <summary>To the questions after failures: retry or play.</summary>
    public Queue<string> Answers { get; } = [];
    public List<string> Steps { get; } = [];
    public string? Shown { get; private set; }
    public int LocalPatchVersion { get; set; }
    public string? ServerConfigStr { get; set; }

    public void ShowHotFixPanel(
        string msg, string? hotcontent, string confirmText, string cancelText, string newBtnText, string oldBtnText,
        Action? confirmCallback, Action? cancelCallback)
    {
        Shown = $"{msg} {hotcontent}";
        confirmCallback?.Invoke();
    }

    public void ShowConfirmPanel(string msg, Action? confirmCallback, Action? cancelCallback, string confirmText, string cancelText) =>
        (Answers.Dequeue() == "retry" ? confirmCallback : cancelCallback)?.Invoke();

    public void ShowMessageBox(string title, string msg, Color color, Action? callback, string buttonText) => callback?.Invoke();
    void IResourceSynerContext.StartRoutine(IEnumerator routine) => StartRoutine(routine);
    public string LoadText(string key, string source, params object?[] args) => args.Length == 0 ? source : source.f(args);

    public void OnNoNewHotPatch(IResourceSyncer reporter) => Steps.Add("nothing new");
    public void OnShowHotPatchQueryMsgBox(IResourceSyncer reporter) => Steps.Add("asked");
    public void OnPlayerConfirmDownload(IResourceSyncer reporter) { }
    public void OnPlayerDenyDownload(IResourceSyncer reporter) { }
    public void OnStartDownLoadHotPatch(IResourceSyncer reporter) => Steps.Add("download");
    public void OnShowNonWifi(IResourceSyncer reporter) { }
    public void OnPlayerConfirmNonWifiDownload(IResourceSyncer reporter) { }
    public void OnPlayerDenyNonWifiDownload(IResourceSyncer reporter) { }
    public void OnShowNetErrorDialog(IResourceSyncer reporter) => Steps.Add("failed");
    public void OnPlayerChooseExitNetError(IResourceSyncer reporter) { }
    public void OnPlayerChooseRetryNetError(IResourceSyncer reporter) { }
    public void OnPersistantPathError(IResourceSyncer reporter) { }
    public void OnSelfTestError(IResourceSyncer reporter, string message) { }
}
