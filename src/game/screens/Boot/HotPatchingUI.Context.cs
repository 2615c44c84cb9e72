/*
 * Gives the resource syncer its way to the player and to the tracking. Questions and messages go
 * on to the content panel and the message box, whose buttons run the callbacks the syncer passed
 * in. The On... methods turn each event of the syncer into a named step, and all of them go
 * through TrackHotPatch, which lets only this window's own syncer through.
 */
using System.Collections;
using Corvane.ResourceManager;

namespace QinglanValley;

// What the syncer asks and tells.
public sealed partial class HotPatchingUI : IResourceSynerContext
{
    public int LocalPatchVersion { get; set; }
    public string? ServerConfigStr { get; set; }

    public void ShowHotFixPanel(
        string msg, string? hotcontent, string confirmText, string cancelText, string newBtnText, string oldBtnText,
        Action? confirmCallback, Action? cancelCallback) =>
        m_ContentPanel.ShowHotFixPanel(msg, hotcontent, confirmText, cancelText, confirmCallback, cancelCallback);

    /// <summary>A heading comes as a line of its own.</summary>
    public void ShowConfirmPanel(string msg, Action? confirmCallback, Action? cancelCallback, string confirmText, string cancelText)
    {
        // Splits at the first line break only: "A\r\nB\r\nC" gives the heading "A" and the text
        // "B\r\nC". Without a break the heading is null and the whole message is the text.
        var (title, text) = msg.Split("\r\n", 2) is [var first, var rest] ? (first, rest) : (null, msg);
        m_MessageBoxPanel.ShowConfirmPanel(title, text, confirmCallback, cancelCallback, confirmText, cancelText);
    }

    public void ShowMessageBox(string title, string msg, Color color, Action? callback, string buttonText) =>
        m_MessageBoxPanel.ShowMessageBox(title, msg, color, callback, buttonText);

    /// <summary>
    /// Implemented explicitly, so the call inside reaches the component's own StartRoutine and not
    /// this method again.
    /// </summary>
    void IResourceSynerContext.StartRoutine(IEnumerator routine) => StartRoutine(routine);
    string IResourceSynerContext.LoadText(string key, string source, params object?[] args) => KXText.LoadText(key, source, args);

    /// <summary>
    /// The step names are what the tracking receives, so changing one splits its record from the
    /// earlier ones.
    /// </summary>
    void IResourceSynerContext.OnNoNewHotPatch(IResourceSyncer reporter) => TrackHotPatch("XS_不需要下载热更", reporter);
    void IResourceSynerContext.OnShowHotPatchQueryMsgBox(IResourceSyncer reporter) => TrackHotPatch("XS_显示是否下载热更对话框", reporter);
    void IResourceSynerContext.OnPlayerConfirmDownload(IResourceSyncer reporter) => TrackHotPatch("XS_用户同意下载热更", reporter);
    void IResourceSynerContext.OnPlayerDenyDownload(IResourceSyncer reporter) => TrackHotPatch("XS_用户拒绝下载热更，退出游戏", reporter);
    void IResourceSynerContext.OnStartDownLoadHotPatch(IResourceSyncer reporter) => TrackHotPatch("XS_开始下载热更", reporter);
    void IResourceSynerContext.OnShowNonWifi(IResourceSyncer reporter) => TrackHotPatch("XS_显示非WIFI对话框", reporter);
    void IResourceSynerContext.OnPlayerConfirmNonWifiDownload(IResourceSyncer reporter) => TrackHotPatch("XS_非WIFI用户选择同意", reporter);
    void IResourceSynerContext.OnPlayerDenyNonWifiDownload(IResourceSyncer reporter) => TrackHotPatch("XS_非WIFI下用户选择退出", reporter);
    void IResourceSynerContext.OnShowNetErrorDialog(IResourceSyncer reporter) => TrackHotPatch("XS_显示网络错误", reporter);
    void IResourceSynerContext.OnPlayerChooseExitNetError(IResourceSyncer reporter) => TrackHotPatch("XS_网络错误玩家选择退出", reporter);
    void IResourceSynerContext.OnPlayerChooseRetryNetError(IResourceSyncer reporter) => TrackHotPatch("XS_网络错误玩家选择重试", reporter);
    void IResourceSynerContext.OnPersistantPathError(IResourceSyncer reporter) => TrackHotPatch("XS_本地下载存储路径错误", reporter);
    /// <summary>
    /// Here the syncer's message itself is the name of the step.
    /// </summary>
    void IResourceSynerContext.OnSelfTestError(IResourceSyncer reporter, string message) => TrackHotPatch(message, reporter);

    private void TrackHotPatch(string step, IResourceSyncer reporter)
    {
        // Events of any other syncer are dropped, so that they do not mix with the steps of this
        // start.
        if (reporter == _ResourceSyncer)
            TrackGameStartAndFlush(step);
    }
}
