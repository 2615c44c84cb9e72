using System.Collections;

namespace Corvane.ResourceManager;

/// <summary>Brings the patches of one version to this machine, once, while a screen asks how far it is.</summary>
public interface IResourceSyncer
{
    /// <summary>Always -1.</summary>
    int NetErrorSeq { get; }

    /// <summary>Whether the syncer was asked to work; it stays true.</summary>
    bool IsWorking { get; }

    /// <summary>The newest version is there.</summary>
    bool Completed { get; }

    /// <summary>Whether the work is done with, however it went.</summary>
    bool IsDead { get; }

    bool IsDownloading { get; }

    /// <summary>0 to 1.</summary>
    float Progress { get; }

    /// <summary>What it is doing, for the player.</summary>
    string Message { get; }

    /// <summary>Milliseconds spent on downloads.</summary>
    int Elapsed { get; }

    /// <summary>Bytes a second since the downloads began.</summary>
    double Speed { get; }

    /// <summary>Bytes a second of late; -1 while nothing comes.</summary>
    double CurrentSpeed { get; }

    long TotalDownloadedSize { get; }
    float TotalSizeKB { get; }
    int TotalFileCount { get; }
    float CurrentFileSizeKB { get; }
    long CurrentFileDownloadedSize { get; }
    string? CurrentFile { get; }

    /// <summary>First: a routine that gets ready for a version, and may put another list of patches into it to test itself.</summary>
    IEnumerator SmartModifyGameVersionInfo(IResourceSynerContext context, IGameVersionInfo version, Action onCompleted);

    /// <summary>Then: the callback runs when the game can go on, with the newest version of which everything is there.</summary>
    void DoWork(IResourceSynerContext context, IGameVersionInfo version, Action callback);

    /// <summary>A routine without questions, for tools. It fails when a file can't be had.</summary>
    IEnumerator DoWorkDevOnly(IGameVersionInfo version);

    /// <summary>Each frame while files are coming.</summary>
    void Update();

    /// <summary>What the patches for this machine are marked with; null when there are none for it.</summary>
    string? GetPatchPlatform();
}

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
    void StartRoutine(IEnumerator routine);

    /// <summary>The text of a key in the player's language.</summary>
    string LoadText(string key, string source, params object?[] args);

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

/// <summary>Has a game download made-up patches and looks whether they arrive.</summary>
public interface IHotPatchSelfTest
{
    /// <summary>Gives a bundle, or none and why.</summary>
    IEnumerator PrepareFakeHotPatch(Action<IPatchBundle?, string> onCompleted);

    IEnumerator CheckAfterHotPatched(Action<bool, string> callback);
}
