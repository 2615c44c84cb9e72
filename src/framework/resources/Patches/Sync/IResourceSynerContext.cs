/*
 * Separates the syncing of patches from the user interface. The syncer runs its routines, shows
 * its boxes and gets its texts through this screen, and reports its steps to the On... methods,
 * passing itself so that the screen can read its progress. A syncer run by tools has no such
 * screen and works without questions.
 */
using System.Collections;

namespace Corvane.ResourceManager;

/// <summary>The screen that shows what an <see cref="IResourceSyncer"/> does, and asks the player for it.</summary>
public interface IResourceSynerContext
{
    /// <summary>The version that is there by now.</summary>
    int LocalPatchVersion { get; set; }

    string? ServerConfigStr { get; set; }

    void ShowHotFixPanel(
        string msg, string? hotcontent, string confirmText, string cancelText, string newBtnText, string oldBtnText,
        Action? confirmCallback, Action? cancelCallback);

    void ShowConfirmPanel(string msg, Action? confirmCallback, Action? cancelCallback, string confirmText, string cancelText);
    void ShowMessageBox(string title, string msg, Color color, Action? callback, string buttonText);
    /// <summary>
    /// Must run the routine to its end: DoWork hands over the whole sync here, and the self-test
    /// waits for a callback that its routine makes.
    /// </summary>
    void StartRoutine(IEnumerator routine);

    /// <summary>The text of a key in the player's language.</summary>
    string LoadText(string key, string source, params object?[] args);

    /// <summary>
    /// Comes before the new list is installed, so Completed is still false here.
    /// </summary>
    void OnNoNewHotPatch(IResourceSyncer reporter);
    void OnShowHotPatchQueryMsgBox(IResourceSyncer reporter);
    void OnPlayerConfirmDownload(IResourceSyncer reporter);
    void OnPlayerDenyDownload(IResourceSyncer reporter);
    void OnStartDownLoadHotPatch(IResourceSyncer reporter);
    void OnShowNonWifi(IResourceSyncer reporter);
    void OnPlayerConfirmNonWifiDownload(IResourceSyncer reporter);
    void OnPlayerDenyNonWifiDownload(IResourceSyncer reporter);
    void OnShowNetErrorDialog(IResourceSyncer reporter);
    void OnPlayerChooseExitNetError(IResourceSyncer reporter);
    void OnPlayerChooseRetryNetError(IResourceSyncer reporter);
    void OnPersistantPathError(IResourceSyncer reporter);
    void OnSelfTestError(IResourceSyncer reporter, string message);
}
